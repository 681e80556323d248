/*
 * Builds parameter descriptions for four common kinds of value, differing in type, range, unit and
 * value names.
 */
#include "SkinEngine/wrappers/ParamInfos.h"

#include "datamodel/Objects/texts/CEnumToText.h"

#include <algorithm>
#include <string_view>

namespace Vantor::DataModel {

using Objects::CEnumToText;
using Objects::CParamInfo;

CParamInfo MakeBooleanInfo(const char* names, bool defaultValue) {
    return CParamInfo(Objects::kBoolean, "", "", "", names ? new CEnumToText(names) : nullptr, 0, 1,
                      defaultValue);
}

CParamInfo MakeEnumerationInfo(const char* names, int defaultValue, int firstValue) {
    // Names are one more than separators, so the last value is firstValue plus the count:
    // "Off;Low;High" gives 0 to 2, or 1 to 3 from a first value of 1. The names must not be null
    // here.
    const auto separators = std::ranges::count(std::string_view(names), ';');
    return CParamInfo(Objects::kInteger, "", "", "", new CEnumToText(names, firstValue), firstValue,
                      firstValue + static_cast<double>(separators), defaultValue);
}

CParamInfo MakeIntegerInfo(double min, double max, double defaultValue, const char* unit) {
    return CParamInfo(Objects::kInteger, "", unit, "", nullptr, min, max, defaultValue);
}

CParamInfo MakeFloatInfo(double min, double max, double defaultValue, const char* unit) {
    return CParamInfo(Objects::kFloat, "", unit, "", nullptr, min, max, defaultValue);
}

} // namespace Vantor::DataModel
