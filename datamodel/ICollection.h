#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/events/IEventProvider.h"
#include "foundation/Runtime/ClassIds.h"

namespace Vantor::DataModel {

/// A number of items of the same make. Disconnecting takes them out of use without deleting them.
class IConstCollection : public virtual Containers::IConstCount, public virtual Core::IDisconnect {
public:
    /// Fires with the new count before any item is created, disconnected or deleted.
    virtual Core::TIArgEventProvider<int>& GetCountChangingEvent() const = 0;
    /// Fires when the items match the new count.
    virtual Core::IEventProvider& GetCountChangedEvent() const = 0;
};

class ICollection : public virtual IConstCollection, public virtual Containers::ICount {};

} // namespace Vantor::DataModel

namespace Vantor::Runtime {

template <>
inline constexpr const char* kInterfaceIdOf<DataModel::IConstCollection> =
    "{678763D0-382C-4946-A1B9-5F13ACD72127}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::ICollection> =
    "{933F7F5A-E9E7-41f1-BD26-D139A3175F33}";

} // namespace Vantor::Runtime
