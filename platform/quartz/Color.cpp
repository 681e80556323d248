#include "platform/quartz/Color.h"

#include <algorithm>

const CFStringRef kCGColorSpaceGenericRGB = CFSTR("kCGColorSpaceGenericRGB");

CGColorSpaceRef CGColorSpaceCreateDeviceGray() {
    return platform::Create<CGColorSpace>(1u);
}

CGColorSpaceRef CGColorSpaceCreateDeviceRGB() {
    return platform::Create<CGColorSpace>(3u);
}

CGColorSpaceRef CGColorSpaceCreateWithName(CFStringRef name) {
    return CFEqual(name, kCGColorSpaceGenericRGB) ? CGColorSpaceCreateDeviceRGB() : nullptr;
}

void CGColorSpaceRelease(CGColorSpaceRef space) {
    CFRelease(space);
}

size_t CGColorSpaceGetNumberOfComponents(CGColorSpaceRef space) {
    return space ? space->components : 0;
}

CGColorRef CGColorCreate(CGColorSpaceRef space, const CGFloat* components) {
    if (!space || !components) return nullptr;
    CGColor* color = platform::Create<CGColor>();
    color->count = space->components + 1;
    std::copy_n(components, color->count, color->components.begin());
    return color;
}

void CGColorRelease(CGColorRef color) {
    CFRelease(color);
}

namespace platform::quartz {

RGBA ToRGBA(const CGColor& color) {
    const auto& c = color.components;
    return color.count == 2 ? RGBA{c[0], c[0], c[0], c[1]} : RGBA{c[0], c[1], c[2], c[3]};
}

} // namespace platform::quartz
