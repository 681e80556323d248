#pragma once

namespace Vantor::Runtime {

/// Interfaces that can be asked for, and classes that can be created by name, are named by GUID
/// texts with braces. Stored documents hold them: they never change, and their upper and lower case
/// counts. Each stands in the code once, in the class it names:
///
///     class IFunction : public Serialization::ITypeSerializable {
///     public:
///         static constexpr const char* kInterfaceId = "{EC7456EE-...}";
///     };
///
///     class CConstantFunction : public IFunction {
///     public:
///         static constexpr const char* kClassId = "{72E2E475-...}";
///         const char* GetClassId() const override { return kClassId; }
///     };
///
/// and the class's .cpp file registers it (see RegisterObjects.h):
///
///     static const Runtime::TRegisterObjects<IFunction, CConstantFunction> kRegistered;
///
/// Instances of one template get identifiers of their own by specialising the variables below,
/// beside the template and in this namespace. So do interfaces that others derive from, which would
/// otherwise inherit the identifier and be taken for their base:
///
///     template <>
///     inline constexpr const char* kInterfaceIdOf<TICaptureObject<double, IConstParamInfo>> =
///         "{0EDF723E-...}";
template <class Interface>
inline constexpr const char* kInterfaceIdOf = Interface::kInterfaceId;

template <class Class>
inline constexpr const char* kClassIdOf = Class::kClassId;

} // namespace Vantor::Runtime
