/*
 * Reads typed values from an element's attributes and helps to join names and split lists. The
 * typed reads all go through Get, which puts the prefix before the name, so one reader serves a
 * whole group such as "x_min" and "x_max".
 */
#include "SkinEngine/model/factory/CPrefixedAttributes.h"

#include "foundation/Core/CCharStringTokenizer.h"

#include <cmath>

namespace Vantor::AppEngine {

std::string Concatenate(const char* first, const char* second) {
    return std::string(Core::OrEmpty(first)) + Core::OrEmpty(second);
}

std::vector<std::string> SplitList(const char* list) {
    const Core::CCharString text(list);
    Core::CCharStringTokenizer tokens(text, ';');
    std::vector<std::string> entries;
    for (tokens.First(); !tokens.IsEnd(); tokens.Next())
        if (!tokens.GetToken().IsEmpty()) entries.emplace_back(tokens.GetToken());
    return entries;
}

const char* CPrefixedAttributes::Get(const char* name) const {
    return attributes_.GetValue(prefix_ ? Concatenate(prefix_, name).c_str() : name);
}

bool CPrefixedAttributes::Is(const char* name, const char* text) const {
    return Core::StringsEqual(Get(name), text);
}

std::optional<bool> CPrefixedAttributes::GetFlag(const char* name) const {
    if (Is(name, "true")) return true;
    if (Is(name, "false")) return false;
    // Nothing, rather than false, lets a caller such as ReadValueFormat leave a setting as it is.
    return {};
}

std::optional<double> CPrefixedAttributes::GetNumber(const char* name) const {
    double number = 0;
    // Infinity and NaN are dropped here, since NaN would break the ordering that std::clamp and
    // std::max need in the callers.
    if (Core::StringToDouble(Get(name), number) == 0 || !std::isfinite(number)) return {};
    return number;
}

std::optional<int> CPrefixedAttributes::GetInteger(const char* name) const {
    const std::optional<double> number = GetNumber(name);
    if (!number) return {};
    return Core::TruncateToInt(*number);
}

} // namespace Vantor::AppEngine
