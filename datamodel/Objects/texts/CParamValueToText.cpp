/*
 * Writes a value by expanding the template: AppendKey, which derived classes extend, replaces each
 * key, and FormatNumber rounds, scales, prints and adds the SI prefix in that order. Reading
 * undoes this from the outside in: CutOutKey takes off the template's text, then ReadNumber parses
 * the number and applies the prefix. The setters go through Change, which notifies listeners only
 * when a setting really differs.
 */
#include "datamodel/Objects/texts/CParamValueToText.h"

#include "datamodel/Objects/texts/ValueText.h"
#include "foundation/Core/CCharString.h"
#include "foundation/Core/Numbers.h"

#include <algorithm>
#include <cmath>

namespace Vantor::DataModel::Objects {

namespace {

// The SI prefixes from 10^-9 to 10^12 in steps of a thousand.
constexpr std::string_view kPrefixes[] = {"n", "µ", "m", "", "k", "M", "G", "T"};
// Micro as the single byte of ISO 8859-1, and as the Greek letter that looks the same.
constexpr std::string_view kOtherMicros[] = {"\xB5", "\xCE\xBC"};
// Powers of a thousand are indices into kPrefixes less kNoPrefix: "µ" at 1 gives -2 and "" at 3
// gives 0. A change of the table has to keep both constants in step.
constexpr int kMicro = -2;
constexpr int kNoPrefix = 3;
// A skin's template may ask for a long name a hundred thousand times.
constexpr size_t kMaxTextLength = 1 << 20;

// The power of a thousand that a value is shown in.
int GetThousands(double value) {
    // Zero, negative numbers and NaN get no prefix. The division below truncates towards zero:
    // 1500 has the logarithm 3.17 and gives 1, while 0.05 has -1.3 and gives 0, so it shows
    // without a prefix.
    if (!(value > 0)) return 0;
    const int thousands = Core::TruncateToInt(std::log10(value)) / 3;
    return thousands < -kNoPrefix || thousands > 4 ? 0 : thousands;
}

void DropTrailingZeros(std::string& number) {
    // "1.50" becomes "1.5" and "2.00" becomes "2", but "100" has no point and keeps its zeros. The
    // comma serves locales that print one.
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
    // For a text of blanks only, find_last_not_of gives npos, and npos + 1 wraps to 0, so nothing
    // more is removed.
    text.remove_suffix(text.size() - (text.find_last_not_of(' ') + 1));
    return text;
}

void CutFront(std::string_view& text, std::string_view front) {
    if (text.starts_with(front)) text.remove_prefix(front.size());
}

// A unit may begin like a prefix, but then a letter follows.
bool BeginsWithPrefix(std::string_view suffix, std::string_view prefix) {
    // The empty entry of kPrefixes must not match, as every text starts with it. "ms" and "kHz"
    // are no prefixes here because a letter follows, so the unit has to be cut off before.
    if (prefix.empty() || !suffix.starts_with(prefix)) return false;
    return suffix.size() == prefix.size() || !IsLetter(suffix[prefix.size()]);
}

// The power of a thousand that the text behind a number stands for.
int ReadThousands(std::string_view suffix) {
    const auto isThere = [=](std::string_view prefix) { return BeginsWithPrefix(suffix, prefix); };
    if (std::ranges::any_of(kOtherMicros, isThere)) return kMicro;
    const auto* const found = std::ranges::find_if(kPrefixes, isThere);
    return found == std::end(kPrefixes) ? 0 : static_cast<int>(found - kPrefixes) - kNoPrefix;
}

} // namespace

CParamValueToText::CParamValueToText(const char* format, bool siPrefix, const char* textTemplate)
    : template_(Core::OrEmpty(textTemplate)), format_(Core::OrEmpty(format)), siPrefix_(siPrefix) {}

// A setting added to the class has to be added here too, or clones lose it.
CParamValueToText::CParamValueToText(const CParamValueToText& other)
    : template_(other.template_), format_(other.format_), siPrefix_(other.siPrefix_),
      significantDigits_(other.significantDigits_), dropTrailingZeros_(other.dropTrailingZeros_),
      spaceBeforeSuffix_(other.spaceBeforeSuffix_) {}

void CParamValueToText::ToText(char*& text, double value) const {
    const std::string expanded = Expand(template_, value);
    text = expanded.empty() ? nullptr : Core::CCharString(expanded.c_str()).Detach();
}

std::string CParamValueToText::Expand(std::string_view source, double value) const {
    std::string text;
    size_t position = 0;
    for (size_t open; (open = source.find('{', position)) != std::string_view::npos;) {
        // Checked once for each brace, so the text may pass the limit by one piece; the rest of
        // the template is then dropped.
        if (text.size() > kMaxTextLength) return text;
        text += source.substr(position, open - position);
        const bool isDoubled = source.substr(open).starts_with("{{");
        const size_t close = source.find('}', open);
        // An opening brace that is never closed stays as a literal one, just as "{{" gives one.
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
    // Rounding comes before the choice of the prefix: 999.9 at three digits becomes 1000 and so
    // shows as "1.00k".
    if (significantDigits_ > 0) value = RoundToSignificantDigits(significantDigits_, value);
    const int thousands = siPrefix_ ? GetThousands(value) : 0;
    // In single precision, so that 2500 shows as "3k": an exact 2.5 would be rounded down to 2.
    if (thousands != 0) value *= std::pow(10.0f, static_cast<float>(-3 * thousands));

    std::string number = format_.Print(value);
    if (dropTrailingZeros_) DropTrailingZeros(number);
    if (spaceBeforeSuffix_) number += ' ';
    number += kPrefixes[thousands + kNoPrefix];
    return number;
}

bool CParamValueToText::FromText(const char* text, double* value) const {
    return ReadNumber(CutOutKey(Core::OrEmpty(text), kValueKey), value);
}

bool CParamValueToText::ReadNumber(std::string_view text, double* value) const {
    CutFront(text, Trim(format_.GetTextBefore()));
    const int length = ParseNumber(std::string(text).c_str(), value);
    if (length == 0) return false;
    if (!siPrefix_) return true;

    // Takes the parts off in the order in which FormatNumber appends them: literal text, blank,
    // prefix. "1.50k" leaves "k" and gives 1500.
    text.remove_prefix(length);
    CutFront(text, format_.GetTextAfter());
    if (spaceBeforeSuffix_) CutFront(text, " ");
    *value *= std::pow(10.0, 3 * ReadThousands(text));
    return true;
}

std::string_view CParamValueToText::CutOutKey(std::string_view text, std::string_view key) const {
    const size_t start = FindKey(key);
    if (start == std::string::npos) return text;
    const std::string_view source = template_;
    // What follows counts as far as it is the same for every value.
    std::string_view after = source.substr(start + key.size());
    // Cut at the next value key, as the text there depends on the value and cannot be compared.
    // With neither key, both finds give npos and all of it stays.
    after = after.substr(0, std::min(after.find(kValueKey), after.find(kTextValueKey)));

    text = Trim(text);
    CutFront(text, Trim(Expand(source.substr(0, start), 0)));
    const std::string expanded = Expand(after, 0);
    const std::string_view behind = Trim(expanded);
    const bool isLast = start + key.size() + after.size() == source.size();
    // A typed text may leave the unit out: with "{value}Hz", "440" is returned whole and "1.50kHz"
    // gives "1.50k". The result is a view into the caller's text, which must outlive it.
    if (isLast && !text.ends_with(behind)) return Trim(text);
    return Trim(text.substr(0, text.rfind(behind)));
}

IParamValueToText* CParamValueToText::Clone() const {
    return new CParamValueToText(*this);
}

void CParamValueToText::SetFormat(const char* format) {
    // Parsed before the comparison, so "%lf" after "%f" is no change and tells nobody.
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
