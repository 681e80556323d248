#pragma once

#include <variant>

#include <CoreFoundation/CFNumber.h>

#include "platform/objc/Object.h"

struct CFBoolean : platform::Object {
    static constexpr const char* ClassName = "CFBoolean";
    using Super = platform::Object;

    explicit CFBoolean(bool value) : value(value) {}

    const bool value;
};

struct CFNumber : platform::Object {
    static constexpr const char* ClassName = "NSNumber";
    using Super = platform::Object;
    static platform::MethodList Methods();

    explicit CFNumber(int value) : value_(value) {}
    explicit CFNumber(double value) : value_(value) {}

    static CFNumber* numberWithInt(int value);

    // The part behind the point is cut off, and what is too large becomes the largest int.
    int intValue() const;
    double doubleValue() const;

    bool isEqual(id other) const;
    uintptr_t hash() const { return std::hash<double>()(doubleValue()); }

private:
    std::variant<int, double> value_;
};
