#pragma once

#include "SkinEngine/model/collections/CItemFactoryBase.h"
#include "SkinEngine/model/collections/CRecordedContent.h"
#include "SkinEngine/ui/builder/CSkinUIElementsHandler.h"

#include <memory>
#include <vector>

namespace Vantor::CoreUtilities {
class CMemMessageLog;
}

namespace Vantor::Layout {
class ILayoutCell;
class ITableLayoutRow;
} // namespace Vantor::Layout

namespace Vantor::AppEngine {

/// The items of a collection in a skin. Each has widgets, cells and a model of its own; the cells
/// follow each other where the collection stands, and the objects are also registered in the skin's
/// model. Belongs to its collection.
class CSkinUICollectionItemFactory : public CItemFactoryBase {
public:
    /// The handler, and its state, are those at the collection's element. Items that are made while
    /// it is still reading leave their views to it.
    CSkinUICollectionItemFactory(const CSkinUIElementsHandler& handler, const CHandlerState& state,
                                 std::unique_ptr<CRecordedContent> content);

    /// The cell around the items is laid out once for a change of the count, by Shrink.
    void Grow(int delta) override;
    void CreateItem(int index, const Containers::IConstNamedAttributes& parameters) override;
    void Shrink(int delta) override;

private:
    /// Where an item begins: behind the one before it.
    struct CStart {
        explicit CStart(const CHandlerState& handlerState);
        void Restore() const;

        CHandlerState state;
        Layout::ILayoutCell* previousCell;
        Layout::ITableLayoutRow* row;
    };

    Layout::IGroupLayoutCell* GetGroup() const;
    void Report(CoreUtilities::CMemMessageLog log);

    ISkinUI& skinUI_;
    const std::unique_ptr<CRecordedContent> content_;
    const std::weak_ptr<void> stateLife_; // of what the states point to
    const std::vector<CCustomElement> customElements_;
    const std::weak_ptr<CSkinUIElementsHandler::OpenList> openList_;
    std::vector<CStart> starts_; // one more than there are items
    bool wasLayoutEnabled_ = false;
    bool hasReported_ = false;
};

} // namespace Vantor::AppEngine
