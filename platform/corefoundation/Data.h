#pragma once

#include "platform/objc/Object.h"

#include <Foundation/NSGeometry.h>

// Unchangeable bytes of its own.
struct NSData : platform::Object {
    static constexpr const char* ClassName = "NSData";
    using Super = platform::Object;
    static platform::MethodList Methods();

    NSData() = default;
    explicit NSData(std::vector<unsigned char> bytes) : bytes_(std::move(bytes)) {}

    NSData* initWithBytes(const void* bytes, NSUInteger length);
    const void* bytes() const { return bytes_.data(); }
    NSUInteger length() const { return bytes_.size(); }

private:
    std::vector<unsigned char> bytes_;
};
