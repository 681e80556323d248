#pragma once

#include "foundation/Runtime/ClassIds.h"

#include <memory>

namespace Vantor::Runtime {

/// Hands out objects by name. What it returns points to exactly the interface asked for, belongs to
/// the caller, and is null when there is no such object with that interface.
class INamedObjectsFactory {
public:
    virtual void* Create(const char* id, const char* interfaceId) = 0;
    virtual ~INamedObjectsFactory() = default;
};

/// Prefer it to the untyped form.
template <class Interface>
std::unique_ptr<Interface> CreateNamedObject(INamedObjectsFactory& factory, const char* id) {
    return std::unique_ptr<Interface>(
        static_cast<Interface*>(factory.Create(id, kInterfaceIdOf<Interface>)));
}

} // namespace Vantor::Runtime
