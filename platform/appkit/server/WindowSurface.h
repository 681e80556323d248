#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/objc/Object.h"

#include <CoreGraphics/CGContext.h>

#include <functional>
#include <memory>
#include <span>
#include <vector>

namespace platform::appkit {

// The memory a window is painted into, and what of it has to be painted again. All coordinates are
// those of the window.
class WindowSurface {
public:
    void Resize(const CGSize& size);

    void Invalidate(const CGRect& area);
    bool IsDirty() const { return !dirty_.empty(); }

    // Never null, though it may be of a size that shows nothing.
    CGContextRef Context();

    // Lets the dirty areas be painted, cut to whole pixels, and shows them.
    void Display(const std::function<void(std::span<const CGRect>)>& paint, ServerWindow* server);

    // Premultiplied 0xAARRGGBB; 0 outside and before anything was painted.
    uint32_t PixelAt(const CGPoint& point) const;
    PixelRect ToPixels(const CGRect& area) const;

private:
    PixelSize size_{1, 1};
    std::shared_ptr<std::vector<uint32_t>> pixels_; // a resize while painting must not free them
    Ref<CGContext> context_;
    std::vector<CGRect> dirty_;
};

} // namespace platform::appkit
