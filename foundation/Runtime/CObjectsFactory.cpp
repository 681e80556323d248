/*
 * Maps pairs of class and interface identifiers to the factories that make such objects.
 * Registration and lookup build their keys the same way, and the free functions forward to one
 * shared registry.
 */
#include "foundation/Runtime/CObjectsFactory.h"

namespace Vantor::Runtime {

namespace {

std::string MakeKey(const char* classId, const char* interfaceId) {
    // Null counts as empty text, because a std::string must not be built from a null pointer. "A"
    // and "B" give the key "A-B".
    std::string key = classId ? classId : "";
    key += '-';
    key += interfaceId ? interfaceId : "";
    return key;
}

} // namespace

CObjectsFactory& CObjectsFactory::GetInstance() {
    // Built on first use, so static objects in other source files can register during start-up,
    // whatever their order of initialisation.
    static CObjectsFactory instance;
    return instance;
}

void* CObjectsFactory::Create(const char* classId, const char* interfaceId) const {
    const auto found = factories_.find(MakeKey(classId, interfaceId));
    return found == factories_.end() ? nullptr : found->second->Create(classId, interfaceId);
}

bool CObjectsFactory::Register(const char* classId, const char* interfaceId,
                               const IObjectFactory& factory) {
    return factories_.emplace(MakeKey(classId, interfaceId), &factory).second;
}

bool CObjectsFactory::IsRegistered(const char* classId, const char* interfaceId) const {
    return factories_.contains(MakeKey(classId, interfaceId));
}

bool RegisterFactory(const char* classId, const char* interfaceId, const IObjectFactory& factory) {
    return CObjectsFactory::GetInstance().Register(classId, interfaceId, factory);
}

void* CreateObject(const char* classId, const char* interfaceId) {
    return CObjectsFactory::GetInstance().Create(classId, interfaceId);
}

bool IsObjectRegistered(const char* classId, const char* interfaceId) {
    return CObjectsFactory::GetInstance().IsRegistered(classId, interfaceId);
}

} // namespace Vantor::Runtime
