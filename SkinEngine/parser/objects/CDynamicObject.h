#pragma once

#include "foundation/Core/CCharString.h"
#include "foundation/Core/TOwnership.h"
#include "foundation/Runtime/IDynamicObject.h"

#include <memory>
#include <type_traits>
#include <vector>

namespace Vantor::Runtime {

/// Answers for an object that knows nothing of identifiers: the views of it that may be asked for
/// are added one by one. Ask with Query (IDynamicObject.h). One thread at a time.
class CDynamicObject : public IDynamicObject {
public:
    explicit CDynamicObject(int expectedInterfaces = 0) { views_.reserve(expectedInterfaces); }

    /// False, and the holder destroyed, when the identifier is present already.
    bool AddInterface(std::unique_ptr<Core::IVoid> holder, const char* interfaceId);

    /// Offers the object, which stays the caller's, as an Interface. Prefer it to the untyped form:
    /// the pointer is converted to exactly the type that Query converts it back to.
    template <class Interface>
    bool AddInterface(const std::type_identity_t<Interface>& object) {
        return AddInterface(std::make_unique<Core::TOwnership<const Interface>>(&object, false),
                            kInterfaceIdOf<Interface>);
    }

    const void* QueryInterface(const char* interfaceId) const override;
    void* QueryInterface(const char* interfaceId) override;

private:
    struct CView {
        Core::CCharString interfaceId;
        std::unique_ptr<Core::IVoid> holder;
    };

    Core::IVoid* FindHolder(const char* interfaceId) const;

    std::vector<CView> views_; // a handful: searching beats hashing
};

} // namespace Vantor::Runtime
