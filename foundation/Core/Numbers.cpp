#include "foundation/Core/Numbers.h"

#include <cstdio>
#include <cstdlib>
#include <locale>

namespace Vantor::Core {
namespace {

/// Puts the calling thread, and only it, into the classic locale for a scope.
class CClassicLocale {
public:
    CClassicLocale() : previous_(uselocale(GetClassic())) {}
    ~CClassicLocale() { uselocale(previous_); }
    CClassicLocale(const CClassicLocale&) = delete;
    CClassicLocale& operator=(const CClassicLocale&) = delete;

private:
    static locale_t GetClassic() {
        static const locale_t classic = newlocale(LC_ALL_MASK, "C", nullptr);
        return classic;
    }

    locale_t previous_;
};

} // namespace

int StringToDouble(const char* text, double& value) {
    if (!text) return 0;
    const CClassicLocale classic;
    char* end;
    value = std::strtod(text, &end);
    return static_cast<int>(end - text);
}

int StringToInt(const char* text, int& value, int base) {
    if (!text) return 0;
    const CClassicLocale classic;
    char* end;
    value = static_cast<int>(std::strtol(text, &end, base));
    return static_cast<int>(end - text);
}

int FormatText(char* buffer, std::size_t size, const char* format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    const int length = FormatTextV(buffer, size, format, arguments);
    va_end(arguments);
    return length;
}

int FormatTextV(char* buffer, std::size_t size, const char* format, std::va_list arguments) {
    const CClassicLocale classic;
    return std::vsnprintf(buffer, size, format, arguments);
}

} // namespace Vantor::Core
