/*
 * Tests drawing, hit testing and redraw events of drawers that show pictures from a catalog, whole
 * or as frames of a film strip. Pictures come from MakePicture, go into a catalog or drawer
 * through SetImage and are drawn on a CCanvas, whose pixels are then counted or compared. Setting
 * a picture shares it instead of copying it, which the share counts and HasSameImage make visible.
 * The Fit methods derive the size from the pictures and the frame count, so they are called after
 * these are set.
 */
#include "graphics/drawers/ImageDrawers.h"

#include "graphics/surfaces/CSimple2DRegion.h"
#include "tests/graphics/CRedrawCounter.h"
#include "tests/graphics/Pictures.h"

#include <gtest/gtest.h>

namespace Vantor::Graphics {
namespace {

using Core::C2DPoint;
using Core::C2DRectangle;
using Core::C2DSize;

constexpr std::uint32_t kRed = 0xFFFF0000;
constexpr std::uint32_t kBlue = 0xFF0000FF;

// An opaque pixel that tells where it came from, unambiguous for x and y below 256: (45, 1) gives
// 0xFF002D01.
std::uint32_t TellPlace(int x, int y) {
    return 0xFF000000 | static_cast<std::uint32_t>(x << 8 | y);
}

TEST(CSharedImage, CountsItsHolders) {
    auto image = std::make_unique<CSharedImage>(nullptr);
    EXPECT_EQ(image->GetSize(), C2DSize());
    EXPECT_EQ(image->GetBitsPerPixel(), 0);
    const auto share = image->Share();
    // The temporary from the inner Share is the third holder until this statement ends.
    EXPECT_EQ(share->Share()->GetShareCount(), 3);
    image.reset();
    EXPECT_EQ(share->GetShareCount(), 1);
}

TEST(CImageCatalog, AnswersForNumbersWithoutAPicture) {
    CDynamicImageCatalog catalog(2);
    const auto picture = MakePicture(10, 10, kRed);
    const CCanvas canvas(4, 4);
    catalog.SetImage(0, *picture, nullptr);
    // -1 and 2 lie outside the catalog, 1 lies inside but is empty; all three act as a transparent
    // picture without size.
    for (const int index : {-1, 1, 2}) {
        EXPECT_EQ(catalog.GetImageSize(index), C2DSize());
        EXPECT_TRUE(catalog.IsTransparent(index));
        EXPECT_FALSE(catalog.HitTest(index, {0, 0}, {0, 0}, kHitThreshold));
        EXPECT_FALSE(catalog.HasSameImage(index, 0));
        catalog.Draw(index, *canvas.GetDrawSurface(), {0, 0, 4, 4}, {0, 0});
    }
    catalog.SetImage(2, *picture, nullptr);
    EXPECT_EQ(canvas.CountOf(0), 16);
    // There is no entry 2, so the SetImage above took no share: the holders are the variable and
    // entry 0.
    EXPECT_EQ(picture->GetShareCount(), 2);

    catalog.SetImageWithAlpha(1, *picture, nullptr, 255);
    // Same means the same shared picture: the one set at 0 below has equal pixels and still counts
    // as different. Transparency belongs to the entry, so one picture is opaque at 0 and
    // transparent at 1.
    EXPECT_TRUE(catalog.HasSameImage(0, 1));
    EXPECT_FALSE(catalog.IsTransparent(0));
    EXPECT_TRUE(catalog.IsTransparent(1));
    catalog.SetImage(0, *MakePicture(10, 10, kRed), nullptr);
    EXPECT_FALSE(catalog.HasSameImage(0, 1));
    catalog.SetCount(1);
    EXPECT_EQ(picture->GetShareCount(), 1);
    catalog.SetCount(2);
    EXPECT_EQ(catalog.GetImage(1), nullptr);
}

TEST(CImageCatalog, HitsThePictureOrWhatItsMaskShows) {
    CImageCatalog catalog(1);
    const auto picture = MakePicture(10, 10, kRed);
    catalog.SetImage(0, *picture, nullptr);
    const auto hits = [&](int x, int y) {
        return catalog.HitTest(0, {x, y}, {100, 100}, kHitThreshold);
    };
    EXPECT_TRUE(hits(109, 109));
    EXPECT_FALSE(hits(110, 105));
    EXPECT_FALSE(hits(105, 110));
    EXPECT_FALSE(hits(99, 100));

    // Asking for 1 bit gives one byte per pixel. A value of 50 misses and 51 hits. Beyond the mask
    // nothing is hit, so x = 103 misses although the picture reaches to 109.
    const CDIBBitmap mask({3, 1}, 1);
    mask.GetData()[0] = 50;
    mask.GetData()[1] = 51;
    mask.GetData()[2] = 255;
    catalog.SetImage(0, *picture, &mask);
    EXPECT_FALSE(hits(100, 100));
    EXPECT_TRUE(hits(101, 100));
    EXPECT_TRUE(hits(102, 100));
    EXPECT_FALSE(hits(103, 100));
}

TEST(CImageGraphics, StartsWithoutPicture) {
    CImageGraphics drawer;
    EXPECT_EQ(drawer.GetImageSize(), C2DSize());
    EXPECT_TRUE(drawer.IsTransparent());
    EXPECT_FALSE(drawer.HitTest({0, 0}));
    drawer.SetSize({4, 4});
    const CCanvas canvas(4, 4);
    // A 0 x 0 picture offers no step for tiling and nothing to scale, so each mode has to cope
    // with having nothing to draw.
    for (const auto mode : {EImageDrawMode::Tile, EImageDrawMode::Stretch, EImageDrawMode::Once}) {
        drawer.SetDrawMode(mode);
        drawer.Draw(*canvas.GetDrawSurface(), nullptr);
    }
    EXPECT_EQ(canvas.CountOf(0), 16);
}

TEST(CImageGraphics, TilesFromItsOriginWhateverNeedsPainting) {
    CImageGraphics drawer;
    drawer.SetImage(*MakePicture(10, 10, TellPlace), nullptr);
    drawer.SetDrawMode(EImageDrawMode::Tile);
    drawer.SetSize({25, 15});
    // The second area begins inside a tile: its first pixel (15, 5) must show (5, 5) of the
    // picture, not (0, 0), or partial repaints would shift the pattern.
    for (const C2DRectangle area : {C2DRectangle(0, 0, 25, 15), C2DRectangle(15, 5, 10, 10)}) {
        const CCanvas canvas(30, 30);
        const CSimple2DRegion clip(area);
        drawer.Draw(*canvas.GetDrawSurface(), &clip);
        for (int y = 0; y < 30; ++y)
            for (int x = 0; x < 30; ++x)
                ASSERT_EQ(canvas.At(x, y),
                          C2DPoint(x, y).IsInside(area) ? TellPlace(x % 10, y % 10) : 0)
                    << x << " " << y;
    }
    EXPECT_TRUE(drawer.HitTest({25, 3}));
}

TEST(CImageGraphics, StretchesOnceForEachSizeAndPicture) {
    CImageGraphics drawer;
    drawer.SetImage(*MakePicture(2, 2, kRed), nullptr);
    drawer.SetDrawMode(EImageDrawMode::Stretch);
    drawer.SetSize({8, 6});
    CCanvas canvas(10, 10);
    drawer.Draw(*canvas.GetDrawSurface(), nullptr);
    EXPECT_EQ(canvas.CountOf(kRed), 48);
    EXPECT_TRUE(drawer.HitTest({1, 1}));

    // Nothing of the old picture shows through the new one.
    drawer.SetImageWithAlpha(*MakePicture(2, 2, 0x80000080), nullptr, 255);
    // The new picture is half transparent with premultiplied colour, so it arrives unchanged on a
    // cleared canvas, while red left in a reused stretched copy would show.
    canvas.Clear();
    drawer.Draw(*canvas.GetDrawSurface(), nullptr);
    EXPECT_EQ(canvas.CountOf(0x80000080), 48);
}

TEST(CMultiFilmStripDrawer, ShowsOneFrame) {
    CMultiFilmStripDrawer drawer;
    drawer.GetCatalog().SetCount(2);
    drawer.GetCatalog().SetImage(0, *MakePicture(4, 600, TellPlace), nullptr);
    struct Case {
        int count, frame, row, height;
    };
    // A frame starts at frame * 600 / count and is 600 / count high, both rounded down. Of 7
    // frames, frame 6 starts at 3600 / 7 = 514, not at 6 * 85 = 510, so rounding errors do not add
    // up along the strip. A count of 0 shows the whole strip.
    for (const Case& c : {Case{10, 3, 180, 60}, {7, 1, 85, 85}, {7, 6, 514, 85}, {0, 0, 0, 600}}) {
        drawer.SetFrameCount(c.count);
        drawer.SetFrame(c.frame);
        drawer.FitSizeToFrames();
        EXPECT_EQ(drawer.GetSize(), C2DSize(4, c.height));
        const CCanvas canvas(4, c.height);
        drawer.Draw(*canvas.GetDrawSurface(), nullptr);
        EXPECT_EQ(canvas.At(1, 0), TellPlace(1, c.row));
        EXPECT_EQ(canvas.At(1, c.height - 1), TellPlace(1, c.row + c.height - 1));
    }

    drawer.GetCatalog().SetImage(0, *MakePicture(80, 4, TellPlace), nullptr);
    drawer.SetVertical(false);
    drawer.SetFrameCount(4);
    drawer.SetFrame(2);
    drawer.FitSizeToFrames();
    EXPECT_EQ(drawer.GetSize(), C2DSize(20, 4));
    const CCanvas canvas(20, 4);
    // Frame 2 starts at x = 40, so column 5 shows column 45 of the strip. The clip covers 3 x 2 of
    // the 80 pixels and leaves 74.
    const CSimple2DRegion clip({5, 1, 3, 2});
    drawer.Draw(*canvas.GetDrawSurface(), &clip);
    EXPECT_EQ(canvas.At(5, 1), TellPlace(45, 1));
    EXPECT_EQ(canvas.CountOf(0), 74);
}

TEST(CMultiFilmStripDrawer, HitsTheMaskOfItsFrame) {
    CMultiFilmStripDrawer drawer;
    drawer.GetCatalog().SetCount(1);
    const CDIBBitmap mask({1, 4}, 1); // rows of 4 bytes
    // Byte 8 begins row 2, which is the first row of frame 1 when 4 rows make 2 frames. The offset
    // of the frame thus applies to the mask as well.
    mask.GetData()[8] = 255;
    drawer.GetCatalog().SetImage(0, *MakePicture(1, 4, kRed), &mask);
    drawer.SetFrameCount(2);
    EXPECT_FALSE(drawer.HitTest({0, 0}));
    drawer.SetFrame(1);
    EXPECT_TRUE(drawer.HitTest({0, 0}));
    EXPECT_FALSE(drawer.HitTest({0, 1}));
}

TEST(CMultiFilmStripDrawer, RedrawsWhenItLooksDifferent) {
    CMultiFilmStripDrawer drawer;
    drawer.GetCatalog().SetCount(3);
    const auto picture = MakePicture(4, 4, kRed);
    drawer.GetCatalog().SetImage(0, *picture, nullptr);
    drawer.GetCatalog().SetImage(1, *picture, nullptr);
    drawer.GetCatalog().SetImage(2, *MakePicture(4, 4, kBlue), nullptr);
    CRedrawCounter redraws;
    drawer.GetRedrawEvent().Connect(&redraws);
    // Frame 0 is the current one, and entries 0 and 1 share a picture, so neither call changes the
    // view.
    drawer.SetFrame(0);
    drawer.SetImageIndex(1);
    EXPECT_EQ(redraws.count, 0);
    drawer.SetImageIndex(2);
    drawer.SetFrame(1);
    EXPECT_EQ(redraws.count, 2);
}

TEST(CMultiImageDrawer, ShowsOnePicture) {
    CMultiImageDrawer drawer;
    drawer.GetCatalog().SetCount(2);
    drawer.GetCatalog().SetImage(0, *MakePicture(4, 2, kRed), nullptr);
    drawer.GetCatalog().SetImage(1, *MakePicture(3, 5, kBlue), nullptr);
    // The size combines the greatest width and the greatest height, even from different pictures:
    // 4 from the first, 5 from the second.
    drawer.FitSizeToImages();
    EXPECT_EQ(drawer.GetSize(), C2DSize(4, 5));
    drawer.SetImageIndex(1);
    const CCanvas canvas(4, 5);
    drawer.Draw(*canvas.GetDrawSurface(), nullptr);
    EXPECT_EQ(canvas.CountOf(kBlue), 15);
    // The picture keeps its own 3 x 5 size, so column 3 belongs to the drawer but not to the
    // picture.
    EXPECT_TRUE(drawer.HitTest({2, 4}));
    EXPECT_FALSE(drawer.HitTest({3, 0}));
    drawer.SetImageIndex(7);
    drawer.Draw(*canvas.GetDrawSurface(), nullptr);
    EXPECT_TRUE(drawer.IsTransparent());
    EXPECT_FALSE(drawer.HitTest({0, 0}));
}

} // namespace
} // namespace Vantor::Graphics
