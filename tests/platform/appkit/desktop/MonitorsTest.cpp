/*
 * Checks where menus and panels land when the screen is split into monitors of unequal height.
 * xrandr defines two monitors on a virtual screen, then helpers open a menu or a panel at a pixel
 * position and report the frame it got. The whole scenario runs in a child process, whose exit
 * code carries the verdict back to the parent test.
 */
#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/menus/MenuTracker.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/objc/AutoreleasePool.h"
#include "tests/platform/appkit/VirtualScreen.h"

#include <gtest/gtest.h>

namespace {

using namespace platform::appkit;
using platform::Ref;

void SetMonitor(const char* description) {
    ASSERT_EQ(std::system((std::string("xrandr >/dev/null --setmonitor ") + description).c_str()),
              0);
}

PixelRect PlaceOfMenu(const PixelPoint& at, int items) {
    const auto menu = Ref<NSMenu>::Adopt(platform::Create<NSMenu>());
    for (int i = 0; i < items; ++i)
        menu->addItemWithTitle(platform::MakeString("An item"), nullptr, nullptr);
    // The tracker gets a rectangle of one pixel, so a menu below it starts one row further down:
    // 280 becomes 281. It stays alive until the frame has been read from the frontmost window.
    const MenuTracker tracker(menu, FromScreenPixels({at, {1, 1}}));
    return ToScreenPixels(NSApplication::sharedApplication()->Windows().front()->frame());
}

PixelRect PlaceOfPanel(const PixelPoint& at, bool centred) {
    const auto panel = Ref<NSWindow>::Adopt(platform::Create<NSWindow>());
    panel->setReleasedWhenClosed(false);
    panel->initWithContentRect(FromScreenPixels({at, {200, 100}}), NSBorderlessWindowMask,
                               NSBackingStoreBuffered, true);
    if (centred) panel->center();
    panel->orderFront(nullptr);
    const PixelRect place = ToScreenPixels(panel->frame());
    panel->close();
    return place;
}

int Right(const PixelRect& rect) {
    return rect.origin.x + rect.size.width;
}
int Bottom(const PixelRect& rect) {
    return rect.origin.y + rect.size.height;
}

// "tall" covers x 0 to 400 and y 0 to 600, "short" covers x 400 to 800 and y 0 to 300.
void PlaceWindowsOnTwoMonitors() {
    const VirtualScreen screen;
    const platform::AutoreleasePool pool;
    EXPECT_EQ(PlaceOfMenu({500, 280}, 5).origin, (PixelPoint{500, 281}));

    // They come while the plug-in runs.
    SetMonitor("tall 400/100x600/150+0+0 screen");
    SetMonitor("short 400/100x300/75+400+0 none");
    EXPECT_EQ(Bottom(PlaceOfMenu({500, 280}, 5)), 280) << "above";
    EXPECT_EQ(Bottom(PlaceOfMenu({700, 400}, 5)), 300) << "on the nearest";
    EXPECT_EQ(PlaceOfMenu({500, 100}, 50).size.height, 300);
    EXPECT_EQ(PlaceOfMenu({100, 280}, 5).origin, (PixelPoint{100, 281}));
    EXPECT_EQ(Right(PlaceOfMenu({399, 0}, 5)), 400);
    EXPECT_EQ(PlaceOfMenu({400, 0}, 5).origin.x, 400);

    // A panel of 200 by 100 at 700, 280 would reach 900, 380, so it moves back to end at 800, 300.
    EXPECT_EQ(PlaceOfPanel({700, 280}, false).origin, (PixelPoint{600, 200}));
    EXPECT_EQ(PlaceOfPanel({380, 10}, false).origin.x, 400) << "most of it lies there";
    ASSERT_EQ(std::system("xdotool mousemove 700 10"), 0);
    // The pointer at 700, 10 picks the short monitor: 400 + (400 - 200) / 2 is 500, and (300 -
    // 100) / 2 is 100.
    EXPECT_EQ(PlaceOfPanel({}, true).origin, (PixelPoint{500, 100}));
}

// In a process of its own, which has no other screen yet.
TEST(Monitors, KeepMenusAndPanelsInSight) {
    // This style starts the test program anew for the child instead of going on in a forked copy.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto exitWithResult = [] {
        PlaceWindowsOnTwoMonitors();
        const testing::TestResult& result =
            *testing::UnitTest::GetInstance()->current_test_info()->result();
        // Failures recorded in the child do not reach the parent's result, so they are printed
        // before the exit code reports them.
        for (int i = 0; i < result.total_part_count(); ++i)
            std::cerr << result.GetTestPartResult(i);
        std::_Exit(result.Failed());
    };
    EXPECT_EXIT(exitWithResult(), testing::ExitedWithCode(0), "");
}

} // namespace
