#include "platform/appkit/server/WindowSurface.h"

#include "platform/quartz/WindowContext.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>

namespace platform::appkit {
namespace {

// Many small areas cost more than one around them.
constexpr size_t kMostAreas = 16;

bool Contains(const CGRect& outer, const CGRect& inner) {
    return CGRectIntersection(outer, inner) == inner;
}

// Views paint area by area, and what is transparent must not be painted twice. In whole pixels.
std::vector<CGRect> WithoutOverlaps(const std::vector<CGRect>& areas) {
    cairo_region_t* const region = cairo_region_create();
    for (const auto& [origin, size] : areas) {
        const cairo_rectangle_int_t area{int(origin.x), int(origin.y), int(size.width),
                                         int(size.height)};
        cairo_region_union_rectangle(region, &area);
    }
    std::vector<CGRect> parts;
    for (int i = 0; i < cairo_region_num_rectangles(region); ++i) {
        cairo_rectangle_int_t part;
        cairo_region_get_rectangle(region, i, &part);
        parts.push_back(CGRectMake(part.x, part.y, part.width, part.height));
    }
    cairo_region_destroy(region);
    return parts;
}

int SideInPixels(CGFloat side) {
    constexpr CGFloat kLongest = 8192;
    return side >= 1 ? static_cast<int>(std::min(std::round(side), kLongest)) : 1;
}

} // namespace

void WindowSurface::Resize(const CGSize& size) {
    const PixelSize pixels{SideInPixels(size.width), SideInPixels(size.height)};
    if (pixels == size_) return;
    size_ = pixels;
    context_ = nullptr;
    dirty_.clear(); // what was noted for the old size may lie outside
    Invalidate(CGRectMake(0, 0, size_.width, size_.height));
}

void WindowSurface::Invalidate(const CGRect& area) {
    const CGFloat left = std::floor(CGRectGetMinX(area));
    const CGFloat bottom = std::floor(CGRectGetMinY(area));
    const CGRect whole =
        CGRectIntersection(CGRectMake(left, bottom, std::ceil(CGRectGetMaxX(area)) - left,
                                      std::ceil(CGRectGetMaxY(area)) - bottom),
                           CGRectMake(0, 0, size_.width, size_.height));
    if (CGRectIsEmpty(whole) || std::any_of(dirty_.begin(), dirty_.end(), [&](const CGRect& other) {
            return Contains(other, whole);
        })) {
        return;
    }
    std::erase_if(dirty_, [&](const CGRect& other) { return Contains(whole, other); });
    dirty_.push_back(whole);
    if (dirty_.size() <= kMostAreas) return;
    CGRect all;
    for (const CGRect& other : dirty_)
        all = CGRectUnion(all, other);
    dirty_ = {all};
}

CGContextRef WindowSurface::Context() {
    if (!context_) {
        pixels_ = std::make_shared<std::vector<uint32_t>>(size_t(size_.width) * size_.height);
        context_ = Ref<CGContext>::Adopt(quartz::CreateWindowContext(
            pixels_->data(), size_.width, size_.height, size_t(size_.width) * 4));
    }
    return context_;
}

void WindowSurface::Display(const std::function<void(std::span<const CGRect>)>& paint,
                            ServerWindow* server) {
    const Ref<CGContext> context = Context();
    const auto pixels = pixels_;
    const PixelSize size = size_;
    const std::vector<CGRect> areas = WithoutOverlaps(std::exchange(dirty_, {}));

    CGContextSaveGState(context);
    CGContextClipToRects(context, areas.data(), areas.size());
    paint(areas);
    CGContextRestoreGState(context);
    CGContextFlush(context);

    if (!server || size != size_) return;
    for (const CGRect& area : areas)
        server->Present(pixels->data(), size, ToPixels(area));
}

uint32_t WindowSurface::PixelAt(const CGPoint& point) const {
    if (!pixels_ || !CGRectContainsPoint(CGRectMake(0, 0, size_.width, size_.height), point)) {
        return 0;
    }
    const size_t row = static_cast<size_t>(size_.height - 1 - static_cast<int>(point.y));
    return (*pixels_)[row * size_.width + static_cast<size_t>(point.x)];
}

PixelRect WindowSurface::ToPixels(const CGRect& area) const {
    return {{static_cast<int>(area.origin.x),
             size_.height - static_cast<int>(area.origin.y + area.size.height)},
            {static_cast<int>(area.size.width), static_cast<int>(area.size.height)}};
}

} // namespace platform::appkit
