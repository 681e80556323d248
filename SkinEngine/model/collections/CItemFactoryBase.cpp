#include "SkinEngine/model/collections/CItemFactoryBase.h"

#include "foundation/System/threads/CWeakCommand.h"
#include "foundation/System/threads/IThreadInvoker.h"

namespace Vantor::AppEngine {

struct CItemFactoryBase::CRemovedItems : Core::ICommand {
    void Execute() override { items.clear(); }

    std::vector<std::unique_ptr<ISkinCollectionItem>> items;
};

CItemFactoryBase::CItemFactoryBase(System::IThreadInvoker* invoker)
    : invoker_(invoker), removed_(std::make_shared<CRemovedItems>()) {}

CItemFactoryBase::~CItemFactoryBase() = default;

void CItemFactoryBase::Grow(int delta) {
    if (delta > 0) items_.resize(GetCount() + delta);
}

void CItemFactoryBase::Shrink(int delta) {
    if (delta < 0) items_.resize(GetCount() + delta);
}

void CItemFactoryBase::SetItem(int index, std::unique_ptr<ISkinCollectionItem> item) {
    items_[index] = std::move(item);
}

void CItemFactoryBase::DeleteItem(int index) {
    if (!items_[index]) return;
    removed_->items.push_back(std::move(items_[index]));
    if (invoker_ && removed_->items.size() == 1)
        invoker_->InvokeAsync(new System::CWeakCommand(removed_), true);
}

} // namespace Vantor::AppEngine
