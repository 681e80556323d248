#pragma once

namespace Vantor::Layout {
class CTableLayoutCell;
class IGroupLayoutCell;
class ILayoutCell;
class ITableLayoutRow;
} // namespace Vantor::Layout

namespace Vantor::AppEngine {

class CElement;

/// The place in the layout where a collection ends, and before which each new item goes. Its marks
/// belong to the UI that holds the collection: use it only as long as that has its widgets.
class CCollectionEnd {
public:
    /// Puts the marks where the element stands.
    explicit CCollectionEnd(CElement& element);

    /// For the cells and rows that are added next.
    void InsertHere() const;

private:
    Layout::IGroupLayoutCell* group_;
    Layout::CTableLayoutCell* table_;
    Layout::ILayoutCell* cell_ = nullptr;
    Layout::ITableLayoutRow* row_ = nullptr;
};

} // namespace Vantor::AppEngine
