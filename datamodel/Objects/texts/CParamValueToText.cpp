#include "datamodel/Objects/texts/CParamValueToText.h"

#include "datamodel/Objects/texts/ValueText.h"
#include "foundation/Core/CCharString.h"
#include "foundation/Core/Numbers.h"

#include <algorithm>
#include <cmath>

namespace Vantor::DataModel::Objects {

namespace {

constexpr std::string_view kValueKey = "{value}";

// The SI prefixes from 10^-9 to 10^12 in steps of a thousand, in ISO 8859-1.
constexpr std::string_view kPrefixes = "n\xB5m kMGT";
constexpr int kNoPrefix = 3;

// The power of a thousand that a value is shown in.
int GetThousands(double value) {
    if (!(value > 0)) return 0;
    const int thousands = Core::TruncateToInt(std::log10(value)) / 3;
    return thousands < -kNoPrefix || thousands > 4 ? 0 : thousands;
}

void DropTrailingZeros(std::string& number) {
    const size_t point = number.find_last_of(".,");
    if (point == std::string::npos) return;
    if (number.find_first_not_of("0123456789", point + 1) != std::string::npos)
        return; // an exponent, whose zeros count
    number.erase(number.find_last_not_of('0') + 1);
    if (number.size() == point + 1) number.pop_back();
}

bool IsLetter(char character) {
    return (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z');
}

std::string_view Trim(std::string_view text) {
    text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
    text.remove_suffix(text.size() - (text.find_last_not_of(' ') + 1));
    return text;
}

} // namespace

CParamValueToText::CParamValueToText(const char* format, bool siPrefix, const char* textTemplate)
    : template_(Core::OrEmpty(textTemplate)), format_(Core::OrEmpty(format)), siPrefix_(siPrefix) {}

CParamValueToText::CParamValueToText(const CParamValueToText& other)
    : template_(other.template_), format_(other.format_), siPrefix_(other.siPrefix_),
      significantDigits_(other.significantDigits_), dropTrailingZeros_(other.dropTrailingZeros_),
      spaceBeforeSuffix_(other.spaceBeforeSuffix_) {}

void CParamValueToText::ToText(char*& text, double value) const {
    const std::string expanded = ExpandTemplate(value);
    text = expanded.empty() ? nullptr : Core::CCharString(expanded.c_str()).Detach();
}

std::string CParamValueToText::ExpandTemplate(double value) const {
    const std::string_view source = template_;
    std::string text;
    size_t position = 0;
    for (size_t open; (open = source.find('{', position)) != std::string_view::npos;) {
        text += source.substr(position, open - position);
        const bool isDoubled = source.substr(open).starts_with("{{");
        const size_t close = source.find('}', open);
        if (isDoubled || close == std::string_view::npos) {
            text += '{';
            position = open + (isDoubled ? 2 : 1);
            continue;
        }
        position = close + 1;
        const std::string_view key = source.substr(open, position - open);
        if (!AppendKey(text, key, value)) text += key;
    }
    text += source.substr(position);
    return text;
}

bool CParamValueToText::AppendKey(std::string& text, std::string_view key, double value) const {
    if (key != kValueKey) return false;
    text += FormatNumber(value);
    return true;
}

std::string CParamValueToText::FormatNumber(double value) const {
    if (significantDigits_ > 0) value = RoundToSignificantDigits(significantDigits_, value);
    const int thousands = siPrefix_ ? GetThousands(value) : 0;
    // In single precision, so that 2500 shows as "3k": an exact 2.5 would be rounded down to 2.
    if (thousands != 0) value *= std::pow(10.0f, static_cast<float>(-3 * thousands));

    std::string number = format_.Print(value);
    if (dropTrailingZeros_) DropTrailingZeros(number);
    if (spaceBeforeSuffix_) number += ' ';
    if (thousands != 0) number += kPrefixes[thousands + kNoPrefix];
    return number;
}

bool CParamValueToText::FromText(const char* text, double* value) const {
    const int length = ParseNumber(text, value);
    if (length == 0) return false;
    if (siPrefix_) *value *= std::pow(10.0, 3 * ReadThousands(text + length));
    return true;
}

// The power of a thousand that the text behind a number stands for. A unit may begin like a prefix:
// the template's own is taken off first, and in any other a letter follows.
int CParamValueToText::ReadThousands(std::string_view suffix) const {
    if (const size_t key = template_.find(kValueKey); key != std::string::npos) {
        const std::string_view unit =
            Trim(std::string_view(template_).substr(key + kValueKey.size()));
        if (suffix.ends_with(unit)) suffix.remove_suffix(unit.size());
    }
    if (spaceBeforeSuffix_ && suffix.starts_with(' ')) suffix.remove_prefix(1);
    if (suffix.empty() || suffix.front() == ' ') return 0;
    if (suffix.size() > 1 && IsLetter(suffix[1])) return 0;
    const size_t prefix = kPrefixes.find(suffix.front());
    return prefix == std::string_view::npos ? 0 : static_cast<int>(prefix) - kNoPrefix;
}

IParamValueToText* CParamValueToText::Clone() const {
    return new CParamValueToText(*this);
}

void CParamValueToText::SetFormat(const char* format) {
    Change(format_, CNumberFormat(Core::OrEmpty(format)));
}

void CParamValueToText::SetTemplate(const char* textTemplate) {
    Change(template_, Core::OrEmpty(textTemplate));
}

void CParamValueToText::SetSIPrefix(bool siPrefix) {
    Change(siPrefix_, siPrefix);
}

void CParamValueToText::SetSignificantDigits(int digits) {
    Change(significantDigits_, digits);
}

void CParamValueToText::SetDropTrailingZeros(bool drop) {
    Change(dropTrailingZeros_, drop);
}

void CParamValueToText::SetSpaceBeforeSuffix(bool space) {
    Change(spaceBeforeSuffix_, space);
}

template <typename T, typename V>
void CParamValueToText::Change(T& setting, const V& value) {
    if (setting == value) return;
    setting = value;
    NotifyChanged();
}

} // namespace Vantor::DataModel::Objects
