/*
 * Brings a factory's slots in line with a wanted count, step by step, because listeners, items and
 * the budget may change that count while a step runs. ChangeCount stores the count and calls Sync,
 * which repeats Step until slots, connected items and count agree or the steps run out. The
 * for-each collection derives its count from its sources: their changing event disconnects surplus
 * items early, their changed event sets the new minimum.
 */
#include "SkinEngine/model/collections/SkinCollections.h"

#include "SkinEngine/model/collections/CItemBudget.h"
#include "SkinEngine/model/state/CSkinModelState.h"
#include "foundation/Containers/CNamedAttributes.h"

#include <algorithm>
#include <utility>

namespace Vantor::AppEngine {

namespace {

constexpr int kMaxItems = CSkinModelState::kMaxCollectionCount;
/// Items that set the count of their own collection may never agree on one.
constexpr int kMaxSteps = 64;

std::string MakeItemId(const std::string& collection, int index) {
    return collection + '[' + std::to_string(index) + ']';
}

} // namespace

CSkinCollectionBase::CSkinCollectionBase(const char* id, CItemBudget& budget)
    : id_(Core::OrEmpty(id)), budget_(budget) {}

CSkinCollectionBase::~CSkinCollectionBase() {
    isDisconnected_ = true;
    count_ = 0;
    Sync();
}

void CSkinCollectionBase::SetItemFactory(std::unique_ptr<ISkinCollectionItemFactory> factory) {
    factory_ = std::move(factory);
    Sync();
}

void CSkinCollectionBase::Disconnect() {
    isDisconnected_ = true;
    DisconnectItemsFrom(0);
}

void CSkinCollectionBase::ChangeCount(int count) {
    if (isDisconnected_) return;
    count_ = std::max(count, 0);
    Sync();
}

void CSkinCollectionBase::DisconnectItemsFrom(int first) {
    if (first >= connectedItems_) return;
    // Lowered before the first item is disconnected, so that a nested call for the same range
    // returns at once.
    const int end = std::exchange(connectedItems_, first);
    for (int i = first; i < end && i < factory_->GetCount(); ++i)
        DisconnectItem(i);
}

void CSkinCollectionBase::DisconnectItem(int index) {
    if (ISkinCollectionItem* const item = factory_->GetItem(index)) item->Disconnect();
}

bool CSkinCollectionBase::IsInStep() const {
    // Disconnect leaves the slots in place while connectedItems_ drops to 0, so from then on only
    // the number of slots has to match.
    return factory_->GetCount() == count_ && (connectedItems_ == count_ || isDisconnected_);
}

void CSkinCollectionBase::Sync() {
    // A count that changes during a step is only stored; the loop of the running Sync picks it up.
    if (!factory_ || isSyncing_ || IsInStep()) return;
    const CNesting running = budget_.EnterChange();
    const std::shared_ptr<void> gesture = factory_->HoldGesture();
    isSyncing_ = true;
    for (int steps = 0; steps < kMaxSteps && !IsInStep(); ++steps)
        Step();
    if (!IsInStep()) Settle();
    // Cleared before the event, so that a listener that changes the count starts a Sync of its
    // own.
    isSyncing_ = false;
    changedEvent_.Notify();
}

void CSkinCollectionBase::Step() {
    const int old = factory_->GetCount();
    if (isDisconnected_) count_ = std::min(count_, old); // in the middle of a change
    LimitCount(budget_.AllowsItems() ? kMaxItems : connectedItems_);
    // With 5 slots, 3 of them connected, and 5 asked for, this step goes down to 3 and the next
    // one back to 5, which builds items 3 and 4 anew.
    const int asked = count_;
    // Disconnected items go first, also when as many are wanted again.
    const int count = connectedItems_ < old ? std::min(asked, connectedItems_) : asked;
    if (count == old) return;
    changingEvent_.Notify(count);
    // A listener may have set another count; the announced size is then dropped and the next step
    // starts from the new count.
    if (count_ == asked) Resize(count);
}

// Gives up on the count that was asked for, and keeps the items that are whole.
void CSkinCollectionBase::Settle() {
    if (connectedItems_ < factory_->GetCount()) Resize(connectedItems_);
    count_ = factory_->GetCount();
}

void CSkinCollectionBase::LimitCount(int most) {
    if (count_ <= most) return;
    count_ = most;
    if (budget_.NoteRefusal() && onLimit_) onLimit_();
}

void CSkinCollectionBase::Resize(int count) {
    const int old = factory_->GetCount();
    factory_->Grow(count - old);
    if (count > old)
        AddItems(old, count);
    else
        RemoveItems(count, old);
    factory_->Shrink(count - old);
}

void CSkinCollectionBase::AddItems(int from, int to) {
    // Set ahead of the loop, so that a disconnection during CreateItem can lower it and end the
    // loop early.
    connectedItems_ = to;
    for (int i = from; i < connectedItems_; ++i) {
        Containers::CNamedAttributes parameters;
        parameters.SetValue(itemName_.c_str(), MakeItemId(id_, i).c_str());
        AddItemAttributes(parameters, i);
        factory_->CreateItem(i, parameters);
        // The item that overdraws the budget may be incomplete.
        if (!budget_.AllowsItems()) {
            // When item 3 overdraws the budget while growing from 0 to 5, count_ and
            // connectedItems_ both become 3, the loop ends, and the next step removes slots 3 and
            // 4.
            LimitCount(i);
            DisconnectItemsFrom(i);
        }
        if (i >= connectedItems_) DisconnectItem(i); // dismissed while it was being built
    }
}

void CSkinCollectionBase::RemoveItems(int from, int to) {
    DisconnectItemsFrom(from);
    for (int i = from; i < to; ++i)
        factory_->DeleteItem(i);
}

void CForEachSkinCollection::AddSources(const std::vector<CSource>& sources) {
    for (const CSource& source : sources) {
        sources_.push_back(source);
        source.collection->GetCountChangingEvent().Connect(&changingListener_);
        source.collection->GetCountChangedEvent().Connect(&changedListener_);
    }
    OnSourceCountChanged();
}

void CForEachSkinCollection::Disconnect() {
    CSkinCollectionBase::Disconnect();
    // The list is emptied by the first call, so the destructor's call finds no source left to
    // disconnect from.
    for (const CSource& source : std::exchange(sources_, {})) {
        source.collection->GetCountChangingEvent().DisconnectAll(&changingListener_);
        source.collection->GetCountChangedEvent().DisconnectAll(&changedListener_);
    }
}

void CForEachSkinCollection::AddItemAttributes(Containers::INamedAttributes& attributes,
                                               int index) const {
    // For a source "bands" and the default item name, item 2 gets the attribute "bands_item_id"
    // with the value "bands[2]".
    for (const CSource& source : sources_)
        attributes.SetValue((source.id + '_' + GetItemName()).c_str(),
                            MakeItemId(source.id, index).c_str());
}

void CForEachSkinCollection::OnSourceCountChanged() {
    int count = sources_.empty() ? 0 : kMaxItems;
    for (const CSource& source : sources_)
        count = std::min(count, source.collection->GetCount());
    ChangeCount(count);
}

} // namespace Vantor::AppEngine
