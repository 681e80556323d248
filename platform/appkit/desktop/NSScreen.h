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

// A place for a window on the monitor under the middle of the anchor. Each coordinate is that of
// the wanted frame if it fits there, or else that of the other origin; when neither does, the
// wanted frame is pushed in. Of one that is too large the top left corner is in sight, and the
// height is cut to the monitor's.
NSRect PlaceOnMonitor(const NSRect& anchor, const NSRect& wanted,
                      std::optional<NSPoint> other = std::nullopt);

} // namespace platform::appkit
