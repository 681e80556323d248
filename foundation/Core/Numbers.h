#pragma once

#include <cstdarg>
#include <cstddef>
#include <limits>

namespace Vantor::Core {

// Hosts set the process's locale as they like, and "1.5" must not become 1 in some of them. All
// numbers of stored data, skins and settings are read and written through these functions, which
// always follow the classic "C" locale and leave the process's own untouched.

/// As strtod. Returns how many characters were read: 0 when the text is null or holds no number.
int StringToDouble(const char* text, double& value);

/// As strtol, cut to an int. Returns how many characters were read.
int StringToInt(const char* text, int& value, int base = 10);

/// As snprintf and vsnprintf.
[[gnu::format(printf, 3, 4)]] int FormatText(char* buffer, std::size_t size, const char* format,
                                             ...);
[[gnu::format(printf, 3, 0)]] int FormatTextV(char* buffer, std::size_t size, const char* format,
                                              std::va_list arguments);

/// Cuts off what lies behind the point. What an int cannot hold becomes the nearest one it can, and
/// what is not a number 0.
constexpr int TruncateToInt(double value) {
    constexpr int kMin = std::numeric_limits<int>::min();
    constexpr int kMax = std::numeric_limits<int>::max();
    if (value != value) return 0;
    if (value <= kMin) return kMin;
    if (value >= kMax) return kMax;
    return static_cast<int>(value);
}

} // namespace Vantor::Core
