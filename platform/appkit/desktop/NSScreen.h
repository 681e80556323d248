#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/corefoundation/Array.h"

// The screen. Its points name pixels: (0, 0) is the one at the bottom left.
struct NSScreen : platform::Object {
    static constexpr const char* ClassName = "NSScreen";
    using Super = platform::Object;
    static platform::MethodList Methods();

    // The first is the main screen.
    static NSArray* screens();

    NSRect frame() const;
    // Of several monitors the one that the user works on.
    NSRect visibleFrame() const;
};

namespace platform::appkit {

NSPoint FromScreenPixel(const PixelPoint& pixel);
NSRect FromScreenPixels(const PixelRect& rect);
PixelRect ToScreenPixels(const NSRect& rect);

} // namespace platform::appkit
