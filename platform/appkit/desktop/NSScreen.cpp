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

} // namespace platform::appkit
