/*
 * Names the factory interface types for captured strings, curves, surfaces and custom properties,
 * each in a read-only and a writable form. The two forms of a kind take the same pair of
 * arguments, a value type and a description type, so both must be changed together.
 */
#pragma once

#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/TICaptureObjectFactory.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"

namespace Vantor::DataModel::Objects {

// The descriptions serve only as template arguments here, so declarations are enough; code that
// uses their members needs their own headers.
class IConstStringInfo;
class IConstCurveInfo;
class IConstSurfaceInfo;
class IConstCustomPropertyInfo;

using IConstCaptureStringFactory = TIConstCaptureObjectFactory<const char*, IConstStringInfo>;
using ICaptureStringFactory = TICaptureObjectFactory<const char*, IConstStringInfo>;

using IConstCaptureCurveFactory =
    TIConstCaptureObjectFactory<const Math::IFunction&, IConstCurveInfo>;
using ICaptureCurveFactory = TICaptureObjectFactory<const Math::IFunction&, IConstCurveInfo>;

using IConstCaptureSurfaceFactory =
    TIConstCaptureObjectFactory<const Math::IBinaryFunction&, IConstSurfaceInfo>;
using ICaptureSurfaceFactory =
    TICaptureObjectFactory<const Math::IBinaryFunction&, IConstSurfaceInfo>;

using IConstCaptureCustomPropertyFactory =
    TIConstCaptureObjectFactory<const IDynamicPropertyValue&, IConstCustomPropertyInfo>;
using ICaptureCustomPropertyFactory =
    TICaptureObjectFactory<const IDynamicPropertyValue&, IConstCustomPropertyInfo>;

} // namespace Vantor::DataModel::Objects
