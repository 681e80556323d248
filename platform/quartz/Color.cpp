/*
 * Creates color spaces and colors. A space is no more than its number of components, and a color
 * becomes RGBA on creation, so its readers need not know the space.
 */
#include "platform/quartz/Color.h"

using platform::quartz::RGBA;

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
    const CGFloat* c = components;
    // Alpha comes last: grey {0.5, 1} becomes {0.5, 0.5, 0.5, 1}. The array must hold two values
    // for a grey space, four otherwise.
    return platform::Create<CGColor>(space->components == 1 ? RGBA{c[0], c[0], c[0], c[1]}
                                                            : RGBA{c[0], c[1], c[2], c[3]});
}

void CGColorRelease(CGColorRef color) {
    CFRelease(color);
}
