/*
 * Keeps the names in the order of their values, so that a name's index plus firstValue_ is its
 * value. Writing goes from value to index to name; reading goes back the same way and falls back
 * to plain integers.
 */
#include "datamodel/Objects/texts/CEnumToText.h"

#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/texts/ValueText.h"
#include "foundation/Core/CCharString.h"

#include <algorithm>
#include <cmath>

namespace Vantor::DataModel::Objects {

CEnumToText::CEnumToText(const char* names, int firstValue) {
    SetValues(names, firstValue);
}

void CEnumToText::SetValues(const char* names, int firstValue) {
    firstValue_ = firstValue;
    names_.clear();
    if (!names || !*names) return;
    std::string_view rest = names;
    // Empty parts count as names: "Off;;On" puts "On" at index 2, and a trailing ';' adds an empty
    // last name.
    for (size_t end; (end = rest.find(';')) != std::string_view::npos; rest.remove_prefix(end + 1))
        names_.emplace_back(rest.substr(0, end));
    names_.emplace_back(rest);
}

void CEnumToText::ToText(char*& text, double value) const {
    // Only an enumeration that starts below zero has values there to tell apart: any other shows
    // one that rounds to -1 by its first name.
    const double rounded = firstValue_ < 0 ? std::floor(value + 0.5) : std::trunc(value + 0.5);
    const double index = rounded - firstValue_;
    // Compared as doubles before the cast, so huge values and NaN end as out of bounds.
    const bool named = index >= 0 && index < static_cast<double>(names_.size());
    const char* name = named ? names_[static_cast<size_t>(index)].c_str() : "Out Of Bounds";
    text = Core::CCharString(name).Duplicate();
}

bool CEnumToText::FromText(const char* text, double* value) const {
    if (!text) return false;
    const int index = FindName(text);
    // The integer is the value itself: firstValue_ is not added and no name has to exist for it.
    if (index < 0) return ParseValueText(text, value, kInteger);
    *value = static_cast<double>(index) + firstValue_;
    return true;
}

int CEnumToText::FindName(std::string_view text) const {
    // Tries the whole text, then cuts at the last blank each time: "Low Pass Hz", "Low Pass",
    // "Low". So the longest matching name wins.
    size_t end = text.size();
    do {
        const auto name = std::find(names_.begin(), names_.end(), text.substr(0, end));
        if (name != names_.end()) return static_cast<int>(name - names_.begin());
        end = end == 0 ? 0 : text.rfind(' ', end - 1);
    } while (end != 0 && end != std::string_view::npos);
    return -1;
}

IParamValueToText* CEnumToText::Clone() const {
    return new CEnumToText(*this);
}

} // namespace Vantor::DataModel::Objects
