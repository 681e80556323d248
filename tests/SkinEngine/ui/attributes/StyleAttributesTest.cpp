#include "SkinEngine/ui/attributes/StyleAttributes.h"

#include "SkinEngine/parser/CSkinFiles.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "foundation/Core/values/TValue.h"
#include "foundation/CoreUtilities/CMemMessageLog.h"
#include "graphics/text/CTextDrawer.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/system/ICursor.h"

#include <gtest/gtest.h>

#include <climits>

namespace Vantor::AppEngine {
namespace {

struct CAttributes : Containers::CNamedAttributes {
    CAttributes(std::initializer_list<std::pair<const char*, const char*>> attributes) {
        for (const auto& [name, value] : attributes)
            SetValue(name, value);
    }
};

TEST(StyleAttributes, SizesOfFontsAreAbsoluteOrRelativeToTheInheritedOne) {
    const struct {
        const char* name;
        const char* value;
        int size;
        int width;
    } cases[] = {{"font_size", "20", 20, 0},
                 {"font_size", "150%", 18, 9},
                 {"font_size", "+2", 14, 0},
                 {"font_size", "-20", 0, 0},
                 {"font_size", "+50%", 62, 0},
                 {"font_size", "large", 12, 6},
                 {"font_height", "50%", 6, 6},
                 {"font_height", "+50%", 18, 6},
                 {"font_height", "-20", -8, 6},
                 {"font_width", "-1", 12, 5},
                 {"font_height", "+2147483647", INT_MAX, 6}};
    for (const auto& [name, value, size, width] : cases) {
        Graphics::CFontDescription font;
        font.SetSize(12);
        font.SetWidth(6);
        ReadFontAttributes(font, CAttributes{{name, value}});
        EXPECT_EQ(font.GetSize(), size) << name << value;
        EXPECT_EQ(font.GetWidth(), width) << name << value;
    }
}

TEST(StyleAttributes, WhatAnElementDoesNotNameIsInherited) {
    const CTextStyle outer = ReadTextStyle({}, CAttributes{{"text_color", "#102030"},
                                                           {"font_weight", "bold"},
                                                           {"font_style", "italic"},
                                                           {"text_decoration", "underline"},
                                                           {"font_escapement", "90"}});
    const CTextStyle inner = ReadTextStyle(
        outer,
        CAttributes{{"text_color", "FFFFFF"}, {"font_weight", "600"}, {"font_style", "normal"}});
    EXPECT_EQ(inner.color, (Graphics::CColor{0x10, 0x20, 0x30}));
    EXPECT_EQ(inner.font.GetWeight(), Graphics::kBoldWeight);
    EXPECT_TRUE(inner.font.IsUnderline());
    EXPECT_EQ(inner.font.GetAngle(), 90);
    EXPECT_FALSE(inner.font.IsItalic());
    EXPECT_TRUE(outer.font.IsItalic());
}

TEST(StyleAttributes, TextsAreCentredOnOneLineUnlessToldOtherwise) {
    using enum Graphics::EVerticalAlignment;
    using Horizontal = Graphics::EHorizontalAlignment;
    const Core::TValue<const char*> text("text");
    Graphics::CTextDrawer drawer(text);
    ReadTextAttributes(drawer, CAttributes{{"text_h_align", "right"}, {"text_v_align", "top"}}, {});
    EXPECT_EQ(drawer.GetTextOptions(),
              (Graphics::CTextOptions{true, false, Top, Horizontal::Right}));
    ReadTextAttributes(drawer, CAttributes{{"text_h_align", "Left"}}, {});
    EXPECT_EQ(drawer.GetTextOptions(),
              (Graphics::CTextOptions{true, false, Center, Horizontal::Center}));
    EXPECT_TRUE(drawer.IsTransparent());
}

TEST(StyleAttributes, CursorsThatCannotBeHadAreWarnedOf) {
    const GUI::CNSAutoreleasePool pool;
    const CSkinFiles files;
    CoreUtilities::CMemMessageLog log;
    const auto read = [&](const char* value) {
        return ReadCursor(CAttributes{{"cursor", value}}, files, &log);
    };
    EXPECT_TRUE(read("system::hand"));
    EXPECT_FALSE(read(""));
    EXPECT_EQ(log.GetMessagesCount(), 0u);
    EXPECT_FALSE(read("system::Hand"));
    EXPECT_FALSE(read("missing.png"));
    EXPECT_EQ(log.GetMessagesCountOfKind(Core::kWarningMessage), 2u);
}

} // namespace
} // namespace Vantor::AppEngine
