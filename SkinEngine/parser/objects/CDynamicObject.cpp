/*
 * Keeps holders in a list, each under its identifier, and answers a query with the pointer in the
 * first one that matches, or null.
 */
#include "SkinEngine/parser/objects/CDynamicObject.h"

namespace Vantor::Runtime {

bool CDynamicObject::AddInterface(std::unique_ptr<Core::IVoid> holder, const char* interfaceId) {
    if (FindHolder(interfaceId)) return false;
    views_.push_back({interfaceId, std::move(holder)});
    return true;
}

const void* CDynamicObject::QueryInterface(const char* interfaceId) const {
    const Core::IVoid* const holder = FindHolder(interfaceId);
    return holder ? holder->Get() : nullptr;
}

void* CDynamicObject::QueryInterface(const char* interfaceId) {
    Core::IVoid* const holder = FindHolder(interfaceId);
    return holder ? holder->Get() : nullptr;
}

// Const, yet it returns a mutable holder, since a const unique_ptr does not make its target const.
// So both queries can share it.
Core::IVoid* CDynamicObject::FindHolder(const char* interfaceId) const {
    for (const CView& view : views_)
        if (view.interfaceId == interfaceId) return view.holder.get();
    return nullptr;
}

} // namespace Vantor::Runtime
