#pragma once

#include "foundation/Runtime/ClassIds.h"

#include <memory>
#include <string>
#include <unordered_map>

namespace Vantor::Runtime {

/// Creates objects of the classes it knows. What it returns points to exactly the interface asked
/// for, belongs to the caller, and is null for identifiers it does not know.
class IObjectFactory {
public:
    virtual void* Create(const char* classId, const char* interfaceId) const = 0;
    /// For classes registered under their own identifier.
    void* Create(const char* id) const { return Create(id, id); }
    virtual ~IObjectFactory() = default;
};

/// The process-wide registry of all classes that stored documents may name. Classes enter it while
/// the module loads (see RegisterObjects.h); after that it only answers, from any thread.
class CObjectsFactory : public IObjectFactory {
public:
    static CObjectsFactory& GetInstance();

    using IObjectFactory::Create;
    void* Create(const char* classId, const char* interfaceId) const override;

    /// The factory must outlive the registry. The first one of a pair stays; a later one gives
    /// false.
    bool Register(const char* classId, const char* interfaceId, const IObjectFactory& factory);
    bool IsRegistered(const char* classId, const char* interfaceId) const;

private:
    std::unordered_map<std::string, const IObjectFactory*> factories_;
};

bool RegisterFactory(const char* classId, const char* interfaceId, const IObjectFactory& factory);
void* CreateObject(const char* classId, const char* interfaceId);
bool IsObjectRegistered(const char* classId, const char* interfaceId);

/// A new object of the class, or null. Prefer it to the untyped form.
template <class Interface>
std::unique_ptr<Interface> CreateObject(const char* classId) {
    return std::unique_ptr<Interface>(
        static_cast<Interface*>(CreateObject(classId, kInterfaceIdOf<Interface>)));
}

} // namespace Vantor::Runtime
