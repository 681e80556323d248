/*
 * Collects items in a list and posts a clearing command only when the first arrives; later ones go
 * with it.
 */
#include "SkinEngine/model/collections/CRetiredItems.h"

#include "foundation/System/CWeakCommand.h"
#include "foundation/System/IThreadInvoker.h"

namespace Vantor::AppEngine {

void CRetiredItems::Add(std::unique_ptr<ISkinCollectionItem> item) {
    list_->items.push_back(std::move(item));
    if (invoker_ && list_->items.size() == 1)
        invoker_->InvokeAsync(new System::CWeakCommand(list_), true);
}

} // namespace Vantor::AppEngine
