/*
 * Turns the attributes that describe an element's look into fonts, colours, text options, pen
 * styles and cursors. ReadTextStyle overrides an inherited style with what the attributes name,
 * and ReadTextAttributes puts a finished style into a text drawer together with fitting and
 * alignment. Words are looked up in keyword tables, where an unlisted word has the same effect as
 * a missing one. Font sizes pass through CFontLength, which works on the font as it stands at that
 * moment, so the order of steps in ReadFontAttributes matters.
 */
#include "SkinEngine/ui/attributes/StyleAttributes.h"

#include "SkinEngine/parser/CSkinFiles.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/ui/attributes/ReadKeyword.h"
#include "foundation/Containers/Attributes.h"
#include "foundation/Core/Numbers.h"
#include "graphics/text/CTextDrawer.h"
#include "gui/system/CCursor.h"

#include <algorithm>
#include <cstring>

namespace Vantor::AppEngine {

using Containers::IConstNamedAttributes;
using Containers::IsAttributeEqual;
using Graphics::IFontDescription;

namespace {

/// A size of a font as it was written: "12", "150%" or "+2".
struct CFontLength {
    // Gives nothing when StringToInt returns 0, and the caller then leaves the font alone. The
    // percent and plus or minus signs are looked for in the whole text, so "-2" becomes the number
    // -2 with isDifference set, and "+50%" sets both flags.
    static std::optional<CFontLength> Read(const IConstNamedAttributes& attributes,
                                           const char* name) {
        const char* text = attributes.GetValue(name);
        int number = 0;
        if (Core::StringToInt(text, number) == 0) return std::nullopt;
        return CFontLength{number, std::strchr(text, '%') != nullptr,
                           std::strpbrk(text, "+-") != nullptr};
    }

    // Multiplies as double because current * number could overflow an int. The fraction is cut
    // off: 75% of 15 is 11.25 and gives 11.
    int GetPercentOf(int current) const {
        return Core::TruncateToInt(1.0 * current * number / 100);
    }

    // With a current length of 12, "20" gives 20, "+2" gives 14, "150%" gives 18 and "+50%" gives
    // 12 + 6 = 18.
    int ApplyTo(int current) const {
        const int length = isPercent ? GetPercentOf(current) : number;
        return isDifference ? Core::TruncateToInt(1.0 * current + length) : length;
    }

    int number;
    bool isPercent;
    bool isDifference;
};

// A percentage keeps the proportions of the font; any other size returns to the natural ones.
void ApplyFontSize(IFontDescription& font, const CFontLength& size) {
    // A difference stops at 0: size 12 with "-20" would be -8 and becomes 0.
    if (size.isDifference) {
        font.SetSize(std::max(Core::TruncateToInt(1.0 * font.GetSize() + size.number), 0));
        font.SetWidth(0);
        return;
    }
    // From size 12 and width 6, "150%" leads to 18 and 9, while "20" leads to 20 and 0.
    font.SetSize(size.ApplyTo(font.GetSize()));
    font.SetWidth(size.isPercent ? size.GetPercentOf(font.GetWidth()) : 0);
}

Graphics::CTextOptions ReadTextOptions(const IConstNamedAttributes& attributes) {
    using Horizontal = Graphics::EHorizontalAlignment;
    using Vertical = Graphics::EVerticalAlignment;
    // Each option gets a value here. Without the attributes the text is a single line, has no word
    // break and is centred both ways; the flags change only for exactly "true".
    return {.singleLine = !IsAttributeEqual(attributes, "multiline", "true"),
            .wordBreak = IsAttributeEqual(attributes, "word_break", "true"),
            .verticalAlignment =
                ReadKeyword(attributes, "text_v_align", Vertical::Center,
                            {{"top", Vertical::Top}, {"bottom", Vertical::Bottom}}),
            .horizontalAlignment =
                ReadKeyword(attributes, "text_h_align", Horizontal::Center,
                            {{"left", Horizontal::Left}, {"right", Horizontal::Right}})};
}

// Expects the name without its prefix, and case counts: "Ibeam" is found, "ibeam" is not.
std::unique_ptr<GUI::ICursor> CreateNamedCursor(const char* name, Core::IMessageLog* log) {
    using enum GUI::ECursorKind;
    const auto kind = FindKeyword<GUI::ECursorKind>(name, {{"normal", Normal},
                                                           {"hand", Hand},
                                                           {"cross", Cross},
                                                           {"wait", Wait},
                                                           {"up", Up},
                                                           {"size", Size},
                                                           {"size_h", SizeHorizontal},
                                                           {"size_v", SizeVertical},
                                                           {"size_up_left", SizeUpLeft},
                                                           {"size_up_right", SizeUpRight},
                                                           {"no", No},
                                                           {"working", Working},
                                                           {"Ibeam", IBeam},
                                                           {"open_hand", OpenHand}});
    if (kind) return GUI::CreateSystemCursor(*kind);
    LogWarning(log, "'", name, "': unknown system cursor. Using default cursor instead.");
    return nullptr;
}

} // namespace

// Overrides the weight and underline of the default font, whatever they are there; the rest stays
// as that font has it.
CTextStyle::CTextStyle() : font(Graphics::GetFontManager(), Graphics::GetDefaultFont()) {
    font.SetWeight(Graphics::kNormalWeight);
    font.SetUnderline(false);
}

CTextStyle ReadTextStyle(CTextStyle inherited, const IConstNamedAttributes& attributes) {
    ReadFontAttributes(inherited.font, attributes);
    inherited.color = ReadColor(attributes, "text_color", inherited.color);
    return inherited;
}

void ReadFontAttributes(IFontDescription& font, const IConstNamedAttributes& attributes) {
    using enum Graphics::EFontQuality;
    if (const char* name = attributes.GetValue("font_face")) font.SetName(name);
    // "font_size" has to come before the next two, because it can reset the width to 0 and because
    // relative values apply to its result. With font_size="20" and font_width="8" the font ends at
    // 20 and 8; in the opposite order the width would be lost.
    if (const auto size = CFontLength::Read(attributes, "font_size")) ApplyFontSize(font, *size);
    if (const auto height = CFontLength::Read(attributes, "font_height"))
        font.SetSize(height->ApplyTo(font.GetSize()));
    if (const auto width = CFontLength::Read(attributes, "font_width"))
        font.SetWidth(width->ApplyTo(font.GetWidth()));
    // In this and the next three reads the font's present value is the default, so a missing or
    // unlisted word changes nothing.
    font.SetWeight(
        ReadKeyword(attributes, "font_weight", font.GetWeight(),
                    {{"bold", Graphics::kBoldWeight}, {"normal", Graphics::kNormalWeight}}));
    font.SetUnderline(ReadKeyword(attributes, "text_decoration", font.IsUnderline(),
                                  {{"underline", true}, {"none", false}}));
    font.SetItalic(ReadKeyword(attributes, "font_style", font.IsItalic(),
                               {{"italic", true}, {"normal", false}}));
    font.SetQuality(ReadKeyword(attributes, "font_quality", font.GetQuality(),
                                {{"cleartype", ClearType},
                                 {"anti_alias", Antialiased},
                                 {"no_anti_alias", NotAntialiased},
                                 {"default", Default}}));
    // Without this check a missing attribute would set the inherited angle back to 0.
    if (attributes.GetValue("font_escapement"))
        font.SetAngle(Containers::GetFloatAttribute(attributes, "font_escapement", 0));
}

void ReadTextAttributes(Graphics::CTextDrawer& drawer, const IConstNamedAttributes& attributes,
                        const CTextStyle& style) {
    using Graphics::EFitText;
    drawer.SetFont(style.font);
    drawer.SetTextColor(style.color);
    drawer.SetTransparentBackground(true);
    // Only a listed word changes the mode, otherwise the drawer keeps its own; the text options
    // below are overwritten on each call.
    if (const auto mode = FindKeyword<EFitText>(
            attributes.GetValue("fit_text"),
            {{"truncate", EFitText::Truncate}, {"abbreviate", EFitText::Abbreviate}}))
        drawer.SetFitTextMode(*mode);
    drawer.SetTextOptions(ReadTextOptions(attributes));
}

Graphics::CColor ReadColor(const IConstNamedAttributes& attributes, const char* name,
                           const Graphics::CColor& defaultColor) {
    const std::uint32_t bytes = Containers::GetColorAttribute(
        attributes, name, defaultColor.red, defaultColor.green, defaultColor.blue);
    // Red is in the lowest byte and blue in the third: 0x332211 gives red 0x11, green 0x22 and
    // blue 0x33. The casts cut off the bits above each byte.
    return {static_cast<std::uint8_t>(bytes), static_cast<std::uint8_t>(bytes >> 8),
            static_cast<std::uint8_t>(bytes >> 16)};
}

Graphics::EPenStyle ReadPenStyle(const IConstNamedAttributes& attributes, const char* name) {
    using enum Graphics::EPenStyle;
    return ReadKeyword(
        attributes, name, Solid,
        {{"dash", Dash}, {"dot", Dot}, {"dash_dot", DashDot}, {"dash_dot_dot", DashDotDot}});
}

std::unique_ptr<GUI::ICursor> ReadCursor(const IConstNamedAttributes& attributes,
                                         const CSkinFiles& files, Core::IMessageLog* log) {
    constexpr std::string_view kSystemPrefix = "system::";
    const char* text = Core::OrEmpty(attributes.GetValue("cursor"));
    if (!*text) return nullptr;
    // The prefix is found anywhere in the text, and what follows it is the name: "system::hand"
    // looks up "hand". data() can go to strstr because the view covers a whole literal, which ends
    // in a null character.
    if (const char* system = std::strstr(text, kSystemPrefix.data()))
        return CreateNamedCursor(system + kSystemPrefix.size(), log);

    const CSkinFiles::Path path = files.GetFileAttribute(attributes, "cursor");
    if (!path) return nullptr;
    auto cursor = GUI::CreateCursorFromFile(*path);
    if (!cursor)
        LogWarning(log, "'", *path, "': could not load cursor. Using default cursor instead.");
    return cursor;
}

} // namespace Vantor::AppEngine
