/*
 * Builds shapes of whole pixels on cairo's integer regions. Coordinates are rounded and limited on
 * their way in, so the region operations work with small enough whole numbers. Each shape owns one
 * region: combining replaces the region of the result, while an offset moves it in place.
 */
#include "platform/objc/Object.h"

#include <Carbon/HIShape.h>
#include <cairo.h>

#include <algorithm>
#include <cmath>

struct HIShape : platform::Object {
    static constexpr const char* ClassName = "HIShape";
    using Super = platform::Object;

    // Takes over the region, which the destructor frees.
    explicit HIShape(cairo_region_t* region) : region(region) {}
    ~HIShape() { cairo_region_destroy(region); }

    cairo_region_t* region;
};

namespace {

// Sides and sums of two such numbers stay within an int.
int ToPixels(CGFloat value) {
    constexpr double kFarthest = 1 << 29;
    // NaN has to be caught first, since clamp would let it through and lround has no defined
    // result for it. Halves go away from zero: 2.5 becomes 3 and -2.5 becomes -3.
    return std::isnan(value)
               ? 0
               : static_cast<int>(std::lround(std::clamp(value, -kFarthest, kFarthest)));
}

OSStatus Combine(HIShapeRef one, HIShapeRef other, HIMutableShapeRef result,
                 cairo_status_t (*operation)(cairo_region_t*, const cairo_region_t*)) {
    // The work is done on a copy, and the old region goes last, so the result may be the same
    // shape as either operand.
    cairo_region_t* combined = cairo_region_copy(one->region);
    operation(combined, other->region);
    cairo_region_destroy(result->region);
    result->region = combined;
    return noErr;
}

} // namespace

HIMutableShapeRef HIShapeCreateMutableWithRect(const CGRect* rect) {
    const int left = ToPixels(CGRectGetMinX(*rect));
    const int top = ToPixels(CGRectGetMinY(*rect));
    // The edges are rounded, not the width, so neighbours still meet: a rectangle from 0.4 to 1.6
    // covers pixels 0 to 2, and one that starts at 1.6 begins at 2.
    const cairo_rectangle_int_t pixels{left, top, ToPixels(CGRectGetMaxX(*rect)) - left,
                                       ToPixels(CGRectGetMaxY(*rect)) - top};
    return platform::Create<HIShape>(cairo_region_create_rectangle(&pixels));
}

HIMutableShapeRef HIShapeCreateMutableCopy(HIShapeRef original) {
    return platform::Create<HIShape>(cairo_region_copy(original->region));
}

OSStatus HIShapeIntersect(HIShapeRef one, HIShapeRef other, HIMutableShapeRef result) {
    return Combine(one, other, result, cairo_region_intersect);
}

OSStatus HIShapeUnion(HIShapeRef one, HIShapeRef other, HIMutableShapeRef result) {
    return Combine(one, other, result, cairo_region_union);
}

OSStatus HIShapeOffset(HIMutableShapeRef shape, CGFloat dx, CGFloat dy) {
    // Each call rounds its own shift, so fractions do not add up: three moves by 0.4 leave the
    // shape where it was.
    cairo_region_translate(shape->region, ToPixels(dx), ToPixels(dy));
    return noErr;
}

CGRect* HIShapeGetBounds(HIShapeRef shape, CGRect* bounds) {
    cairo_rectangle_int_t pixels;
    // The extents are the smallest rectangle around all parts of the region, including the gaps
    // between them.
    cairo_region_get_extents(shape->region, &pixels);
    *bounds = CGRectMake(pixels.x, pixels.y, pixels.width, pixels.height);
    return bounds;
}

Boolean HIShapeIsEmpty(HIShapeRef shape) {
    return cairo_region_is_empty(shape->region) != 0;
}
