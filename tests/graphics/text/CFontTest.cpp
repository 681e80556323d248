/*
 * Checks how font descriptions turn into native Core Text fonts and how those are kept and shared.
 * A description counts size in pixels, of which the native font gets three quarters as points.
 * Native fonts are made when first asked for, kept while the description still fits, and shared
 * through a manager by fonts that describe the same.
 */
#include "graphics/text/CFont.h"

#include <gtest/gtest.h>

namespace Vantor::Graphics {
namespace {

CFontDescription Describe(const char* name, int size, int weight = kNormalWeight) {
    CFontDescription description;
    description.SetName(name);
    description.SetSize(size);
    description.SetWeight(weight);
    return description;
}

TEST(CFont, BecomesTheNativeFontThatItDescribes) {
    CFont font(Describe("Liberation Sans", 16, 600));
    // 16 * 3 / 4 is 12. A weight of 600 does not yet bring the bold trait.
    EXPECT_EQ(CTFontGetSize(font.GetNativeFont()), 12);
    EXPECT_EQ(CTFontGetSymbolicTraits(font.GetNativeFont()), 0u);

    const CTFontRef native = font.GetNativeFont();
    // Setting the value it already has must not replace the native font.
    font.SetSize(16);
    EXPECT_EQ(font.GetNativeFont(), native);
    font.SetWeight(kBoldWeight);
    EXPECT_EQ(CTFontGetSymbolicTraits(font.GetNativeFont()), kCTFontBoldTrait);

    // The new font takes over a reference, so one is retained for it. Its description is read back
    // from the native font: 12 points become 16 again.
    const CFont read{TNativeObject<CTFontRef>(
        static_cast<CTFontRef>(const_cast<void*>(CFRetain(font.GetNativeFont()))))};
    EXPECT_STREQ(read.GetName(), "Liberation Sans");
    EXPECT_EQ(read.GetSize(), 16);
    EXPECT_EQ(read.GetWeight(), kBoldWeight);
    EXPECT_EQ(read.GetNativeFont(), font.GetNativeFont());

    // A name that is not valid UTF-8 leaves the font without a native one.
    font.SetName("\xFF");
    EXPECT_EQ(font.GetNativeFont(), nullptr);
}

TEST(CFont, HasNoNativeFontUntilItDescribesOne) {
    const CFont font;
    EXPECT_EQ(font.GetNativeFont(), nullptr);
    // The clone is built from the description and therefore gets a native font, though the
    // original has none.
    EXPECT_NE(font.Clone()->GetNativeFont(), nullptr);
}

TEST(CFontDescription, CopiesOnlyAnotherFont) {
    CFontDescription one = Describe("Arial", 12);
    CFontDescription other = one;
    other.SetUnderline(true);
    one.CopyFrom(other);
    // Underlining alone does not make another font, so nothing was copied. Once the angle differs
    // too, the whole description is taken, underline included.
    EXPECT_FALSE(one.IsUnderline());
    other.SetAngle(90);
    one.CopyFrom(other);
    EXPECT_TRUE(one.IsUnderline());
    EXPECT_EQ(one.GetAngle(), 90);
}

TEST(CSharedFont, SharesNativeFontsWhileTheyAreUsed) {
    CFontManager manager;
    const auto countUsers = [&](const CFontDescription& description) {
        // Acquiring adds a user for the moment of the call, which is subtracted again.
        return manager.Acquire(description).use_count() - 1;
    };
    const CFontDescription arial = Describe("Arial", 12);
    auto first = std::make_unique<CSharedFont>(manager, arial);
    CSharedFont second(manager, arial);
    second.SetUnderline(true);
    // Neither font has asked for its native font yet, so neither holds one.
    EXPECT_EQ(countUsers(arial), 0);
    EXPECT_EQ(first->GetNativeFont(), second.GetNativeFont());
    EXPECT_EQ(countUsers(arial), 2);
    const auto clone = first->Clone();
    EXPECT_EQ(clone->GetNativeFont(), first->GetNativeFont());
    first.reset();
    second.SetSize(13); // still holds the font it had
    // The users are now the second font and the clone. The second lets go when it next asks for
    // its native font, which leaves one.
    EXPECT_EQ(countUsers(arial), 2);
    EXPECT_NE(second.GetNativeFont(), clone->GetNativeFont());
    EXPECT_EQ(countUsers(arial), 1);
}

TEST(GetDefaultFont, DescribesTheSystemFont) {
    const IFont& font = GetDefaultFont();
    EXPECT_STRNE(font.GetName(), "");
    EXPECT_EQ(font.GetSize(), 17);
    // 17 pixels are 12.75 points, hence the tolerance around 13.
    EXPECT_NEAR(CTFontGetSize(font.GetNativeFont()), 13, 0.3);
    EXPECT_EQ(font.Clone()->GetNativeFont(), font.GetNativeFont());

    CSharedFont copy(GetFontManager());
    copy.CopyFromFont(font);
    EXPECT_EQ(copy.GetNativeFont(), font.GetNativeFont());
    copy.SetSize(14);
    EXPECT_EQ(CTFontGetSize(copy.GetNativeFont()), 10.5);
}

} // namespace
} // namespace Vantor::Graphics
