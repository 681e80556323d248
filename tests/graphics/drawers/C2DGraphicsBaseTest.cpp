/*
 * Checks that a colour drawer raises its size and redraw events when something changes and fills
 * its area within the clip region. Counters connected to the events tell how often each was
 * raised.
 */
#include "graphics/drawers/C2DGraphicsBase.h"

#include "graphics/surfaces/CSimple2DRegion.h"
#include "tests/CEventCounter.h"
#include "tests/graphics/CRedrawCounter.h"
#include "tests/graphics/Pictures.h"

#include <gtest/gtest.h>

namespace Vantor::Graphics {
namespace {

using Core::C2DRectangle;
using Core::C2DSize;

TEST(CColorDrawer, TellsOfChangesOnly) {
    CColorDrawer drawer({1, 2, 3}, false);
    CEventCounter sizes;
    CRedrawCounter redraws;
    drawer.GetSizeChangedEvent().Connect(&sizes);
    drawer.GetRedrawEvent().Connect(&redraws);
    drawer.SetSize({0, 0});
    EXPECT_EQ(sizes.count, 0);
    drawer.SetSize({20, 10});
    drawer.SetSize({20, 10});
    EXPECT_EQ(sizes.count, 1);
    drawer.SetSize({-5, 10});
    EXPECT_EQ(drawer.GetSize(), C2DSize(0, 10));
    EXPECT_EQ(sizes.count, 2);
    // Negative sides are stored as 0, but the comparison takes the size as given: -7 differs from
    // the stored 0, so the event is raised again although the size stays (0, 10).
    drawer.SetSize({-7, 10}); // is not what it has
    EXPECT_EQ(sizes.count, 3);
    EXPECT_EQ(redraws.count, 0);

    drawer.SetSize({4, 5});
    drawer.SetColor({1, 2, 3});
    EXPECT_EQ(redraws.count, 0);
    drawer.SetColor({1, 2, 4});
    EXPECT_EQ(redraws.count, 1);
    EXPECT_EQ(redraws.last, C2DRectangle(0, 0, 4, 5));
}

TEST(CColorDrawer, FillsWhatNeedsPainting) {
    CColorDrawer drawer({0, 0, 255}, true);
    drawer.SetSize({4, 5});
    const CCanvas canvas(10, 10);
    const CSimple2DRegion clip({1, 1, 2, 3});
    // The clip is 2 wide and 3 high, which makes 6 pixels; without a clip the whole 4 x 5 area is
    // filled.
    drawer.Draw(*canvas.GetDrawSurface(), &clip);
    EXPECT_EQ(canvas.CountOf(0xFF0000FF), 6);
    drawer.Draw(*canvas.GetDrawSurface(), nullptr);
    EXPECT_EQ(canvas.CountOf(0xFF0000FF), 20);
}

} // namespace
} // namespace Vantor::Graphics
