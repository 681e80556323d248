/*
 * Checks the surface that draws through a Quartz context: shapes, pictures, layers, saved states
 * and text. The fixture gives it a transparent canvas of 100 by 100 pixels, so whatever is not 0
 * afterwards has been painted. Tests compare single pixels, count colours, or take the box around
 * all painted pixels. Text is checked by that box and by measured sizes with small tolerances, as
 * glyph shapes depend on the font.
 */
#include "graphics/surfaces/CDrawSurface.h"

#include "graphics/text/CFont.h"
#include "tests/graphics/Pictures.h"

#include <gtest/gtest.h>

#include <cmath>

namespace Vantor::Graphics {
namespace {

using Core::C2DPoint;
using Core::C2DRectangle;
using Core::C2DSize;

constexpr std::uint32_t kRed = 0xFFFF0000;
constexpr std::uint32_t kBlue = 0xFF0000FF;

// The vertical alignment comes before the horizontal one, here and wherever options are written as
// a list.
constexpr CTextOptions kTopLeft{true, false, EVerticalAlignment::Top, EHorizontalAlignment::Left};

/// Draws with Quartz alone, as on a window.
class CDrawSurfaceTest : public testing::Test {
protected:
    // Both corners belong to the box: pixels from (1, 2) to (3, 5) give a rectangle of 3 by 4 at
    // (1, 2). On an empty canvas the corners stay at (100, 100) and (-1, -1), which no expected
    // box equals.
    C2DRectangle GetPainted() const {
        int left = 100, top = 100, right = -1, bottom = -1;
        for (int y = 0; y < 100; ++y) {
            for (int x = 0; x < 100; ++x) {
                if (canvas_.At(x, y) == 0) continue;
                left = std::min(left, x);
                top = std::min(top, y);
                right = std::max(right, x);
                bottom = std::max(bottom, y);
            }
        }
        return {C2DPoint(left, top), C2DPoint(right, bottom)};
    }

    static CFont MakeFont(int size, float angle = 0) {
        CFont font;
        font.SetName("Liberation Sans");
        font.SetSize(size);
        font.SetAngle(angle);
        return font;
    }

    // Declared before the surface, which draws into its context and holds a reference of its own.
    const CCanvas canvas_{100, 100};
    CDrawSurface surface_{CGContextRetain(canvas_.GetNativeContext())};
};

TEST_F(CDrawSurfaceTest, FillsAndOutlinesThePixelsOfARectangle) {
    surface_.SetFillColor({255, 0, 0});
    surface_.FillRectangle({1, 2, 3, 4});
    EXPECT_EQ(canvas_.CountOf(kRed), 12);
    EXPECT_EQ(GetPainted(), C2DRectangle(1, 2, 3, 4));

    surface_.SetPenColor({0, 0, 255});
    // A rectangle without height has no outline at all, so the painted box stays as it was.
    surface_.DrawRectangle({10, 20, 30, 0});
    EXPECT_EQ(GetPainted(), C2DRectangle(1, 2, 3, 4));
    // The outline lies within the rectangle: columns 10 to 15 and rows 20 to 24. Its middle stays
    // empty, and column 16 is already outside.
    surface_.DrawRectangle({10, 20, 6, 5});
    EXPECT_EQ(canvas_.At(12, 20), kBlue);
    EXPECT_EQ(canvas_.At(12, 24), kBlue);
    EXPECT_EQ(canvas_.At(15, 22), kBlue);
    EXPECT_EQ(canvas_.At(12, 22), 0u);
    EXPECT_EQ(canvas_.At(16, 20), 0u);
}

TEST_F(CDrawSurfaceTest, PaintsPartsOfPicturesUpright) {
    // Each pixel tells its own place, x in the second lowest byte and y in the lowest, so a
    // shifted or flipped picture is noticed.
    const auto picture = MakePicture(
        4, 4, [](int x, int y) { return 0xFF000000 | static_cast<std::uint32_t>(x << 8 | y); });
    surface_.DrawImage(*picture, {1, 2}, {10, 20}, {3, 2});
    EXPECT_EQ(GetPainted(), C2DRectangle(10, 20, 3, 2));
    EXPECT_EQ(canvas_.At(10, 20), 0xFF000102u);
    // Two right and one down from the start at (1, 2) is the picture's pixel (3, 3).
    EXPECT_EQ(canvas_.At(12, 21), 0xFF000303u);

    // Neither call may paint: the first part has no width, the second begins right of the
    // picture's last column.
    surface_.DrawImage(*picture, {0, 0}, {0, 0}, {0, 4});
    surface_.DrawImage(*picture, {4, 0}, {0, 0}, {1, 1});
    EXPECT_EQ(canvas_.At(0, 0), 0u);

    const CCanvas bitmap(2, 2, kRed);
    surface_.DrawBitmapAlpha(bitmap, {0, 0}, {50, 50}, {2, 2}, 128);
    // Colours are stored multiplied by their alpha, so opaque red at 128 has 0x80 in both the
    // alpha and the red byte.
    EXPECT_EQ(canvas_.At(50, 50), 0x80800000u);
    surface_.StretchBitmap(bitmap, {0, 0, 2, 2}, {60, 60, 10, 5});
    // The stretched picture fills 10 * 5 pixels. The half-transparent one before it has another
    // value and is not counted.
    EXPECT_EQ(canvas_.CountOf(kRed), 50);
    // A bitmap without pixels just has to be accepted.
    surface_.DrawBitmap(CDIBBitmap({0, 0}, 32), {0, 0}, {0, 0}, {2, 2});
}

TEST_F(CDrawSurfaceTest, KeepsClipAndColoursButNotTheFont) {
    surface_.SetPenColor({255, 0, 0});
    surface_.SaveState();
    surface_.SetPenColor({0, 0, 255});
    surface_.Translate({10, 10});
    surface_.ClipToRect({0, 0, 5, 5});
    // The clip is reported relative to the moved origin, not as (10, 10).
    EXPECT_EQ(surface_.GetClipRect(), C2DRectangle(0, 0, 5, 5));
    surface_.SetFont(MakeFont(20));
    surface_.RestoreState();
    // There is no saved state left for this second call; it must change nothing.
    surface_.RestoreState();
    EXPECT_EQ(surface_.GetClipRect(), C2DRectangle(0, 0, 100, 100));
    surface_.DrawLine(C2DPoint(0, 50), C2DPoint(99, 50));
    EXPECT_EQ(canvas_.At(50, 50), kRed);
    // The font was set between saving and restoring, yet it is still there to measure with.
    EXPECT_GT(surface_.GetTextSize("a").GetWidth(), 0);
}

TEST_F(CDrawSurfaceTest, DrawsLayers) {
    struct CLayer : IDrawLayer {
        explicit CLayer(CGContextRef context)
            : layer(CGLayerCreateWithContext(context, CGSizeMake(4, 2), nullptr)) {
            CGContextSetRGBFillColor(CGLayerGetContext(layer.get()), 1, 0, 0, 1);
            // Quartz counts y upwards, so y = 1 is the upper of the layer's two rows.
            CGContextFillRect(CGLayerGetContext(layer.get()), CGRectMake(0, 1, 4, 1)); // on top
        }
        CGLayerRef GetNativeLayer() const override { return layer.get(); }
        C2DSize GetSize() const override { return {4, 2}; }
        TNativeObject<CGLayerRef> layer;
    };
    const CLayer layer(surface_.GetNativeContext());
    surface_.DrawLayer(layer, {10, 20});
    // Just the upper row is red. An upside-down layer would have painted row 21 instead.
    EXPECT_EQ(GetPainted(), C2DRectangle(10, 20, 4, 1));
    surface_.DrawLayerAlpha(layer, {10, 40}, 128);
    EXPECT_EQ(canvas_.At(10, 40), 0x80800000u);
}

TEST_F(CDrawSurfaceTest, AlignsTextInItsArea) {
    surface_.SetFont(MakeFont(20));
    const C2DRectangle area(10, 10, 80, 80);
    struct Case {
        EHorizontalAlignment horizontal;
        EVerticalAlignment vertical;
        int x, y; // of the capital's middle
    };
    // The capital has no descender, so at the bottom its middle is 9 pixels above the area's end
    // at 90, and at the top 8 pixels below its start.
    const Case cases[] = {{EHorizontalAlignment::Left, EVerticalAlignment::Top, 15, 18},
                          {EHorizontalAlignment::Center, EVerticalAlignment::Center, 50, 50},
                          {EHorizontalAlignment::Right, EVerticalAlignment::Bottom, 84, 81}};
    for (const Case& c : cases) {
        std::fill_n(canvas_.GetPixels(), 100 * 100, 0);
        surface_.DrawTextInRect("H", area, {true, false, c.vertical, c.horizontal});
        const C2DRectangle painted = GetPainted();
        EXPECT_NEAR(painted.GetLeft() + painted.GetWidth() / 2, c.x, 1.5);
        EXPECT_NEAR(painted.GetTop() + painted.GetHeight() / 2, c.y, 1.5);
    }
}

// Text at the area's top left, as its reader sees it.
TEST_F(CDrawSurfaceTest, TurnsTextWithinItsArea) {
    struct Case {
        float angle;
        C2DRectangle corner; // where a short text must lie
    };
    // Angles turn against the clock. At 90 degrees the text reads upwards, so its reader's top
    // left is the area's bottom left; 180 leads to the bottom right and 270 to the top right.
    for (const Case& c :
         {Case{90, {10, 70, 25, 25}}, {180, {65, 65, 30, 25}}, {270, {65, 10, 25, 30}}}) {
        std::fill_n(canvas_.GetPixels(), 100 * 100, 0);
        surface_.SetFont(MakeFont(20, c.angle));
        surface_.DrawTextInRect("Hi", {10, 10, 80, 80}, kTopLeft);
        const C2DRectangle painted = GetPainted();
        // The intersection equals the painted box just when the box lies wholly within the corner.
        EXPECT_EQ(painted.Intersection(c.corner), painted)
            << c.angle << ": " << painted.GetLeft() << " " << painted.GetTop();
    }
    // An angle that is no number must not keep the call from returning; what it paints is left
    // open.
    surface_.SetFont(MakeFont(20, NAN));
    surface_.DrawTextInRect("Hi", {10, 10, 80, 80}, kTopLeft);
}

TEST_F(CDrawSurfaceTest, MeasuresTheBoxAroundTurnedText) {
    surface_.SetFont(MakeFont(20));
    const C2DSize size = surface_.GetTextSize("Feedback");
    EXPECT_NEAR(size.GetWidth(), 67, 2);
    EXPECT_NEAR(size.GetHeight(), 17, 1);
    surface_.SetFont(MakeFont(20, 90));
    EXPECT_EQ(surface_.GetTextSize("Feedback"), C2DSize(size.GetHeight(), size.GetWidth()));
    surface_.SetFont(MakeFont(20, 45));
    // The box around a rectangle turned by 45 degrees is a square with the side (width + height) /
    // sqrt(2), here about (67 + 17) * 0.707, rounded to the nearest pixel.
    const int side = static_cast<int>((size.GetWidth() + size.GetHeight()) * M_SQRT1_2 + 0.5);
    EXPECT_EQ(surface_.GetTextSize("Feedback"), C2DSize(side, side));
    EXPECT_EQ(surface_.GetTextSizeForOptions("Feedback", {}, 0), C2DSize());
    EXPECT_EQ(surface_.GetTextSize(nullptr), C2DSize());
    // The byte 0xFF never occurs in UTF-8, so this is no readable text and has no size, like a
    // null pointer.
    EXPECT_EQ(surface_.GetTextSize("\xFF"), C2DSize());

    const CFont font = MakeFont(20);
    EXPECT_EQ(MeasureText("Feedback", kTopLeft, 0, &font, nullptr), size);
    // The surface still has the font turned by 45 degrees, so the font passed in must win over it.
    EXPECT_EQ(MeasureText("Feedback", kTopLeft, 0, &font, &surface_), size);
    EXPECT_EQ(MeasureText("Feedback", kTopLeft, 0, nullptr, nullptr), C2DSize());
}

TEST_F(CDrawSurfaceTest, FillsTheBackgroundOfTextOnlyWhenAsked) {
    surface_.SetFillColor({255, 0, 0});
    surface_.SetTransparentTextBackground(false);
    surface_.DrawText("x", {10, 10}); // no font yet
    EXPECT_EQ(canvas_.CountOf(0), 100 * 100);
    surface_.SetFont(MakeFont(20));
    // A space leaves no ink, so whatever is painted is the background, which must be as large as
    // the measured text.
    surface_.DrawText(" ", {10, 10});
    EXPECT_EQ(GetPainted(), C2DRectangle(C2DPoint(10, 10), surface_.GetTextSize(" ")));
    surface_.SetTransparentTextBackground(true);
    surface_.DrawText(" ", {50, 50});
    EXPECT_EQ(canvas_.At(51, 51), 0u);
}

TEST_F(CDrawSurfaceTest, ShowsTextsWhoseFontHasNoReadableName) {
    surface_.SetFont(GetDefaultFont());
    const C2DSize size = surface_.GetTextSize("Rate");
    CFont font;
    // These bytes are not valid UTF-8. The literal is split because the letter e would otherwise
    // be read as part of the hexadecimal escape.
    font.SetName("Gr\xF6\xDF"
                 "e");
    surface_.SetFont(font);
    EXPECT_EQ(surface_.GetTextSize("Rate"), size);
    surface_.DrawText("Rate", {10, 10});
    EXPECT_LT(canvas_.CountOf(0), 100 * 100);
}

TEST_F(CDrawSurfaceTest, DrawsTextInPlainPixelsOnRequest) {
    CFont font = MakeFont(20);
    font.SetQuality(EFontQuality::NotAntialiased);
    surface_.SetFont(font);
    surface_.SetPenColor({255, 0, 0});
    surface_.DrawText("Sos", {10, 10});
    EXPECT_GT(canvas_.CountOf(kRed), 30);
    // Red and untouched pixels together make up the whole canvas, so no pixel has a shade in
    // between.
    EXPECT_EQ(canvas_.CountOf(kRed) + canvas_.CountOf(0), 100 * 100);
}

} // namespace
} // namespace Vantor::Graphics
