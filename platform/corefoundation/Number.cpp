/*
 * Implements int-only number objects for both messages and C functions; the latter ignore the type
 * argument and read or write one int through the pointer, whatever type is named.
 */
#include "platform/corefoundation/Number.h"

struct CFBoolean : platform::Object {
    static constexpr const char* ClassName = "CFBoolean";
    using Super = platform::Object;
};

namespace {

const platform::Registered<CFNumber> registered;

// Destroyed after the globals that use it.
using BooleanRef = platform::Ref<CFBoolean>;
// Priority 102 builds it before globals that have no priority, so their constructors may already
// ask for it.
__attribute__((init_priority(102))) const BooleanRef yes =
    BooleanRef::Adopt(platform::Create<CFBoolean>());

} // namespace

platform::MethodList CFNumber::Methods() {
    using platform::Method;
    return {
        Method<&CFNumber::intValue>("intValue"),
        Method<&CFNumber::isEqual>("isEqual:"),
        platform::ClassMethod<&CFNumber::numberWithInt>("numberWithInt:"),
    };
}

// The pool owns this number, while the caller of CFNumberCreate owns the result and must release
// it.
CFNumber* CFNumber::numberWithInt(int value) {
    auto* number = platform::Create<CFNumber>(value);
    platform::Autorelease(number);
    return number;
}

bool CFNumber::isEqual(id other) const {
    // A failed cast gives null and so counts as unequal.
    const auto* number = platform::Cast<CFNumber>(other);
    return number && number->value_ == value_;
}

CFBooleanRef CFBooleanGetTrue() {
    return yes;
}

CFNumberRef CFNumberCreate(CFAllocatorRef, CFNumberType, const void* value) {
    return platform::Create<CFNumber>(*static_cast<const int*>(value));
}

Boolean CFNumberGetValue(CFNumberRef number, CFNumberType, void* value) {
    *static_cast<int*>(value) = number->intValue();
    return true;
}
