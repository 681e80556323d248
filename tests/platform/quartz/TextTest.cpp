#include "platform/corefoundation/String.h"
#include "platform/quartz/Color.h"
#include "platform/quartz/Context.h"
#include "platform/quartz/Font.h"
#include "platform/quartz/TypesetText.h"

#include <ApplicationServices/ApplicationServices.h>
#include <fontconfig/fontconfig.h>
#include <gtest/gtest.h>

#include <thread>

using platform::Ref;

namespace {

Ref<CTFont> CreateFont(const char* name, double size) {
    const auto text = Ref<const CFString>::Adopt(
        CFStringCreateWithCString(kCFAllocatorDefault, name, kCFStringEncodingUTF8));
    return Ref<CTFont>::Adopt(CTFontCreateWithName(text, size, nullptr));
}

Ref<CTLine> CreateLine(const char* text, CTFont* font, int underline = 0) {
    const auto string = Ref<const CFString>::Adopt(
        CFStringCreateWithCString(kCFAllocatorDefault, text, kCFStringEncodingUTF8));
    const auto space = Ref<CGColorSpace>::Adopt(CGColorSpaceCreateDeviceRGB());
    const CGFloat components[] = {1, 0, 0, 1};
    const auto red = Ref<CGColor>::Adopt(CGColorCreate(space, components));
    const auto style = Ref<const CFNumber>::Adopt(
        CFNumberCreate(kCFAllocatorDefault, kCFNumberIntType, &underline));
    const void* keys[] = {kCTFontAttributeName, kCTForegroundColorAttributeName,
                          kCTUnderlineStyleAttributeName};
    const void* values[] = {font, red.Get(), style.Get()};
    const auto attributes = Ref<const CFDictionary>::Adopt(
        CFDictionaryCreate(kCFAllocatorDefault, keys, values, 3, &kCFTypeDictionaryKeyCallBacks,
                           &kCFTypeDictionaryValueCallBacks));
    const auto attributed = Ref<const CFAttributedString>::Adopt(
        CFAttributedStringCreate(kCFAllocatorDefault, string, attributes));
    return Ref<CTLine>::Adopt(CTLineCreateWithAttributedString(attributed));
}

TEST(TextDeathTest, WithoutAnyFontTextsAreEmpty) {
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // a new process, which has seen no font
    const auto measure = [] {
        FcConfigSetCurrent(FcConfigCreate());
        const auto line = CreateLine("Depth", CreateFont("Arial", 12));
        _exit(CTLineGetTypographicBounds(line, nullptr, nullptr, nullptr) == 0 ? 0 : 1);
    };
    EXPECT_EXIT(measure(), testing::ExitedWithCode(0), "");
}

TEST(Font, FindsFacesByFamilyAndByFullName) {
    struct Case {
        const char* name;
        const char* family;
        CTFontSymbolicTraits traits;
    };
    const Case cases[] = {
        {"Liberation Sans", "Liberation Sans", 0},
        {"Liberation Sans Bold", "Liberation Sans", kCTFontBoldTrait},
        {"LiberationSans-Italic", "Liberation Sans", kCTFontItalicTrait},
        {"Arial", "Liberation Sans", 0},
        {"Arial Bold", "Liberation Sans", kCTFontBoldTrait},
        {"Arial Bold Italic", "Liberation Sans", kCTFontBoldTrait | kCTFontItalicTrait},
        {"Times New Roman", "Liberation Serif", 0},
    };
    const auto familyOf = [](CTFontRef font) {
        return platform::TextOf(Ref<const CFString>::Adopt(CTFontCopyFamilyName(font)));
    };
    for (const Case& c : cases) {
        const auto font = CreateFont(c.name, 12);
        EXPECT_EQ(familyOf(font), c.family) << c.name;
        EXPECT_EQ(CTFontGetSymbolicTraits(font), c.traits) << c.name;
    }
    // Each desktop has its own.
    const std::string standard = familyOf(CreateFont("sans-serif", 12));
    for (const char* unknown : {"No Such Font 55", ""})
        EXPECT_EQ(familyOf(CreateFont(unknown, 12)), standard);
}

TEST(Font, KeepsSizesUsable) {
    EXPECT_EQ(CTFontGetSize(CreateFont("Arial", 9.75)), 9.75);
    EXPECT_EQ(CTFontGetSize(CreateFont("Arial", 0)), 12);
    EXPECT_EQ(CTFontGetSize(CreateFont("Arial", -1)), 12);
    EXPECT_EQ(CTFontGetSize(CreateFont("Arial", 1e9)), 1000);
    const auto bold = Ref<CTFont>::Adopt(CTFontCreateCopyWithSymbolicTraits(
        CreateFont("Arial", 14), 0, nullptr, kCTFontBoldTrait, kCTFontBoldTrait));
    EXPECT_EQ(CTFontGetSize(bold), 14);
    EXPECT_EQ(CTFontGetSymbolicTraits(bold), kCTFontBoldTrait);
}

TEST(Line, MeasuresWithoutAContext) {
    const auto font = CreateFont("Liberation Sans", 100);
    double ascent = 0, descent = 0, leading = 0;
    // The width of an "i" is 455 of the font's 2048 units, and so on.
    EXPECT_NEAR(CTLineGetTypographicBounds(CreateLine("i", font), &ascent, &descent, &leading),
                100 * 455 / 2048.0, 0.1);
    EXPECT_NEAR(ascent, 100 * 1854 / 2048.0, 0.1);
    EXPECT_NEAR(descent, 100 * 434 / 2048.0, 0.1);
    EXPECT_GE(leading, 0);
    EXPECT_EQ(CTLineGetTypographicBounds(CreateLine("", font), &ascent, &descent, nullptr), 0);
    EXPECT_EQ(ascent, 0);

    // Breaks don't start a second line.
    CTLineGetTypographicBounds(CreateLine("a\nb", font), &ascent, &descent, nullptr);
    EXPECT_LT(ascent + descent, 120);
}

// A skin may name any text: what no screen shows must not cost time or memory.
TEST(Line, EndsWhereNobodySeesIt) {
    const auto font = CreateFont("Liberation Sans", 12);
    std::string umlauts = "x";
    for (int i = 0; i < 1000000; ++i)
        umlauts += "\xC3\x96";
    EXPECT_GT(
        CTLineGetTypographicBounds(CreateLine(umlauts.c_str(), font), nullptr, nullptr, nullptr),
        10000);
    EXPECT_LT(platform::quartz::Typeset(umlauts, *font.Get())->runs.at(0).glyphs.size(), 5000u);
}

TEST(Line, IsLaidOutOnce) {
    const auto font = CreateFont("Liberation Sans", 12);
    const auto first = platform::quartz::Typeset("Feedback", *font.Get());
    EXPECT_EQ(platform::quartz::Typeset("Feedback", *CreateFont("Arial", 12).Get()), first);
    EXPECT_NE(platform::quartz::Typeset("Feedback", *CreateFont("Arial", 13).Get()), first);
    for (int i = 0; i < 1000; ++i)
        platform::quartz::Typeset(std::to_string(i), *font.Get());
    EXPECT_NE(platform::quartz::Typeset("Feedback", *font.Get()), first);
}

struct Canvas {
    Canvas() {
        const auto space = Ref<CGColorSpace>::Adopt(CGColorSpaceCreateDeviceRGB());
        context = Ref<CGContext>::Adopt(
            CGBitmapContextCreate(pixels.data(), 40, 40, 8, 160, space,
                                  kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little));
        CGContextSetTextMatrix(context, CGAffineTransformMake(1, 0, 0, -1, 0, 0));
        CGContextTranslateCTM(context, 0, 40);
        CGContextScaleCTM(context, 1, -1);
    }

    // Left, top, right and bottom of all that was painted.
    std::array<int, 4> Painted() const {
        std::array<int, 4> box{40, 40, -1, -1};
        for (int i = 0; i < 1600; ++i) {
            if (pixels[static_cast<size_t>(i)] == 0) continue;
            box = {std::min(box[0], i % 40), std::min(box[1], i / 40), std::max(box[2], i % 40),
                   std::max(box[3], i / 40)};
        }
        return box;
    }

    std::vector<uint32_t> pixels = std::vector<uint32_t>(1600);
    Ref<CGContext> context;
};

TEST(Line, DrawsUprightFromTheTextPosition) {
    const auto font = CreateFont("Liberation Sans", 30);
    Canvas canvas;
    CGContextSetTextPosition(canvas.context, 5, 30);
    CTLineDraw(CreateLine("L", font), canvas.context);
    const auto [left, top, right, bottom] = canvas.Painted();
    EXPECT_NEAR(left, 7, 1);
    EXPECT_NEAR(top, 9, 1);
    EXPECT_EQ(bottom, 29); // the row above the baseline
    // The foot of the letter is at the bottom.
    EXPECT_EQ(canvas.pixels[28 * 40 + 16], 0xFFFF0000);
    EXPECT_EQ(canvas.pixels[12 * 40 + 16], 0u);

    const CGRect ink = CTLineGetImageBounds(CreateLine("L", font), canvas.context);
    EXPECT_NEAR(ink.size.height, bottom - top + 1, 1.5);
    EXPECT_NEAR(ink.size.width, right - left + 1, 1.5);
}

TEST(Line, UnderlinesAndFollowsTheTransformation) {
    const auto font = CreateFont("Liberation Sans", 20);
    Canvas canvas;
    CGContextTranslateCTM(canvas.context, 20, 20);
    CGContextRotateCTM(canvas.context, 3.14159265358979 / 2); // reads downwards
    CGContextSetTextPosition(canvas.context, 0, 0);
    CTLineDraw(CreateLine(" ", font, 1), canvas.context);
    const auto [left, top, right, bottom] = canvas.Painted();
    EXPECT_LT(right, 20);
    EXPECT_GT(left, 14);
    EXPECT_NEAR(top, 20, 1);
    EXPECT_GT(bottom, 23);
}

// Two editors may live on threads of their own. The thread sanitizer cannot judge it: the libraries
// below are not made for it.
TEST(Line, MayComeFromAnyThread) {
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t) {
        threads.emplace_back([] {
            const auto font = CreateFont("Liberation Sans", 12);
            Canvas canvas;
            CGContextSetTextPosition(canvas.context, 0, 30);
            for (int i = 0; i < 200; ++i)
                CTLineDraw(CreateLine(std::to_string(i % 50).c_str(), font), canvas.context);
            EXPECT_GT(canvas.Painted()[2], 5);
        });
    }
    for (std::thread& thread : threads)
        thread.join();
}

} // namespace
