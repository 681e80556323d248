#pragma once

#include "platform/objc/Object.h"
#include <CoreGraphics/CGColor.h>
#include <array>

struct CGColorSpace : platform::Object {
    static constexpr const char* ClassName = "CGColorSpace";
    using Super = platform::Object;

    explicit CGColorSpace(size_t components) : components(components) {}

    const size_t components; // 1 for grey, 3 for red, green and blue
};

struct CGColor : platform::Object {
    static constexpr const char* ClassName = "CGColor";
    using Super = platform::Object;

    std::array<CGFloat, 4> components{}; // those of the space, then alpha
    size_t count = 0;
};

namespace platform::quartz {

struct RGBA {
    double red = 0, green = 0, blue = 0, alpha = 1;
};

RGBA ToRGBA(const CGColor& color);

} // namespace platform::quartz
