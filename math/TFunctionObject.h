#pragma once

namespace Vantor::Math {

/// The identity of a function object: Class names its identifier in kClassId and has a copy
/// constructor that copies deeply.
template <class Class, class Interface>
class TFunctionObject : public Interface {
public:
    using Interface::Interface;

    const char* GetClassId() const override { return Class::kClassId; }
    Interface* Clone() const override { return new Class(static_cast<const Class&>(*this)); }
};

} // namespace Vantor::Math
