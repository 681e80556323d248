/*
 * Checks the drawing of lines, points and fills straight into bitmap memory, pixel by pixel. The
 * fixture pairs a black canvas of 10 by 10 pixels with a surface that draws into it; a test draws
 * through the surface and then reads the canvas, mostly as a map of the pixels that changed.
 * Whole-number points give hard pixels, while float points give smooth ones whose expected values
 * come from the same integer blending formula. Later tests build their own canvases or bitmaps to
 * compare clipped parts with a whole, other pixel depths and a surface without its context.
 */
#include "graphics/surfaces/CBitmapSurface.h"

#include "graphics/surfaces/Rasterizer.h"
#include "tests/graphics/Pictures.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <cstring>
#include <map>
#include <random>

namespace Vantor::Graphics {
namespace {

using Core::C2DPoint;
using Core::C2DRectangle;
using Core::C2DVector;

// Pixels hold alpha in the top byte, then red, green and blue, so opaque black differs from the 0
// of an untouched transparent canvas.
constexpr std::uint32_t kBlack = 0xFF000000;
constexpr std::uint32_t kWhite = 0xFFFFFFFF;

// What white over opaque black becomes with a coverage.
std::uint32_t Blended(int coverage) {
    // Shifting by 8 divides by 256 rather than 255, so full coverage does not reach white: 255 *
    // 255 >> 8 is 254, and Blended(255) is 0xFFFEFEFE.
    const int color = coverage * 255 >> 8;
    // The black below loses a step in the same way. Coverage 127 gives 127 + (255 * 128 >> 8) =
    // 254, and even coverage 0 turns alpha 255 into 254.
    const int alpha = coverage + (255 * (255 - coverage) >> 8);
    return static_cast<std::uint32_t>(alpha << 24 | color << 16 | color << 8 | color);
}

class CBitmapSurfaceTest : public testing::Test {
protected:
    CBitmapSurfaceTest() { surface_->SetPenColor({255, 255, 255}); }

    using Pixels = std::map<std::pair<int, int>, std::uint32_t>;
    // The pixels that are no longer black.
    Pixels GetChanges() const {
        // The comparison includes alpha, so a pixel blended with coverage 0 counts as changed: it
        // becomes 0xFE000000, which is not kBlack.
        Pixels changes;
        for (int y = 0; y < 10; ++y)
            for (int x = 0; x < 10; ++x)
                if (canvas_.At(x, y) != kBlack) changes[{x, y}] = canvas_.At(x, y);
        return changes;
    }

    // Must stay declared before the surface, which is created from it and has to be destroyed
    // first.
    CCanvas canvas_{10, 10, kBlack};
    std::unique_ptr<IDrawSurface> surface_ = canvas_.GetDrawSurface();
};

TEST_F(CBitmapSurfaceTest, DrawsLinesWithBothEnds) {
    surface_->SetPenColor({255, 0, 0});
    surface_->DrawLine(C2DPoint(0, 0), C2DPoint(3, 1));
    constexpr std::uint32_t kRed = 0xFFFF0000;
    EXPECT_EQ(GetChanges(),
              (Pixels{{{0, 0}, kRed}, {{1, 0}, kRed}, {{2, 1}, kRed}, {{3, 1}, kRed}}));

    // Drawing the line backwards in black must hit the very same four pixels; one that differed
    // would stay red and show up in the map.
    surface_->SetPenColor({0, 0, 0});
    surface_->DrawLine(C2DPoint(3, 1), C2DPoint(0, 0));
    EXPECT_EQ(GetChanges(), Pixels());

    // A line whose ends coincide still paints its one pixel.
    surface_->SetPenColor({255, 255, 255});
    surface_->DrawLine(C2DPoint(5, 5), C2DPoint(5, 5));
    EXPECT_EQ(GetChanges(), (Pixels{{{5, 5}, kWhite}}));
}

TEST_F(CBitmapSurfaceTest, CutsLinesToTheClip) {
    surface_->DrawLine(C2DPoint(-10, 2), C2DPoint(20, 2));
    // Runs from y = -3 to y = -1, so it stays above the canvas although its ends lie on both sides
    // of it.
    surface_->DrawLine(C2DPoint(-5, -3), C2DPoint(15, -1));
    surface_->DrawPoint(C2DPoint(10, 0));
    surface_->DrawPoint(C2DPoint(9, 0));
    // Ten pixels come from the row at y = 2 and one from the point at (9, 0); the point at (10, 0)
    // is just outside.
    EXPECT_EQ(canvas_.CountOf(kWhite), 11);
    EXPECT_EQ(canvas_.At(9, 0), kWhite);

    surface_->SaveState();
    surface_->Translate({3, 4});
    EXPECT_EQ(surface_->GetOrigin(), C2DVector(3, 4));
    // The clip is given relative to the moved origin, so it covers canvas columns 3 and 4 and rows
    // 4 and 5.
    surface_->ClipToRect({0, 0, 2, 2});
    surface_->SetPenColor({0, 0, 255});
    // The first two segments run along x = 0 and the last along y = 1. Within the clip they leave
    // (0, 0), (0, 1) and (1, 1), hence three blue pixels. The temporary vector lives until the
    // call has returned.
    surface_->DrawPolyline(std::vector<C2DPoint>{{0, -9}, {0, 9}, {0, 1}, {9, 1}}.data(), 4);
    surface_->RestoreState();
    EXPECT_EQ(canvas_.CountOf(0xFF0000FF), 3);
    EXPECT_EQ(canvas_.At(3, 4), 0xFF0000FFu);
    surface_->DrawPoint(C2DPoint(0, 9));
    EXPECT_EQ(canvas_.At(0, 9), kWhite); // pen, origin and clip are back
}

TEST_F(CBitmapSurfaceTest, KeepsLinesWithFillsWhereverTheOriginLies) {
    for (const C2DVector& offset : {C2DVector(-3, -4), C2DVector(2, 12), C2DVector(0, 1)}) {
        surface_->SaveState();
        surface_->Translate(offset);
        EXPECT_EQ(surface_->GetOrigin(), offset);
        // Subtracting the offset cancels the translation, so each round aims at canvas pixel (5,
        // 5). With the offset (2, 12) the local point is (3, -7).
        surface_->DrawPoint(C2DPoint(5 - offset.GetX(), 5 - offset.GetY()));
        EXPECT_EQ(GetChanges(), (Pixels{{{5, 5}, kWhite}}));
        // The fill colour is left as the surface starts out, which has to be opaque black. If the
        // fill landed on another pixel than the point, the white one would remain.
        surface_->FillRectangle({5 - offset.GetX(), 5 - offset.GetY(), 1, 1});
        EXPECT_EQ(GetChanges(), Pixels());
        surface_->RestoreState();
    }
}

// Products of such differences do not fit into 32 bits, nor all of them into 64.
TEST_F(CBitmapSurfaceTest, CutsTheLongestLines) {
    surface_->DrawLine(C2DPoint(INT_MIN, INT_MIN), C2DPoint(INT_MAX, INT_MAX));
    for (int i = 0; i < 10; ++i)
        EXPECT_EQ(canvas_.At(i, i), kWhite) << i;
    // This row crosses the diagonal at (5, 5), so 10 + 10 pixels share one and 19 are white.
    surface_->DrawLine(C2DPoint(-2000000, 5), C2DPoint(2000000, 5));
    EXPECT_EQ(canvas_.CountOf(kWhite), 19);
}

TEST_F(CBitmapSurfaceTest, DrawsSmoothPoints) {
    struct Case {
        CFloatPoint point;
        Pixels changes;
    };
    // A smooth point spreads its coverage over the four pixels around it. At (5.5, 5) columns 5
    // and 6 get 127 each, and row 6 gets 0, which still lowers its alpha. At (-0.5, -0.5) just the
    // quarter that falls on (0, 0) is visible. The last cases are no numbers, or lie outside the
    // canvas; -3e9 does not even fit into an int.
    const Case cases[] = {
        {{5, 5},
         {{{5, 5}, 0xFFFEFEFE}, {{6, 5}, 0xFE000000}, {{5, 6}, 0xFE000000}, {{6, 6}, 0xFE000000}}},
        {{5.5, 5},
         {{{5, 5}, 0xFE7E7E7E}, {{6, 5}, 0xFE7E7E7E}, {{5, 6}, 0xFE000000}, {{6, 6}, 0xFE000000}}},
        {{-0.5, -0.5}, {{{0, 0}, Blended(63)}}},
        {{9.5, 9.5}, {{{9, 9}, Blended(63)}}},
        {{-1, 5}, {}},
        {{NAN, 5}, {}},
        {{5, INFINITY}, {}},
        {{-3e9, 5}, {}},
    };
    for (const Case& c : cases) {
        surface_->DrawPoints(&c.point, 1);
        EXPECT_EQ(GetChanges(), c.changes) << c.point.x << " " << c.point.y;
        // Blending depends on what is already there, so each case needs a black canvas again.
        std::fill_n(canvas_.GetPixels(), 100, kBlack);
    }
}

TEST_F(CBitmapSurfaceTest, DrawsSmoothLines) {
    struct Case {
        CFloatPoint from, to;
        Pixels changes;
    };
    // A row that lies between two pixel rows splits 255 into 128 above and 127 below. The ends of
    // a line get half of the coverage, which leaves 63 where both halvings meet.
    const std::uint32_t half = Blended(127), upper = Blended(128), quarter = Blended(63),
                        full = Blended(255);
    // Whole numbers are pixel centres, so a line from 2 to 6 covers just half of its end pixels.
    // Inner pixels of straight lines take the pen's colour exactly, those of the diagonal are
    // blended with 255 and end one step lower. The second case runs from right to left.
    const Case cases[] = {
        {{2, 3},
         {6, 3},
         {{{2, 3}, half}, {{3, 3}, kWhite}, {{4, 3}, kWhite}, {{5, 3}, kWhite}, {{6, 3}, half}}},
        {{6, 3.5},
         {2, 3.5},
         {{{2, 3}, quarter},
          {{2, 4}, quarter},
          {{3, 3}, upper},
          {{3, 4}, half},
          {{4, 3}, upper},
          {{4, 4}, half},
          {{5, 3}, upper},
          {{5, 4}, half},
          {{6, 3}, quarter},
          {{6, 4}, quarter}}},
        {{0, 0}, {3, 3}, {{{0, 0}, half}, {{1, 1}, full}, {{2, 2}, full}, {{3, 3}, half}}},
        {{4, 1}, {4, 4}, {{{4, 1}, half}, {{4, 2}, kWhite}, {{4, 3}, kWhite}, {{4, 4}, half}}},
    };
    for (const Case& c : cases) {
        surface_->DrawLine(c.from, c.to);
        EXPECT_EQ(GetChanges(), c.changes) << c.from.x << " " << c.from.y;
        std::fill_n(canvas_.GetPixels(), 100, kBlack);
    }

    // Both ends are cut off here, so no half-covered end pixels count: the row has ten changed
    // pixels.
    surface_->DrawLine(CFloatPoint{-5, 2}, CFloatPoint{20, 2});
    EXPECT_EQ(GetChanges().size(), 10u);
}

TEST_F(CBitmapSurfaceTest, DrawsNothingForPlacesThatAreNoNumbers) {
    // The two lines put the bad number into the x of the start and the y of the end, so either end
    // and either axis is tried.
    for (const float bad : {NAN, INFINITY, -INFINITY}) {
        surface_->DrawLine(CFloatPoint{bad, 5}, CFloatPoint{5, 5});
        surface_->DrawLine(CFloatPoint{5, 5}, CFloatPoint{5, bad});
    }
    EXPECT_EQ(GetChanges(), Pixels());
}

// A cut end lies up to half a pixel outside the clip: it must neither touch pixels there nor blend
// with a coverage that no byte holds.
TEST_F(CBitmapSurfaceTest, KeepsSmoothLinesWithinTheClip) {
    // Stands in for a pen that paints: it checks the coverage handed to it. Write() gets no
    // coverage and so has nothing to check.
    struct CCheckingPen {
        void Write(int, int) const {}
        void Blend(int x, int y, int coverage) const {
            EXPECT_TRUE(coverage > 0 && coverage <= 255) << x << " " << y << " " << coverage;
        }
    };
    // The fixed seed makes a failing run repeatable.
    std::mt19937 random(1);
    std::uniform_real_distribution<float> place(-20, 30);
    surface_->ClipToRect({2, 2, 5, 5});
    for (int i = 0; i < 20000; ++i) {
        const CFloatPoint from{place(random), place(random)}, to{place(random), place(random)};
        surface_->DrawLine(from, to);
        DrawSmoothLine(CCheckingPen(), {from.x, from.y}, {to.x, to.y}, {0, 0, 9, 9});
        // Stops at the first line that fails and names its ends, instead of reporting thousands of
        // them.
        ASSERT_FALSE(HasFailure()) << from.x << " " << from.y << " " << to.x << " " << to.y;
    }
    for (const auto& [pixel, value] : GetChanges())
        EXPECT_TRUE(C2DPoint(pixel.first, pixel.second).IsInside({2, 2, 5, 5}));
}

TEST(CBitmapSurface, DrawsTheSameInPartsAsInOneGo) {
    using Draw = void (*)(IDrawSurface&, const CFloatPoint&, const CFloatPoint&);
    const Draw kinds[] = {
        [](auto& surface, auto& from, auto&) { surface.DrawPoint(from); },
        [](auto& surface, auto& from, auto& to) { surface.DrawLine(from, to); },
        [](auto& surface, auto& from, auto& to) {
            // Cuts the places to whole numbers, which selects the hard line instead of the smooth
            // one.
            surface.DrawLine(C2DPoint(from.x, from.y), C2DPoint(to.x, to.y));
        },
    };
    // Taken by reference, because the failure message finds the index of the kind by subtracting
    // the start of the array from the address.
    for (const Draw& draw : kinds) {
        const auto paint = [&](const CCanvas& canvas, const C2DRectangle& clip) {
            const auto surface = canvas.GetDrawSurface();
            surface->SetPenColor({255, 255, 255});
            surface->SaveState();
            surface->ClipToRect(clip);
            // Starting again from the same seed repeats the same hundred figures in each call,
            // whatever the clip is.
            std::mt19937 random(1);
            std::uniform_real_distribution<float> place(-5, 45);
            for (int i = 0; i < 100; ++i)
                draw(*surface, {place(random), place(random)}, {place(random), place(random)});
            surface->RestoreState();
        };
        const CCanvas whole(40, 40, kBlack), parts(40, 40, kBlack);
        paint(whole, {0, 0, 40, 40});
        // The tiles of 4 by 4 pixels cover the canvas without overlapping, as a pixel blended
        // twice would differ. For i = 37 the tile starts at (28, 12).
        for (int i = 0; i < 100; ++i)
            paint(parts, {i % 10 * 4, i / 10 * 4, 4, 4});
        EXPECT_EQ(std::memcmp(whole.GetData(), parts.GetData(), 40 * 40 * 4), 0) << &draw - kinds;
    }
}

TEST_F(CBitmapSurfaceTest, SurvivesAnyNumber) {
    // Nothing is expected but that drawing returns. The difference of 3e38 and -3e38 overflows a
    // float, 1e-40 is below its normal range, and the last two lie just beside the edges of
    // pixels.
    const float numbers[] = {0, 5, -1e9f, 1e9f, 3e38f, -3e38f, 1e-40f, 9.999999f, -0.0000001f};
    for (const float a : numbers)
        for (const float b : numbers)
            for (const float c : numbers)
                for (const float d : numbers)
                    surface_->DrawLine(CFloatPoint{a, b}, CFloatPoint{c, d});
}

TEST(CBitmapSurface, EncodesThePenForEachDepth) {
    struct Case {
        int bitsPerPixel;
        CColor pen;
        std::uint32_t opaque, covered;
    };
    // 20 * 255 / 256 is 19; of five bits each channel loses one step.
    for (const Case& c : {Case{8, {10, 20, 30}, 20, 19},
                          {16, {255, 128, 7}, 0x7E00, 0x79E0},
                          {32, {255, 128, 7}, 0xFFFF8007, 0xFFFE7F06}}) {
        const CDIBBitmap bitmap({8, 8}, c.bitsPerPixel);
        const auto surface = bitmap.GetDrawSurface();
        const auto bytes = static_cast<std::size_t>(c.bitsPerPixel / 8);
        // Takes the index of a pixel, not of a byte. Copying fewer than four bytes into a zeroed
        // number gives its value on a little-endian machine.
        const auto read = [&](std::size_t index) {
            std::uint32_t pixel = 0;
            std::memcpy(&pixel, bitmap.GetData() + index * bytes, bytes);
            return pixel;
        };
        surface->SetPenColor(c.pen);
        surface->DrawPoint(C2DPoint(0, 0));
        EXPECT_EQ(read(0), c.opaque);
        surface->DrawPoint(CFloatPoint{2, 2});
        // Pixel (2, 2) in rows of eight, which follow each other without padding at each of these
        // depths.
        EXPECT_EQ(read(2 * 8 + 2), c.covered);
        // The surface's bitmap shares the pixels instead of holding a copy.
        EXPECT_EQ(surface->GetBitmap()->GetData(), bitmap.GetData());
        EXPECT_EQ(surface->GetBitmap()->GetSize(), bitmap.GetSize());
    }
}

TEST(CBitmapSurface, DrawsNothingOnceDetached) {
    const CCanvas canvas(4, 4);
    // The extra reference goes to the surface, while the canvas keeps its own.
    const auto surface = CreateDrawSurface(CGContextRetain(canvas.GetNativeContext()));
    const CGContextRef context = surface->DetachNativeContext();
    EXPECT_EQ(context, canvas.GetNativeContext());
    surface->SetPenColor({255, 0, 0});
    surface->DrawLine(C2DPoint(0, 0), C2DPoint(3, 3));
    surface->DrawLine(CFloatPoint{0, 0}, CFloatPoint{3, 3});
    surface->FillRectangle({0, 0, 4, 4});
    EXPECT_EQ(canvas.CountOf(0), 16);
    EXPECT_EQ(surface->GetBitmap(), nullptr);
    // Detaching handed the surface's reference to the test, which has to release it.
    CGContextRelease(context);
}

} // namespace
} // namespace Vantor::Graphics
