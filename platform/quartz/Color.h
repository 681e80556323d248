/*
 * Holds the values behind the color functions: a plain RGBA, opaque black by default, and two
 * objects whose contents are const, so that several holders can share one without changing it for
 * each other.
 */
#pragma once

#include "platform/objc/Object.h"

#include <CoreGraphics/CGColor.h>

namespace platform::quartz {

struct RGBA {
    double red = 0, green = 0, blue = 0, alpha = 1;
};

} // namespace platform::quartz

struct CGColorSpace : platform::Object {
    static constexpr const char* ClassName = "CGColorSpace";
    using Super = platform::Object;

    explicit CGColorSpace(size_t components) : components(components) {}

    const size_t components; // 1 for grey, 3 for red, green and blue
};

struct CGColor : platform::Object {
    static constexpr const char* ClassName = "CGColor";
    using Super = platform::Object;

    explicit CGColor(const platform::quartz::RGBA& value) : value(value) {}

    const platform::quartz::RGBA value; // of a grey, too
};
