/*
 * Makes colours for AppKit programs and answers questions about them. The class methods go through
 * colorWithCalibratedRGB, which brings the numbers into range and hands back an autoreleased
 * object, so a caller that wants to keep it has to retain it. The text colours take their numbers
 * from the shared look.
 */
#include "platform/appkit/views/NSColor.h"

#include <algorithm>

namespace look = platform::appkit::look;

static const platform::Registered<NSColor> registered;

platform::MethodList NSColor::Methods() {
    using platform::ClassMethod;
    using platform::Method;
    return {
        ClassMethod<&NSColor::colorWithCalibratedRGB>("colorWithCalibratedRed:green:blue:alpha:"),
        ClassMethod<&NSColor::textColor>("textColor"),
        ClassMethod<&NSColor::textBackgroundColor>("textBackgroundColor"),
        Method<&NSColor::colorUsingColorSpaceName>("colorUsingColorSpaceName:"),
        Method<&NSColor::redComponent>("redComponent"),
        Method<&NSColor::greenComponent>("greenComponent"),
        Method<&NSColor::blueComponent>("blueComponent"),
        Method<&NSColor::alphaComponent>("alphaComponent"),
    };
}

NSColor* NSColor::colorWithCalibratedRGB(CGFloat red, CGFloat green, CGFloat blue, CGFloat alpha) {
    // A component of 1.2 is stored as 1 and one of -0.5 as 0, without an error.
    const auto limit = [](CGFloat value) { return std::clamp(value, 0.0, 1.0); };
    auto* color =
        platform::Create<NSColor>(look::Color{limit(red), limit(green), limit(blue)}, limit(alpha));
    platform::Autorelease(color);
    return color;
}

NSColor* NSColor::textColor() {
    return colorWithCalibratedRGB(look::kText.red, look::kText.green, look::kText.blue, 1);
}

NSColor* NSColor::textBackgroundColor() {
    const look::Color& color = look::kTextBackground;
    return colorWithCalibratedRGB(color.red, color.green, color.blue, 1);
}

NSColor* NSColor::colorUsingColorSpaceName(NSString* space) {
    // No numbers are converted: for these two names the receiver itself comes back, for another
    // name null.
    const bool known =
        CFEqual(space, NSCalibratedRGBColorSpace) || CFEqual(space, NSDeviceRGBColorSpace);
    return known ? this : nullptr;
}
