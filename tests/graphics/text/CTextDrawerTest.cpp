/*
 * Checks how text is shortened to a length and how a text drawer uses this to fit its text into
 * its width. A recording surface replaces real drawing: it counts a byte as one unit of width, so
 * widths in these tests read as numbers of bytes. The drawer follows its text value, remembers the
 * fitted text until something changes, and announces redraws. Its automatic size and its
 * background are checked with measured text and a real canvas.
 */
#include "graphics/text/CTextDrawer.h"

#include "foundation/Core/values/TValue.h"
#include "graphics/surfaces/CDrawSurface.h"
#include "graphics/text/CFont.h"
#include "graphics/text/TextFitting.h"
#include "tests/graphics/CRedrawCounter.h"
#include "tests/graphics/Pictures.h"

#include <gtest/gtest.h>

namespace Vantor::Graphics {
namespace {

using Core::C2DRectangle;
using Core::C2DSize;

TEST(AbbreviateText, LeavesOutWhatIsNeededLeast) {
    struct Case {
        const char* text;
        int maxLength;
        const char* result;
    };
    // The length counts bytes. Spaces go first, starting with the last one, then small vowels from
    // the end: "Feedback Level" at 10 loses its space, both vowels of "Level" and the "a". If that
    // is not enough, further letters go. A character of two bytes is kept or dropped as a whole,
    // so a limit of 5 leaves 4 bytes.
    const Case cases[] = {
        {"Dry Mix Level", 13, "Dry Mix Level"},
        {"Dry Mix Level", 99, "Dry Mix Level"},
        {"Dry Mix Level", 12, "Dry MixLevel"},
        {"Dry Mix Level", 11, "DryMixLevel"},
        {"Feedback Level", 10, "FeedbckLvl"},
        {"Coffee", 4, "Coff"},
        {"Feedback", 4, "Fdbk"},
        {"Rate (Hz)", 5, "Rt(H)"},
        {"MIDI", 3, "MID"},
        {"a.b. c", 3, "abc"},
        {"Lo - Hi", 1, "L"},
        {"Dry", 0, ""},
        {"Dry", -5, ""},
        {"", 5, ""},
        {"\xC3\x96\xC3\x96\xC3\x96", 5, "\xC3\x96\xC3\x96"}, // whole characters only
    };
    for (const Case& c : cases)
        EXPECT_STREQ(AbbreviateText(c.text, c.maxLength).GetString(), c.result)
            << c.text << " " << c.maxLength;
}

TEST(AbbreviateText, IsQuickOnALongWord) {
    // Nearly a million letters have to go, which would take far too long if each removal moved the
    // rest of the text.
    const std::string word(1000000, 'a');
    EXPECT_EQ(AbbreviateText(word.c_str(), 10).GetLength(), 10);
}

/// Records what a drawer draws; as wide as the text has bytes.
class CTextRecorder : public CDrawSurface {
public:
    // Needs no native context, because measuring and drawing text are both overridden.
    CTextRecorder() : CDrawSurface(nullptr) {}
    C2DSize GetTextSize(const char* text) const override {
        ++measured;
        return {static_cast<int>(std::strlen(text)), 10};
    }
    void DrawTextInRect(const char* text, const C2DRectangle&, const CTextOptions&) override {
        drawn = text;
    }

    // Changed while measuring, which is a const method.
    mutable int measured = 0;
    // Starts empty, so an empty result may also mean that nothing was drawn.
    std::string drawn;
};

std::string DrawFitted(const char* text, int width, EFitText mode) {
    const Core::TValue<const char*> value(text);
    CTextDrawer drawer(value);
    // Comes before the size is set, as a drawer otherwise takes the size of its text.
    drawer.SetAutoSize(false);
    drawer.SetSize({width, 10});
    drawer.SetFitTextMode(mode);
    CTextRecorder surface;
    drawer.Draw(surface, nullptr);
    // Halving the range finds the fitting length among 100000 bytes in about 17 steps; trying one
    // length after the other would exceed this limit.
    EXPECT_LT(surface.measured, 25);
    return surface.drawn;
}

TEST(CTextDrawer, FitsItsText) {
    EXPECT_EQ(DrawFitted("Hello", 3, EFitText::None), "Hello");
    EXPECT_EQ(DrawFitted("Hello", 5, EFitText::Truncate), "Hello");
    EXPECT_EQ(DrawFitted("Hello", 4, EFitText::Truncate), "Hell");
    EXPECT_EQ(DrawFitted("Hello", 1, EFitText::Truncate), "H");
    EXPECT_EQ(DrawFitted("Hello", 0, EFitText::Truncate), "");
    EXPECT_EQ(DrawFitted("Feedback Level", 10, EFitText::Abbreviate), "FeedbckLvl");
    EXPECT_EQ(DrawFitted("\xC3\xB6\xC3\xB6", 3, EFitText::Truncate), "\xC3\xB6");
    EXPECT_EQ(DrawFitted(std::string(100000, 'a').c_str(), 50, EFitText::Truncate).size(), 50u);
}

TEST(CTextDrawer, FitsAgainOnlyAfterAChange) {
    Core::TValue<const char*> text("Feedback");
    CTextDrawer drawer(text);
    drawer.SetAutoSize(false);
    drawer.SetSize({4, 10});
    drawer.SetFitTextMode(EFitText::Truncate);
    CTextRecorder surface;
    const auto draw = [&] {
        // Reset before each drawing, so the count belongs to the latest one alone.
        surface.measured = 0;
        drawer.Draw(surface, nullptr);
        return surface.drawn;
    };
    EXPECT_EQ(draw(), "Feed");
    EXPECT_EQ(draw(), "Feed");
    // The second drawing used the remembered text without measuring again.
    EXPECT_EQ(surface.measured, 0);
    // Text, size and mode are changed in turn, and each change alone must discard the remembered
    // text.
    text.SetValue("Rates");
    EXPECT_EQ(draw(), "Rate");
    drawer.SetSize({3, 10});
    EXPECT_EQ(draw(), "Rat");
    drawer.SetFitTextMode(EFitText::Abbreviate);
    EXPECT_EQ(draw(), "Rts");
}

TEST(CTextDrawer, TakesTheSizeOfItsText) {
    Core::TValue<const char*> text("Rate");
    CTextDrawer drawer(text);
    const C2DSize size = drawer.GetSize();
    EXPECT_EQ(size, drawer.MeasureText(0, nullptr));
    EXPECT_GT(size.GetWidth(), 20);

    CRedrawCounter redraws;
    drawer.GetRedrawEvent().Connect(&redraws);
    // This is the colour the drawer already has, so no redraw is announced.
    drawer.SetTextColor({0, 0, 0});
    EXPECT_EQ(redraws.count, 0);
    drawer.SetTextColor({1, 0, 0});
    EXPECT_EQ(redraws.count, 1);
    EXPECT_EQ(redraws.last, C2DRectangle(Core::C2DPoint(), size));

    text.SetValue("Rate and Depth");
    // The new text also changes the size, yet it leads to a single redraw.
    EXPECT_EQ(redraws.count, 2);
    EXPECT_GT(drawer.GetSize().GetWidth(), 2 * size.GetWidth());
    // From here on the width follows the text while the height stays, even with a font of size 40.
    drawer.SetAutoSize(true, false);
    CFont large;
    large.SetSize(40);
    drawer.SetFont(large);
    EXPECT_EQ(drawer.GetSize().GetHeight(), size.GetHeight());
    drawer.SetTextOptions({});
    // With default options and no width to fill, the text measures as empty, so the width becomes
    // 0.
    EXPECT_EQ(drawer.GetSize(), C2DSize(0, size.GetHeight()));
}

TEST(CTextDrawer, FillsItsBackgroundUnlessTransparent) {
    // An empty text leaves the background as the one thing that can be painted: 4 * 4 = 16 pixels,
    // or none of the 36 when transparent.
    const Core::TValue<const char*> text("");
    CTextDrawer drawer(text);
    drawer.SetAutoSize(false);
    drawer.SetSize({4, 4});
    drawer.SetBackgroundColor({0, 0, 255});
    const CCanvas canvas(6, 6);
    drawer.SetTransparentBackground(true);
    EXPECT_TRUE(drawer.IsTransparent());
    drawer.Draw(*canvas.GetDrawSurface(), nullptr);
    EXPECT_EQ(canvas.CountOf(0), 36);
    drawer.SetTransparentBackground(false);
    drawer.Draw(*canvas.GetDrawSurface(), nullptr);
    EXPECT_EQ(canvas.CountOf(0xFF0000FF), 16);
}

} // namespace
} // namespace Vantor::Graphics
