/*
 * Checks points and rectangles with whole-number coordinates, given as left, top, width and
 * height. The far edges lie outside, a rule on which the expected sizes of intersections and
 * remainders rest.
 */
#include "foundation/Core/C2DGeometry.h"

#include <gtest/gtest.h>

namespace Vantor::Core {
namespace {

TEST(C2DRectangle, CoversItsOriginButNotItsFarEdges) {
    const C2DRectangle rectangle(2, 3, 4, 5);
    // Columns 2 to 5 and rows 3 to 7 are inside; 2 + 4 = 6 and 3 + 5 = 8 are the first ones
    // outside.
    EXPECT_TRUE(C2DPoint(2, 3).IsInside(rectangle));
    EXPECT_TRUE(C2DPoint(5, 7).IsInside(rectangle));
    EXPECT_FALSE(C2DPoint(6, 7).IsInside(rectangle));
    EXPECT_FALSE(C2DPoint(5, 8).IsInside(rectangle));
    // The constructor from two points includes both, so equal points give a size of 1 by 1.
    EXPECT_EQ(C2DRectangle(C2DPoint(2, 3), C2DPoint(2, 3)), C2DRectangle(2, 3, 1, 1));
}

TEST(C2DRectangle, NormalizesNegativeSizes) {
    // The origin moves by the negative size: 10 - 4 = 6 and 10 - 6 = 4.
    C2DRectangle rectangle(10, 10, -4, -6);
    rectangle.Normalize();
    EXPECT_EQ(rectangle, C2DRectangle(6, 4, 4, 6));
}

TEST(C2DRectangle, Intersects) {
    const C2DRectangle rectangle(0, 0, 10, 10);
    EXPECT_EQ(rectangle.Intersection({5, -5, 10, 10}), C2DRectangle(5, 0, 5, 5));
    // Without overlap the result has no size, rather than a negative one.
    EXPECT_EQ(rectangle.Intersection({20, 30, 5, 5}), C2DRectangle(20, 30, 0, 0));
}

TEST(C2DRectangle, SubtractsBandsOnly) {
    struct {
        C2DRectangle other;
        C2DRectangle remains;
    } const cases[] = {
        {{0, 0, 100, 5}, {10, 5, 20, 15}},  // top
        {{0, 15, 100, 5}, {10, 0, 20, 15}}, // bottom
        {{0, 0, 15, 20}, {15, 0, 15, 20}},  // left
        {{25, 0, 15, 20}, {10, 0, 15, 20}}, // right
        {{15, 5, 2, 2}, {10, 0, 20, 20}},   // a hole
        {{0, 5, 100, 5}, {10, 0, 20, 20}},  // a band across the middle
        {{0, -9, 100, 5}, {10, 0, 20, 20}}, // beside it
        {{0, -1, 100, 50}, {10, 49, 20, 0}} // everything
    };
    for (const auto& c : cases) {
        // Covers columns 10 to 29 and rows 0 to 19. It shrinks just where the other spans its full
        // width or height and reaches an edge, as the remainder must be a single rectangle. In the
        // last case the top moves to -1 + 50 = 49 and the height stops at 0.
        C2DRectangle rectangle(10, 0, 20, 20);
        rectangle.Subtract(c.other);
        EXPECT_EQ(rectangle, c.remains) << c.other.GetLeft() << ", " << c.other.GetTop();
    }
}

} // namespace
} // namespace Vantor::Core
