#pragma once

#include "datamodel/Objects/descriptions/CCurveInfo.h"
#include "datamodel/Objects/descriptions/CSurfaceInfo.h"

// Fill the description of an object from the attributes of its element.

namespace Vantor::AppEngine {

class CModelElement;

inline constexpr const char* kEnumValues = "enum_values";

/// An enumeration also offers the names of its choices, which refer to the description from then
/// on.
void Describe(CModelElement& element, DataModel::Objects::CParamInfo& info);
void Describe(CModelElement& element, DataModel::Objects::CCurveInfo& info);
void Describe(CModelElement& element, DataModel::Objects::CSurfaceInfo& info);

} // namespace Vantor::AppEngine
