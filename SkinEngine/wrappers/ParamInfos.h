#pragma once

#include "datamodel/Objects/descriptions/CParamInfo.h"

// The descriptions that wrapped properties usually have. They have no name until one is set.

namespace Vantor::DataModel {

/// The names of the two states, separated by ';'. Null shows them as 0 and 1.
Objects::CParamInfo MakeBooleanInfo(const char* names = nullptr, bool defaultValue = false);

/// An integer with one value for each of the names, which are separated by ';'.
Objects::CParamInfo MakeEnumerationInfo(const char* names, int defaultValue = 0,
                                        int firstValue = 0);

Objects::CParamInfo MakeIntegerInfo(double min, double max, double defaultValue,
                                    const char* unit = "");

Objects::CParamInfo MakeFloatInfo(double min, double max, double defaultValue,
                                  const char* unit = "");

} // namespace Vantor::DataModel
