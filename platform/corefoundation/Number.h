#pragma once

#include "platform/objc/Object.h"

#include <CoreFoundation/CFNumber.h>

// The only numbers that anybody keeps in objects are ints.
struct CFNumber : platform::Object {
    static constexpr const char* ClassName = "NSNumber";
    using Super = platform::Object;
    static platform::MethodList Methods();

    explicit CFNumber(int value) : value_(value) {}

    static CFNumber* numberWithInt(int value);

    int intValue() const { return value_; }
    bool isEqual(id other) const;

private:
    const int value_;
};
