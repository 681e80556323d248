/*
 * Gives names to the read-only and writable interfaces of captured parameters, strings, curves,
 * surfaces and custom properties, and ties an interface id to each of the ten. A kind is nothing
 * but a value type and a description type put into the same two templates. The ids hang on the
 * resulting template types, so a changed argument in an alias also changes the type that its id
 * belongs to.
 */
#pragma once

#include "datamodel/TICaptureObject.h"
#include "foundation/Runtime/ClassIds.h"

namespace Vantor::Math {
// Declarations are enough, since the aliases name both classes only as references.
class IFunction;
class IBinaryFunction;
} // namespace Vantor::Math

namespace Vantor::DataModel::Objects {

class IConstParamInfo;
class IConstStringInfo;
class IConstCurveInfo;
class IConstSurfaceInfo;
class IConstCustomPropertyInfo;
class IDynamicPropertyValue;

/// The five kinds of object of the data model.
using IConstCaptureParam = TIConstCaptureObject<double, IConstParamInfo>;
using ICaptureParam = TICaptureObject<double, IConstParamInfo>;

using IConstCaptureString = TIConstCaptureObject<const char*, IConstStringInfo>;
using ICaptureString = TICaptureObject<const char*, IConstStringInfo>;

using IConstCaptureCurve = TIConstCaptureObject<const Math::IFunction&, IConstCurveInfo>;
using ICaptureCurve = TICaptureObject<const Math::IFunction&, IConstCurveInfo>;

using IConstCaptureSurface = TIConstCaptureObject<const Math::IBinaryFunction&, IConstSurfaceInfo>;
using ICaptureSurface = TICaptureObject<const Math::IBinaryFunction&, IConstSurfaceInfo>;

using IConstCaptureCustomProperty =
    TIConstCaptureObject<const IDynamicPropertyValue&, IConstCustomPropertyInfo>;
using ICaptureCustomProperty =
    TICaptureObject<const IDynamicPropertyValue&, IConstCustomPropertyInfo>;

} // namespace Vantor::DataModel::Objects

namespace Vantor::Runtime {

// A specialization must be visible before the id is first used for its type, so it stands in the
// same header as the alias. Being inline, it can be included by several source files.
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::IConstCaptureParam> =
    "{99671D9A-E4F3-4fd8-BCCD-6F28E23A6B3F}";
// The writable form has an id different from the read-only one, so the text alone tells which of
// the two is meant.
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::ICaptureParam> =
    "{0EDF723E-2CF6-4a83-A57A-8BEA35A7C866}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::IConstCaptureString> =
    "{30196F3F-B5D5-4571-930A-83D3F0E32D16}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::ICaptureString> =
    "{1D41C51D-D802-4836-BFC9-14D33EDE6974}";
// The key is the type behind the alias: another alias with the same arguments would share this id,
// and a second specialization for it would not compile.
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::IConstCaptureCurve> =
    "{AAFF14E1-90D5-4e7b-96A5-FB6FE8A42F04}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::ICaptureCurve> =
    "{AED469E0-03FF-49c1-B1C6-EE8EFB1A691B}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::IConstCaptureSurface> =
    "{72BCFC64-1048-4321-BA13-3A56808BD2F3}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::ICaptureSurface> =
    "{98B642F9-935C-4f63-94FD-66A23E6E11B2}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::IConstCaptureCustomProperty> =
    "{3DBC9638-F75F-40c4-866D-74377031ECC8}";
template <>
inline constexpr const char* kInterfaceIdOf<DataModel::Objects::ICaptureCustomProperty> =
    "{D6F430BF-27F2-4412-95D9-BFCACAB3FDDD}";

} // namespace Vantor::Runtime
