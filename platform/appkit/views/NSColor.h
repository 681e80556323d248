/*
 * Declares an immutable colour: three components and an alpha, set once by the constructor and
 * read through plain accessors. The Objective-C methods and C++ callers read the same fields.
 */
#pragma once

#include "platform/appkit/views/Look.h"
#include "platform/corefoundation/String.h"

#include <AppKit/NSColor.h>

// A colour; all of them are kept as red, green and blue, so that each converts to each space.
struct NSColor : platform::Object {
    static constexpr const char* ClassName = "NSColor";
    using Super = platform::Object;
    static platform::MethodList Methods();

    // Takes the numbers as they are; bringing them into 0 to 1 is done by colorWithCalibratedRGB.
    NSColor(const platform::appkit::look::Color& color, CGFloat alpha)
        : color_(color), alpha_(alpha) {}

    static NSColor* colorWithCalibratedRGB(CGFloat red, CGFloat green, CGFloat blue, CGFloat alpha);
    static NSColor* textColor();
    static NSColor* textBackgroundColor();

    NSColor* colorUsingColorSpaceName(NSString* space);
    CGFloat redComponent() const { return color_.red; }
    CGFloat greenComponent() const { return color_.green; }
    CGFloat blueComponent() const { return color_.blue; }
    CGFloat alphaComponent() const { return alpha_; }
    // The reference lives as long as the colour object.
    const platform::appkit::look::Color& Components() const { return color_; }

private:
    const platform::appkit::look::Color color_;
    const CGFloat alpha_;
};
