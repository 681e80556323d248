/*
 * Turns the keyword in a named attribute into a data model value by comparing it with fixed words,
 * and falls back to a default without reporting anything.
 */
#include "SkinEngine/model/KeywordAttributes.h"

#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "foundation/Containers/Attributes.h"

#include <utility>

namespace Vantor::AppEngine {

using Containers::IConstNamedAttributes;
using Containers::IsAttributeEqual;
using DataModel::Objects::EParamValueCurve;

int GetParamTypeAttribute(const IConstNamedAttributes& attributes, const char* name) {
    using namespace DataModel::Objects;
    if (IsAttributeEqual(attributes, name, "boolean")) return kBoolean;
    // An enumeration shares the integer type, so either word gives kInteger.
    const bool isInteger = IsAttributeEqual(attributes, name, "integer") ||
                           IsAttributeEqual(attributes, name, "enumeration");
    return isInteger ? kInteger : kFloat;
}

EParamValueCurve GetResponseCurveAttribute(const IConstNamedAttributes& attributes,
                                           const char* name) {
    using enum EParamValueCurve;
    static constexpr std::pair<const char*, EParamValueCurve> kKeywords[] = {
        {"exp", Exp},       {"log", Log},
        {"exp1", Exp1},     {"log1", Log1},
        {"exp2", Exp2},     {"log2", Log2},
        {"exp3", Exp3},     {"log3", Log3},
        {"square", Square}, {"square_root", SquareRoot},
    };
    // The first match wins: "exp2" is compared with exp, log, exp1 and log1 before the fifth pair
    // gives Exp2. A value that equals none of the ten words runs through to the default below.
    for (const auto& [keyword, curve] : kKeywords)
        if (IsAttributeEqual(attributes, name, keyword)) return curve;
    return Linear;
}

} // namespace Vantor::AppEngine
