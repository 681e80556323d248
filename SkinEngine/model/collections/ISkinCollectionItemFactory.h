#pragma once

#include "foundation/Containers/INamedAttributes.h"
#include "foundation/Core/IConnect.h"

#include <memory>

namespace Vantor::AppEngine {

/// Disconnecting takes the item's objects out of the skin without deleting them. It may come twice.
class ISkinCollectionItem : public virtual Core::IDisconnect {};

/// Builds and keeps the items of one collection, which owns it. Every change of the count comes as
/// Grow, then the items that are created or deleted, lowest index first, then Shrink; never nested.
/// Both get the difference of the counts, whatever its sign. GetCount is the number of slots. Slots
/// that the budget leaves empty are removed by the next change.
class ISkinCollectionItemFactory : public virtual Containers::IConstCount {
public:
    /// Keeps a running gesture open until what is returned goes, which may be null. A control may
    /// remove its own item, and the new count belongs to that edit.
    virtual std::shared_ptr<void> HoldGesture() { return nullptr; }

    /// Adds empty slots when delta is positive.
    virtual void Grow(int delta) = 0;
    /// The parameters hold the item's identifier, and those of the items it stands for.
    virtual void CreateItem(int index, const Containers::IConstNamedAttributes& parameters) = 0;
    /// The item is disconnected, but what caused its removal may be its own link or action, which
    /// is then still running: see CItemFactoryBase.
    virtual void DeleteItem(int index) = 0;
    /// Null for an empty slot.
    virtual ISkinCollectionItem* GetItem(int index) = 0;
    /// Removes the emptied slots when delta is negative.
    virtual void Shrink(int delta) = 0;
};

} // namespace Vantor::AppEngine
