#pragma once

#include "SkinEngine/model/collections/ISkinCollectionItemFactory.h"

#include <memory>
#include <vector>

namespace Vantor::System {
class IThreadInvoker;
}

namespace Vantor::AppEngine {

/// The slots of an item factory, which a subclass fills in CreateItem.
///
/// An item may well remove itself, when its own button or link lowers the count. So a removed item
/// is kept until the calls that are running have returned; without an invoker, as long as the
/// factory.
class CItemFactoryBase : public ISkinCollectionItemFactory {
public:
    ~CItemFactoryBase() override;

    int GetCount() const override { return static_cast<int>(items_.size()); }
    void Grow(int delta) override;
    void DeleteItem(int index) override;
    ISkinCollectionItem* GetItem(int index) override { return items_[index].get(); }
    void Shrink(int delta) override;

protected:
    explicit CItemFactoryBase(System::IThreadInvoker* invoker);

    void SetItem(int index, std::unique_ptr<ISkinCollectionItem> item);

private:
    struct CRemovedItems;

    System::IThreadInvoker* invoker_;
    std::vector<std::unique_ptr<ISkinCollectionItem>> items_;
    const std::shared_ptr<CRemovedItems> removed_;
};

} // namespace Vantor::AppEngine
