/*
 * Holds the number and text helpers that the converters share. The parsers read from the start of
 * a text and write the value only on success, so callers can try one after the other on the same
 * variable.
 */
#include "datamodel/Objects/texts/ValueText.h"

#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "foundation/Core/CCharString.h"
#include "foundation/Core/Numbers.h"

#include <cmath>
#include <memory>
#include <string_view>

namespace Vantor::DataModel::Objects {

namespace {

bool ParseInteger(const char* text, double* value) {
    int number = 0;
    if (Core::StringToInt(text, number) == 0) return false;
    *value = number;
    return true;
}

bool ParseBoolean(const char* text, double* value) {
    // Numbers come first and are not limited to 0 and 1. The words must match the whole text in
    // lower case.
    if (ParseInteger(text, value)) return true;
    const std::string_view word = text;
    if (word != "true" && word != "yes" && word != "false" && word != "no") return false;
    *value = word == "true" || word == "yes";
    return true;
}

} // namespace

std::string ShowValue(const IParamValueToText& converter, double value) {
    char* text = nullptr;
    converter.ToText(text, value);
    // Frees the new[] text after the returned string has been built from it.
    const std::unique_ptr<char[]> owner(text);
    return Core::OrEmpty(text);
}

int ParseNumber(const char* text, double* value) {
    double number = 0;
    const int length = Core::StringToDouble(text, number);
    if (length > 0) *value = number;
    return length;
}

bool ParseValueText(const char* text, double* value, int type) {
    if (!text) return false;
    switch (type) {
    case kBoolean:
    case kBoolean2:
        return ParseBoolean(text, value);
    case kInteger:
        return ParseInteger(text, value);
    default:
        return ParseNumber(text, value) > 0;
    }
}

double RoundToSignificantDigits(int digits, double value) {
    if (value == 0 || !std::isfinite(value)) return value;
    // Mirrored, so that halves round away from zero: -2.5 at 0 digits gives -3.
    if (value < 0) return -RoundToSignificantDigits(digits, -value);
    if (digits <= 0) return std::floor(value + 0.5);
    // For 1234.5 and two digits the power is 10^(2 - 4): 12.345 rounds to 12 and gives 1200.
    const double power = std::pow(10.0, digits - std::floor(std::log10(value) + 1));
    const double rounded = std::floor(value * power + 0.5) / power;
    // For tiny values the power can overflow to infinity; the value is then returned unrounded.
    return std::isfinite(rounded) ? rounded : value;
}

} // namespace Vantor::DataModel::Objects
