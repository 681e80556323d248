/*
 * Splits a format once into the literal text before the number, one conversion and the literal
 * text behind it, and prints from these parts. The conversion is rebuilt from accepted characters
 * rather than copied, so the printing call gets one conversion that fits its one double. When
 * parsing fails, the constructor replaces the partly filled parts.
 */
#include "datamodel/Objects/texts/CNumberFormat.h"

#include "foundation/Core/Numbers.h"

#include <algorithm>

namespace Vantor::DataModel::Objects {

namespace {

// The longest fixed output is then a sign, 309 digits, a point and 64 decimals, 375 characters in
// all.
constexpr int kMaxFieldSize = 64; // for width and precision each
// Holds the longest double with any allowed width and precision.
constexpr size_t kPrintedSize = 512;

std::string_view TakeAnyOf(std::string_view& text, std::string_view characters) {
    const size_t count = std::min(text.find_first_not_of(characters), text.size());
    const std::string_view taken = text.substr(0, count);
    text.remove_prefix(count);
    return taken;
}

std::string TakeFieldSize(std::string_view& text) {
    const std::string_view digits = TakeAnyOf(text, "0123456789");
    if (digits.empty()) return {};
    int size = 0;
    // Limited after each digit, so a long run cannot overflow: "999" goes 9, 64, 64.
    for (char digit : digits)
        size = std::min(size * 10 + (digit - '0'), kMaxFieldSize);
    return std::to_string(size);
}

// Takes a conversion from behind its '%'. Empty when it is not one for a floating-point number.
std::string TakeConversion(std::string_view& text) {
    std::string conversion = "%";
    conversion += TakeAnyOf(text, "-+ #0");
    conversion += TakeFieldSize(text);
    if (text.starts_with('.')) {
        text.remove_prefix(1);
        conversion += '.' + TakeFieldSize(text);
    }
    if (text.starts_with('l')) // without a meaning for floating-point numbers, but often written
        text.remove_prefix(1);
    // A '*' or an integer conversion such as 'd' is refused here, as printf would look for an int
    // where Print passes a double.
    if (text.empty() || std::string_view("aAeEfFgG").find(text.front()) == std::string_view::npos)
        return {};
    conversion += text.front();
    text.remove_prefix(1);
    return conversion;
}

} // namespace

CNumberFormat::CNumberFormat(std::string_view format) {
    if (Parse(format)) return;
    before_.clear();
    conversion_ = "%.2f";
    after_.clear();
}

bool CNumberFormat::Parse(std::string_view format) {
    while (!format.empty()) {
        // Literal text goes behind the number as soon as there is a conversion: "Gain %.1f%%"
        // gives "Gain ", "%.1f" and "%".
        std::string& literal = conversion_.empty() ? before_ : after_;
        const size_t percent = std::min(format.find('%'), format.size());
        literal += format.substr(0, percent);
        format.remove_prefix(percent);
        if (format.starts_with("%%")) {
            literal += '%';
            format.remove_prefix(2);
        } else if (!format.empty()) {
            if (!conversion_.empty()) return false;
            format.remove_prefix(1);
            conversion_ = TakeConversion(format);
            if (conversion_.empty()) return false;
        }
    }
    return true;
}

std::string CNumberFormat::Print(double value) const {
    if (conversion_.empty()) return before_;
    char printed[kPrintedSize];
    Core::FormatText(printed, sizeof printed, conversion_.c_str(), value);
    return before_ + printed + after_;
}

} // namespace Vantor::DataModel::Objects
