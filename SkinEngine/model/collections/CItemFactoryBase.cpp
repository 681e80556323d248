/*
 * Holds items in numbered slots and puts off their deletion: a removed item moves to a shared
 * list, from which posted commands take one item each.
 */
#include "SkinEngine/model/collections/CItemFactoryBase.h"

#include "foundation/System/threads/CWeakCommand.h"
#include "foundation/System/threads/IThreadInvoker.h"

#include <list>

namespace Vantor::AppEngine {

struct CItemFactoryBase::CRemovedItems : Core::ICommand {
    // Drops the oldest item. DeleteItem posts one command for each item it appends, so the two
    // numbers stay in step.
    void Execute() override { items.pop_front(); }

    std::list<std::unique_ptr<ISkinCollectionItem>> items;
};

CItemFactoryBase::CItemFactoryBase(System::IThreadInvoker* invoker)
    : invoker_(invoker), removed_(std::make_shared<CRemovedItems>()) {}

CItemFactoryBase::~CItemFactoryBase() = default;

void CItemFactoryBase::Grow(int delta) {
    // New slots are null until SetItem fills them. Grow ignores a negative delta and Shrink a
    // positive one.
    if (delta > 0) items_.resize(GetCount() + delta);
}

void CItemFactoryBase::Shrink(int delta) {
    // An item still in a cut slot would be destroyed at once, so DeleteItem has to come first.
    if (delta < 0) items_.resize(GetCount() + delta);
}

void CItemFactoryBase::SetItem(int index, std::unique_ptr<ISkinCollectionItem> item) {
    items_[index] = std::move(item);
}

void CItemFactoryBase::DeleteItem(int index) {
    if (!items_[index]) return;
    removed_->items.push_back(std::move(items_[index]));
    // Each has a turn of its own, after all that its removal has posted.
    if (invoker_) invoker_->InvokeAsync(new System::CWeakCommand(removed_), true);
}

} // namespace Vantor::AppEngine
