#include "SkinEngine/ui/builder/CSkinUICollectionItemFactory.h"

#include "SkinEngine/model/collections/CItemBudget.h"
#include "SkinEngine/model/exposure/RemoveModelObjects.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/ui/window/CGUISkinData.h"
#include "SkinEngine/ui/window/ShowSkinParsingReport.h"
#include "foundation/CoreUtilities/CMemMessageLog.h"
#include "foundation/System/threads/Invoke.h"
#include "gui/Layout/CTableLayoutCell.h"

#include <utility>

namespace Vantor::AppEngine {

namespace {

// What an item of the interface costs on top of its content. Placing views among each other takes
// the square of their number, so one full collection is about all that a skin gets.
constexpr int kSurchargeElements = 96;

class CSkinUICollectionItem : public ISkinCollectionItem {
public:
    explicit CSkinUICollectionItem(ISkinUI& owner)
        : owner_(owner), data_(owner.GetSkinModel().GetTimerProvider(),
                               owner.GetSkinModel().GetThreadInvoker(), nullptr) {
        data_.SetRefreshPriority(owner.GetRefreshPriority());
        owner.AddCaptureSource(&data_);
    }
    ~CSkinUICollectionItem() override { CSkinUICollectionItem::Disconnect(); }

    ISkinUI& GetUI() { return data_; }

    void Disconnect() override {
        if (std::exchange(isDisconnected_, true)) return;
        data_.Halt();
        RemoveModelObjects(owner_.GetSkinModel(), data_.GetSkinModel());
        data_.Disconnect();
        owner_.RemoveCaptureSource(&data_);
    }

private:
    ISkinUI& owner_;
    CGUISkinData data_;
    bool isDisconnected_ = false;
};

} // namespace

CSkinUICollectionItemFactory::CStart::CStart(const CHandlerState& handlerState)
    : state(handlerState), previousCell(state.group ? state.group->GetInsertAfter() : nullptr),
      row(state.table ? state.table->GetCurrentRow() : nullptr) {}

void CSkinUICollectionItemFactory::CStart::Restore() const {
    if (state.table) state.table->SetCurrentRow(row);
    if (state.group) state.group->SetInsertAfter(previousCell);
}

CSkinUICollectionItemFactory::CSkinUICollectionItemFactory(
    const CSkinUIElementsHandler& handler, const CHandlerState& state,
    std::unique_ptr<CRecordedContent> content)
    : CItemFactoryBase(handler.GetSkinUI().GetSkinModel().GetThreadInvoker()),
      skinUI_(handler.GetSkinUI()), content_(std::move(content)),
      stateLife_(handler.GetUI().WatchWidgets()), customElements_(handler.GetCustomElements()),
      openList_(handler.GetOpenList()), starts_{CStart(state)} {}

Layout::IGroupLayoutCell* CSkinUICollectionItemFactory::GetGroup() const {
    return stateLife_.expired() ? nullptr : starts_.front().state.group;
}

void CSkinUICollectionItemFactory::Grow(int delta) {
    hasReported_ = false;
    if (Layout::IGroupLayoutCell* group = GetGroup()) {
        wasLayoutEnabled_ = group->IsLayoutEnabled();
        if (wasLayoutEnabled_) group->SetLayoutEnabled(false);
    }
    CItemFactoryBase::Grow(delta);
}

void CSkinUICollectionItemFactory::Shrink(int delta) {
    CItemFactoryBase::Shrink(delta);
    Layout::IGroupLayoutCell* group = GetGroup();
    if (group && wasLayoutEnabled_) group->SetLayoutEnabled(true);
}

void CSkinUICollectionItemFactory::CreateItem(int index,
                                              const Containers::IConstNamedAttributes& parameters) {
    if (stateLife_.expired()) return;
    auto item = std::make_unique<CSkinUICollectionItem>(skinUI_);
    CItemBudget& budget = skinUI_.GetSkinModel().GetItemBudget();
    item->GetUI().GetSkinModel().AddOwnedObject(budget.PayForItem(kSurchargeElements).release());
    CoreUtilities::CMemMessageLog log;
    CSkinParser parser(&log);
    CSkinUIElementsHandler handler(&log, parser, item->GetUI(), skinUI_);
    for (const CCustomElement& custom : customElements_)
        handler.AddCustomElement(custom);
    handler.RegisterElementHandlers();
    handler.ShareOpenList(openList_.lock());

    starts_.erase(starts_.begin() + index + 1, starts_.end());
    starts_.back().Restore();
    handler.SetBaseState(starts_.back().state);
    content_->Replay(handler.GetModelFactory(), parameters);
    // The next item follows this one's own cells, not those that its collections get when they are
    // linked, which come and go. But in a table these have no mark at their end.
    const CHandlerState& end = handler.GetBaseState();
    const CStart behindOwnCells(end);
    handler.LinkObjects();
    handler.OpenWidgets();
    starts_.push_back(end.group == end.table ? CStart(end) : behindOwnCells);
    SetItem(index, std::move(item));

    if (log.GetMessagesCountOfKind(Core::kErrorMessage) > 0) Report(std::move(log));
}

// Later, since the host may close the editor while the box is open; and once for a change of the
// count, since all items have the same faults.
void CSkinUICollectionItemFactory::Report(CoreUtilities::CMemMessageLog log) {
    if (std::exchange(hasReported_, true)) return;
    System::Post(*skinUI_.GetSkinModel().GetThreadInvoker(), [log = std::move(log)]() mutable {
        ShowSkinParsingReport(log, nullptr, true, true);
    });
}

} // namespace Vantor::AppEngine
