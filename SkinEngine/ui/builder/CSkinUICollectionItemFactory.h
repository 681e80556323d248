#pragma once

#include "SkinEngine/model/collections/CItemFactoryBase.h"
#include "SkinEngine/model/collections/CRecordedContent.h"
#include "SkinEngine/ui/builder/CCollectionEnd.h"
#include "SkinEngine/ui/builder/CSkinUIElementsHandler.h"

#include <memory>
#include <vector>

namespace Vantor::CoreUtilities {
class CMemMessageLog;
}

namespace Vantor::AppEngine {

/// The items of a collection in a skin. Each has widgets, cells and a model of its own; the cells
/// follow each other where the collection stands, and the objects are also registered in the skin's
/// model. Belongs to its collection.
class CSkinUICollectionItemFactory : public CItemFactoryBase {
public:
    /// The handler, and its state, are those at the collection's element. Items that are made while
    /// it is still reading leave their views to it.
    CSkinUICollectionItemFactory(const CSkinUIElementsHandler& handler, const CHandlerState& state,
                                 const CCollectionEnd& end,
                                 std::unique_ptr<CRecordedContent> content);

    std::shared_ptr<void> HoldGesture() override;
    /// The cell around the items is laid out once for a change of the count, by Shrink.
    void Grow(int delta) override;
    void CreateItem(int index, const Containers::IConstNamedAttributes& parameters) override;
    void Shrink(int delta) override;

private:
    Layout::IGroupLayoutCell* GetGroup() const;
    void Report(CoreUtilities::CMemMessageLog log);

    ISkinUI& skinUI_;
    const std::unique_ptr<CRecordedContent> content_;
    const std::weak_ptr<void> stateLife_; // of what the end and the states point to
    const std::vector<CCustomElement> customElements_;
    const std::weak_ptr<CSkinUIElementsHandler::OpenList> openList_;
    const CCollectionEnd end_;
    std::vector<CHandlerState> states_; // before each item, and after the last
    bool wasLayoutEnabled_ = false;
    bool hasReported_ = false;
};

} // namespace Vantor::AppEngine
