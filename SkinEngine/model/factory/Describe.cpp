/*
 * Fills the description of a parameter, curve or surface from the attributes of an element: type,
 * texts, range, default and the conversion of values to text. A parameter uses the plain names
 * and, if it is an enumeration, also offers its list of choices as an object. Curves and surfaces
 * read one such description per axis, under the prefixes "x_", "y_" and, for surfaces, "z_".
 */
#include "SkinEngine/model/factory/Describe.h"

#include "SkinEngine/model/KeywordAttributes.h"
#include "SkinEngine/model/factory/CModelElement.h"
#include "datamodel/Objects/texts/CParamTextEnumValueBuilderString.h"
#include "datamodel/Objects/texts/CParamValueToText.h"

#include <algorithm>

namespace Vantor::AppEngine {

using namespace DataModel::Objects;

namespace {

/// The choices, when the description is that of an enumeration.
const char* GetChoices(const CPrefixedAttributes& description) {
    // A list of choices on any other type is ignored.
    return description.Is("type", "enumeration") ? description.Get(kEnumValues) : nullptr;
}

/// Through the setters, since a copied description no longer follows its range.
void ReadDescription(const CModelElement& element, CParamInfo& info, const char* prefix = nullptr) {
    const CPrefixedAttributes description(element.GetAttributes(), prefix);
    const char* const choices = GetChoices(description);
    const double min = description.GetNumber("min").value_or(0);
    // The choices count up from the minimum: "a;b;c" has two separators, so a minimum of 0 gives a
    // maximum of 2 and a minimum of 1 gives 3.
    const double usualMax = choices ? min + std::ranges::count(std::string_view(choices), ';') : 1;
    // A maximum below the minimum is raised to it, which std::clamp needs for the default further
    // down.
    const double max = std::max(description.GetNumber("max").value_or(usualMax), min);
    info.SetType(
        GetParamTypeAttribute(element.GetAttributes(), Concatenate(prefix, "type").c_str()));
    info.SetName(description.Get("name"));
    info.SetComment(description.Get("comment"));
    info.SetUnit(description.Get("unit"));
    info.SetMin(min);
    info.SetMax(max);
    info.SetDefault(std::clamp(description.GetNumber("default").value_or(min), min, max));

    // An enumeration takes its texts from the choices, so the attributes for number formats are
    // not read.
    if (choices)
        return info.SetValueToText(new CEnumToText(choices, Core::TruncateToInt(min)), true);
    // These are the defaults, with no decimals for whole types. ReadValueFormat comes afterwards
    // and replaces just what the element sets.
    auto converter = std::make_unique<CParamValueToText>(IsWhole(info.GetType()) ? "%.0f" : "%.2f",
                                                         false, "{value}");
    element.GetFactory().ReadValueFormat(*converter, element.GetAttributes(), prefix);
    info.SetValueToText(converter.release(), true);
}

CParamInfo ReadAxis(const CModelElement& element, const char* prefix) {
    CParamInfo axis;
    ReadDescription(element, axis, prefix);
    return axis;
}

template <class Info>
void DescribeFunction(const CModelElement& element, Info& info) {
    element.ReadObjectInfo(info);
    info.SetXInfo(ReadAxis(element, "x_"));
    info.SetYInfo(ReadAxis(element, "y_"));
}

} // namespace

void Describe(CModelElement& element, CParamInfo& info) {
    ReadDescription(element, info);
    const char* const choices = GetChoices(element);
    if (!choices) return;
    element.Offer(kEnumValues, [&] {
        auto names = std::make_unique<CParamTextEnumValueBuilderString>(&info);
        names->GetInfo().SetName("Enum Values");
        names->GetInfo().SetDefaultValue(choices);
        // The list is both the default and the current value, so the offered object starts out
        // unchanged.
        names->SetValue(choices);
        return names;
    });
}

void Describe(CModelElement& element, CCurveInfo& info) {
    DescribeFunction(element, info);
}

void Describe(CModelElement& element, CSurfaceInfo& info) {
    DescribeFunction(element, info);
    info.SetZInfo(ReadAxis(element, "z_"));
}

} // namespace Vantor::AppEngine
