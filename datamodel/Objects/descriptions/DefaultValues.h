/*
 * Lets the compiler choose the right getter by the static type of a description, hiding that
 * parameters, functions and the rest name theirs differently. Nothing is copied except the
 * parameter's number.
 */
#pragma once

#include "datamodel/Objects/descriptions/ICurveInfo.h"
#include "datamodel/Objects/descriptions/ICustomPropertyInfo.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/descriptions/IStringInfo.h"
#include "datamodel/Objects/descriptions/ISurfaceInfo.h"

// One name for the default of every kind of description, for templates.

namespace Vantor::DataModel::Objects {

inline double GetDefaultValue(const IConstParamInfo& info) {
    return info.GetDefault();
}

// The pointer comes straight from the description; with CStringInfo it holds until the default
// text changes.
inline const char* GetDefaultValue(const IConstStringInfo& info) {
    return info.GetDefaultValue();
}

inline const Math::IFunction& GetDefaultValue(const IConstCurveInfo& info) {
    return info.GetDefaultFunction();
}

inline const Math::IBinaryFunction& GetDefaultValue(const IConstSurfaceInfo& info) {
    return info.GetDefaultFunction();
}

inline const IDynamicPropertyValue& GetDefaultValue(const IConstCustomPropertyInfo& info) {
    return info.GetDefaultValue();
}

} // namespace Vantor::DataModel::Objects
