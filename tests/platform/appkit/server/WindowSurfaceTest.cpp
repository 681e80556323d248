#include "platform/appkit/server/WindowSurface.h"

#include <gmock/gmock.h>

namespace {

using namespace platform::appkit;
using ::testing::ElementsAre;

struct ShownAreas final : ServerWindow {
    void SetFrame(const PixelRect&) override {}
    void SetTitle(const std::string&) override {}
    void SetAlpha(double) override {}
    void SetFloating(bool) override {}
    void Show() override {}
    void Hide() override {}
    void TakeFocus() override {}
    void GrabInput(bool) override {}
    void Present(const uint32_t*, const PixelSize&, const PixelRect& area) override {
        areas.push_back(area);
    }

    std::vector<PixelRect> areas;
};

TEST(WindowSurface, ShowsOnlyWhatLiesInTheWindow) {
    WindowSurface surface;
    ShownAreas shown;
    surface.Resize({100, 80});
    surface.Resize({50, 40});
    surface.Invalidate(CGRectMake(45.5, -10, 100, 20.5));
    surface.Display([](auto) {}, &shown);
    EXPECT_THAT(shown.areas, ElementsAre(PixelRect{{0, 0}, {50, 40}}));

    shown.areas.clear();
    surface.Invalidate(CGRectMake(45.5, -10, 100, 20.5));
    surface.Display([](auto) {}, &shown);
    EXPECT_THAT(shown.areas, ElementsAre(PixelRect{{45, 29}, {5, 11}}));

    // A resize while it is painted leaves the old pixels unshown.
    shown.areas.clear();
    surface.Invalidate(CGRectMake(0, 0, 50, 40));
    surface.Display([&](auto) { surface.Resize({10, 10}); }, &shown);
    EXPECT_TRUE(shown.areas.empty());
    EXPECT_TRUE(surface.IsDirty());
}

} // namespace
