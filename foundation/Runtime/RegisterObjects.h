#pragma once

#include "foundation/Runtime/CObjectsFactory.h"

#include <string_view>

namespace Vantor::Runtime {

/// Creates a C, in its default state, as an I; nothing else.
template <class C, class I>
class TObjectFactory : public IObjectFactory {
public:
    using IObjectFactory::Create;

    void* Create(const char* classId, const char* interfaceId) const override {
        if (!classId || std::string_view(classId) != kClassIdOf<C>) return nullptr;
        if (!interfaceId || std::string_view(interfaceId) != kInterfaceIdOf<I>) return nullptr;
        return static_cast<I*>(new C);
    }
};

/// Makes classes creatable by their identifiers, as an Interface, from the moment the module loads.
/// One line in the .cpp file of the classes, for one class or for many:
///
///     static const Runtime::TRegisterObjects<IFunction, CFunctionProxy, CFunctionsComposition>
///     kRegistered;
template <class Interface, class... Classes>
class TRegisterObjects {
public:
    TRegisterObjects() { (Register<Classes>(), ...); }

private:
    template <class C>
    static void Register() {
        static const TObjectFactory<C, Interface> factory;
        RegisterFactory(kClassIdOf<C>, kInterfaceIdOf<Interface>, factory);
    }
};

} // namespace Vantor::Runtime
