/*
 * Checks a region that joins rectangles and is moved, cut and copied, with its bounds and
 * emptiness read after each step.
 */
#include "graphics/surfaces/CSimple2DRegion.h"

#include <gtest/gtest.h>

#include <climits>

namespace Vantor::Graphics {
namespace {

using Core::C2DRectangle;

TEST(CSimple2DRegion, IsMadeOfRectangles) {
    CSimple2DRegion region({0, 0, 0, 0});
    EXPECT_TRUE(region.IsEmpty());
    region.Union({0, 0, 10, 10});
    region.Union({20, 0, 10, 10});
    EXPECT_EQ(region.GetBounds(), C2DRectangle(0, 0, 30, 10));
    EXPECT_EQ(region.GetIntersectionBounds({5, 5, 10, 10}), C2DRectangle(5, 5, 5, 5));

    // The clone is independent: moving it leaves the region in place, and emptying the region
    // leaves the clone filled.
    const auto clone = region.Clone();
    clone->Offset({3, -2});
    EXPECT_EQ(clone->GetBounds(), C2DRectangle(3, -2, 30, 10));
    region.Intersect({10, 0, 10, 10}); // the gap
    EXPECT_TRUE(region.IsEmpty());
    EXPECT_FALSE(clone->IsEmpty());
    EXPECT_FALSE(CSimple2DRegion({-5, -5, INT_MAX, INT_MAX}).IsEmpty());
}

} // namespace
} // namespace Vantor::Graphics
