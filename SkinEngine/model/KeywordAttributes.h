#pragma once

#include "datamodel/Objects/descriptions/EParamValueCurve.h"
#include "foundation/Containers/INamedAttributes.h"

namespace Vantor::AppEngine {

/// One of DataModel::Objects::EParamType; a float when the attribute is missing or names none.
int GetParamTypeAttribute(const Containers::IConstNamedAttributes& attributes, const char* name);

/// Linear when the attribute is missing or names no curve.
DataModel::Objects::EParamValueCurve
GetResponseCurveAttribute(const Containers::IConstNamedAttributes& attributes, const char* name);

} // namespace Vantor::AppEngine
