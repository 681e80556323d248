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
    "{6B0E5C57-21D4-4c8f-9A73-E4F1B80D3C26}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::ICollection> =
    "{C3941AF8-7E62-4b15-8D0C-59A2F7E6B143}";

} // namespace Vantor::Runtime
