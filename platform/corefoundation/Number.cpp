#include "platform/corefoundation/Number.h"

#include <algorithm>
#include <climits>
#include <cmath>

namespace {

const platform::Registered<CFNumber> registered;

// Destroyed after the globals that use them.
struct Booleans {
    const platform::Ref<CFBoolean> no =
        platform::Ref<CFBoolean>::Adopt(platform::Create<CFBoolean>(false));
    const platform::Ref<CFBoolean> yes =
        platform::Ref<CFBoolean>::Adopt(platform::Create<CFBoolean>(true));
};
__attribute__((init_priority(102))) const Booleans booleans;

} // namespace

platform::MethodList CFNumber::Methods() {
    using platform::Method;
    return {
        Method<&CFNumber::intValue>("intValue"),
        Method<&CFNumber::doubleValue>("doubleValue"),
        Method<&CFNumber::isEqual>("isEqual:"),
        Method<&CFNumber::hash>("hash"),
        platform::ClassMethod<&CFNumber::numberWithInt>("numberWithInt:"),
    };
}

CFNumber* CFNumber::numberWithInt(int value) {
    auto* number = platform::Create<CFNumber>(value);
    platform::Autorelease(number);
    return number;
}

int CFNumber::intValue() const {
    if (const int* whole = std::get_if<int>(&value_)) return *whole;
    const double value = std::get<double>(value_);
    return std::isnan(value) ? 0 : static_cast<int>(std::clamp<double>(value, INT_MIN, INT_MAX));
}

double CFNumber::doubleValue() const {
    return std::visit([](auto value) { return static_cast<double>(value); }, value_);
}

bool CFNumber::isEqual(id other) const {
    const auto* number = platform::Cast<CFNumber>(other);
    return number && number->doubleValue() == doubleValue();
}

CFBooleanRef CFBooleanForValue(bool value) {
    return value ? booleans.yes : booleans.no;
}

Boolean CFBooleanGetValue(CFBooleanRef boolean) {
    return boolean->value;
}

CFNumberRef CFNumberCreate(CFAllocatorRef, CFNumberType type, const void* value) {
    if (type == kCFNumberIntType) {
        return platform::Create<CFNumber>(*static_cast<const int*>(value));
    }
    return platform::Create<CFNumber>(*static_cast<const double*>(value));
}

Boolean CFNumberGetValue(CFNumberRef number, CFNumberType type, void* value) {
    if (type == kCFNumberIntType) {
        *static_cast<int*>(value) = number->intValue();
        return number->intValue() == number->doubleValue();
    }
    *static_cast<double*>(value) = number->doubleValue();
    return true;
}
