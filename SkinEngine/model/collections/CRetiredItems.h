#pragma once

#include "SkinEngine/model/collections/ISkinCollectionItemFactory.h"
#include "foundation/Core/ICommand.h"

#include <vector>

namespace Vantor::System {
class IThreadInvoker;
}

namespace Vantor::AppEngine {

/// Keeps removed items until the calls that are running have returned. An item may well remove
/// itself: its own button or link lowers the count.
class CRetiredItems {
public:
    /// Without an invoker the items stay as long as this object.
    explicit CRetiredItems(System::IThreadInvoker* invoker) : invoker_(invoker) {}

    void Add(std::unique_ptr<ISkinCollectionItem> item);

private:
    struct CList : Core::ICommand {
        void Execute() override { items.clear(); }
        std::vector<std::unique_ptr<ISkinCollectionItem>> items;
    };

    System::IThreadInvoker* invoker_;
    const std::shared_ptr<CList> list_ = std::make_shared<CList>();
};

} // namespace Vantor::AppEngine
