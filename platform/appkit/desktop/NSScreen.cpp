#include "platform/appkit/desktop/NSScreen.h"

#include <algorithm>
#include <cmath>

namespace {

const platform::Registered<NSScreen> registered;

int ScreenHeight() {
    return platform::appkit::WindowServer::Get().ScreenSize().height;
}

// Windows far outside are not worth an overflow.
int ToPixel(CGFloat value) {
    constexpr CGFloat kFarthest = 32767;
    return std::isnan(value)
               ? 0
               : static_cast<int>(std::clamp(std::round(value), -kFarthest, kFarthest));
}

CGFloat PlaceInRange(CGFloat wanted, CGFloat other, CGFloat least, CGFloat most) {
    for (const CGFloat start : {wanted, other}) {
        if (start >= least && start <= most) return start;
    }
    return std::max(std::min(wanted, most), least);
}

} // namespace

platform::MethodList NSScreen::Methods() {
    return {
        platform::Method<&NSScreen::frame>("frame"),
        platform::Method<&NSScreen::visibleFrame>("visibleFrame"),
        platform::ClassMethod<&NSScreen::screens>("screens"),
    };
}

NSArray* NSScreen::screens() {
    static const auto main = platform::Ref<NSScreen>::Adopt(platform::Create<NSScreen>());
    return platform::MakeArray(std::vector{main.Get()});
}

NSRect NSScreen::frame() const {
    const auto size = platform::appkit::WindowServer::Get().ScreenSize();
    return NSMakeRect(0, 0, size.width, size.height);
}

NSRect NSScreen::visibleFrame() const {
    auto& server = platform::appkit::WindowServer::Get();
    return platform::appkit::FromScreenPixels(server.DialogArea(0));
}

namespace platform::appkit {

NSPoint FromScreenPixel(const PixelPoint& pixel) {
    return NSMakePoint(pixel.x, ScreenHeight() - 1 - pixel.y);
}

NSRect FromScreenPixels(const PixelRect& rect) {
    return NSMakeRect(rect.origin.x, ScreenHeight() - rect.origin.y - rect.size.height,
                      rect.size.width, rect.size.height);
}

PixelRect ToScreenPixels(const NSRect& rect) {
    const PixelSize size{ToPixel(rect.size.width), ToPixel(rect.size.height)};
    return {{ToPixel(rect.origin.x), ScreenHeight() - ToPixel(rect.origin.y) - size.height}, size};
}

NSRect PlaceOnMonitor(const NSRect& anchor, const NSRect& wanted, std::optional<NSPoint> other) {
    const auto [corner, sides] = ToScreenPixels(anchor);
    const NSRect monitor = FromScreenPixels(WindowServer::Get().MonitorAt(
        {corner.x + sides.width / 2, corner.y + (sides.height - 1) / 2}));
    const NSSize size{wanted.size.width, std::min(wanted.size.height, monitor.size.height)};
    const NSPoint second = other.value_or(wanted.origin);
    return {{PlaceInRange(wanted.origin.x, second.x, monitor.origin.x,
                          CGRectGetMaxX(monitor) - size.width),
             PlaceInRange(wanted.origin.y, second.y, monitor.origin.y,
                          CGRectGetMaxY(monitor) - size.height)},
            size};
}

} // namespace platform::appkit
