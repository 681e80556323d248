/*
 * Makes the items of a repeated part of a skin by replaying recorded content once for each. Grow
 * switches off the layout of the cell around them, CreateItem replays into a UI, parser and
 * handler made for that item, and Shrink switches the layout on again. The items form a chain
 * through states_: each starts from the state that the one before it left. Once stateLife_ has
 * expired, no item is made and no layout is touched.
 */
#include "SkinEngine/ui/builder/CSkinUICollectionItemFactory.h"

#include "SkinEngine/model/collections/CItemBudget.h"
#include "SkinEngine/model/exposure/RemoveModelObjects.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/ui/window/CGUISkinData.h"
#include "SkinEngine/ui/window/ShowSkinParsingReport.h"
#include "foundation/CoreUtilities/CMemMessageLog.h"
#include "foundation/System/threads/Invoke.h"
#include "gui/Layout/ILayoutCell.h"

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
        // The objects leave the skin's model while data_ is still connected, so this stays ahead
        // of data_.Disconnect().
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

CSkinUICollectionItemFactory::CSkinUICollectionItemFactory(
    const CSkinUIElementsHandler& handler, const CHandlerState& state, const CCollectionEnd& end,
    std::unique_ptr<CRecordedContent> content)
    : CItemFactoryBase(handler.GetSkinUI().GetSkinModel().GetThreadInvoker()),
      skinUI_(handler.GetSkinUI()), content_(std::move(content)),
      stateLife_(handler.GetUI().WatchWidgets()), customElements_(handler.GetCustomElements()),
      openList_(handler.GetOpenList()), end_(end), states_{state} {}

Layout::IGroupLayoutCell* CSkinUICollectionItemFactory::GetGroup() const {
    return stateLife_.expired() ? nullptr : states_.front().group;
}

std::shared_ptr<void> CSkinUICollectionItemFactory::HoldGesture() {
    if (!skinUI_.IsCaptured()) return nullptr;
    skinUI_.BeginCapture();
    // The pointer owns no object; its deleter ends the capture when the last copy goes.
    return {&skinUI_, [](ISkinUI* ui) { ui->EndCapture(); }};
}

void CSkinUICollectionItemFactory::Grow(int delta) {
    hasReported_ = false;
    if (Layout::IGroupLayoutCell* group = GetGroup()) {
        // Remembered for Shrink, so that a layout that was already off stays off.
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
    item->GetUI().GetSkinModel().AddDisconnect(budget.PayForItem(kSurchargeElements).release(),
                                               true);
    CoreUtilities::CMemMessageLog log;
    CSkinParser parser(&log);
    CSkinUIElementsHandler handler(&log, parser, item->GetUI(), skinUI_);
    for (const CCustomElement& custom : customElements_)
        handler.AddCustomElement(custom);
    handler.RegisterElementHandlers();
    // While the collection's handler still has its list, the views are queued there and
    // OpenWidgets below runs an empty list. Later lock() gives null, and the item's own list is
    // used.
    handler.ShareOpenList(openList_.lock());

    // Three items have four states. Making item 1 again drops states 2 and 3, so back() is the
    // state before that item, and the push below adds state 2 anew. At least index + 1 states must
    // exist.
    states_.erase(states_.begin() + index + 1, states_.end());
    handler.SetBaseState(states_.back());
    end_.InsertHere();
    content_->Replay(handler.GetModelFactory(), parameters);
    handler.LinkObjects();
    handler.OpenWidgets();
    states_.push_back(handler.GetBaseState());
    SetItem(index, std::move(item));

    if (log.GetMessagesCountOfKind(Core::kErrorMessage) > 0) Report(std::move(log));
}

// Later, since the host may close the editor while the box is open; and once for a change of the
// count, since all items have the same faults.
void CSkinUICollectionItemFactory::Report(CoreUtilities::CMemMessageLog log) {
    if (std::exchange(hasReported_, true)) return;
    // Captures the log alone, since the factory may be gone when this runs.
    System::Post(*skinUI_.GetSkinModel().GetThreadInvoker(), [log = std::move(log)]() mutable {
        ShowSkinParsingReport(log, nullptr, true, true);
    });
}

} // namespace Vantor::AppEngine
