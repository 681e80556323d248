/*
 * Turns font names into faces that fontconfig knows and keeps each, with its size and its bold and
 * italic traits, in an immutable CTFont. A name is looked up among the installed fonts first and
 * gets a substitute when nothing there has it; the system font skips that search and takes a fixed
 * family. Unusable sizes are settled in the constructor, so the functions that create fonts need
 * not check them.
 */
#include "platform/quartz/Font.h"

#include "platform/corefoundation/String.h"

#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <optional>
#include <string_view>

namespace {

const platform::Registered<CTFont> registered;

constexpr double kDefaultSize = 12;
constexpr double kSystemFontSize = 13;
constexpr char kSystemFamily[] = "DejaVu Sans";

// Larger letters fill any screen and cost memory without bound.
constexpr double kLargestSize = 1000;

struct Face {
    std::string family;
    CTFontSymbolicTraits traits = 0;
};

struct PatternDeleter {
    void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
};
using Pattern = std::unique_ptr<FcPattern, PatternDeleter>;

const FcChar8* Bytes(const std::string& text) {
    return reinterpret_cast<const FcChar8*>(text.c_str());
}

Face ReadFace(FcPattern* pattern) {
    Face face;
    FcChar8* family = nullptr;
    if (FcPatternGetString(pattern, FC_FAMILY, 0, &family) == FcResultMatch)
        face.family = reinterpret_cast<const char*>(family);
    // A property that the pattern lacks leaves its variable alone, so such a face counts as
    // upright and regular.
    int slant = FC_SLANT_ROMAN;
    FcPatternGetInteger(pattern, FC_SLANT, 0, &slant);
    if (slant != FC_SLANT_ROMAN) face.traits |= kCTFontItalicTrait;
    int weight = FC_WEIGHT_REGULAR;
    FcPatternGetInteger(pattern, FC_WEIGHT, 0, &weight);
    if (weight >= FC_WEIGHT_DEMIBOLD) face.traits |= kCTFontBoldTrait;
    return face;
}

// The installed face whose property (family, full name, PostScript name) is the name.
std::optional<Face> FindInstalled(const char* property, const std::string& name) {
    const Pattern wanted(FcPatternCreate());
    FcPatternAddString(wanted.get(), property, Bytes(name));
    FcObjectSet* properties =
        FcObjectSetBuild(FC_FAMILY, FC_SLANT, FC_WEIGHT, static_cast<char*>(nullptr));
    FcFontSet* found = FcFontList(nullptr, wanted.get(), properties);
    FcObjectSetDestroy(properties);
    std::optional<Face> face;
    // Several faces can share the name; the first one listed stands for them all.
    if (found && found->nfont > 0) face = ReadFace(found->fonts[0]);
    if (found) FcFontSetDestroy(found);
    return face;
}

// What the system uses in place of a family that is not installed.
std::string FindSubstitute(const std::string& family) {
    const Pattern wanted(FcPatternCreate());
    if (!family.empty()) FcPatternAddString(wanted.get(), FC_FAMILY, Bytes(family));
    // Both substitutions must come before the match: the first applies the configured rules, the
    // second fills in what is still unset, and FcFontMatch expects a pattern prepared this way.
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result;
    const Pattern match(FcFontMatch(nullptr, wanted.get(), &result));
    return match ? ReadFace(match.get()).family : kSystemFamily;
}

Face FindFace(const std::string& name) {
    if (name.empty()) return {FindSubstitute(name), 0};
    // The face listed first for a family can have any style, even bold, so its traits are dropped.
    // A full or PostScript name means one style, whose traits are kept.
    if (const auto face = FindInstalled(FC_FAMILY, name)) return {face->family, 0};
    for (const char* property : {FC_FULLNAME, FC_POSTSCRIPT_NAME})
        if (const auto face = FindInstalled(property, name)) return *face;

    // "Arial Bold" stands for the bold face of Arial's substitute.
    Face face;
    std::string family = name;
    const auto cut = [&](std::string_view style, CTFontSymbolicTraits trait) {
        if (!family.ends_with(style)) return;
        family.resize(family.size() - style.size());
        face.traits |= trait;
    };
    // The slant is cut before the weight because it stands last: "Arial Bold Italic" becomes
    // "Arial Bold", then "Arial", with both traits. The other way round, " Bold" would not be at
    // the end and would stay in the family.
    cut(" Italic", kCTFontItalicTrait);
    cut(" Oblique", kCTFontItalicTrait);
    cut(" Bold", kCTFontBoldTrait);
    face.family = FindSubstitute(family);
    return face;
}

} // namespace

// Zero, negative and NaN sizes become 12, and 5000 becomes 1000.
CTFont::CTFont(const std::string& family, double size, CTFontSymbolicTraits traits)
    : family(family), size(size > 0 ? std::min(size, kLargestSize) : kDefaultSize), traits(traits) {
}

CTFontRef CTFontCreateWithName(CFStringRef name, CGFloat size, const CGAffineTransform*) {
    const Face face = FindFace(platform::TextOf(name));
    return platform::Create<CTFont>(face.family, size, face.traits);
}

CTFontRef CTFontCreateUIFontForLanguage(CTFontUIFontType, CGFloat size, CFStringRef) {
    // Without a size this gives 13, not the 12 that the constructor would choose.
    return platform::Create<CTFont>(kSystemFamily, size > 0 ? size : kSystemFontSize, 0u);
}

CTFontRef CTFontCreateCopyWithSymbolicTraits(CTFontRef font, CGFloat size, const CGAffineTransform*,
                                             CTFontSymbolicTraits traits,
                                             CTFontSymbolicTraits mask) {
    if (!font) return nullptr;
    // Only the bits in the mask change: a bold font with italic in both traits and mask becomes
    // bold italic, and with traits 0 and bold in the mask it loses its bold.
    return platform::Create<CTFont>(font->family, size > 0 ? size : font->size,
                                    (font->traits & ~mask) | (traits & mask));
}

CFStringRef CTFontCopyFamilyName(CTFontRef font) {
    if (!font) return nullptr;
    return CFStringCreateWithCString(kCFAllocatorDefault, font->family.c_str(),
                                     kCFStringEncodingUTF8);
}

CGFloat CTFontGetSize(CTFontRef font) {
    return font ? font->size : 0;
}

CTFontSymbolicTraits CTFontGetSymbolicTraits(CTFontRef font) {
    return font ? font->traits : 0;
}
