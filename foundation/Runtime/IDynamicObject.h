#pragma once

#include "foundation/Runtime/ClassIds.h"

namespace Vantor::Runtime {

/// An object that can be asked for its interfaces by identifier. The answer belongs to the object
/// and points to exactly the interface asked for; null when the object does not have it.
class IDynamicObject {
public:
    virtual const void* QueryInterface(const char* interfaceId) const = 0;
    virtual void* QueryInterface(const char* interfaceId) = 0;
    virtual ~IDynamicObject() = default;
};

/// The object seen as an Interface, or null. Prefer it to QueryInterface: it keeps identifier and
/// type together.
template <class Interface>
Interface* Query(IDynamicObject& object) {
    return static_cast<Interface*>(object.QueryInterface(kInterfaceIdOf<Interface>));
}

template <class Interface>
const Interface* Query(const IDynamicObject& object) {
    return static_cast<const Interface*>(object.QueryInterface(kInterfaceIdOf<Interface>));
}

} // namespace Vantor::Runtime
