/*
 * Turns font descriptions into Core Text fonts and back. A changed description only marks its font
 * object as pending; the native font is made at the next request, either directly or through the
 * manager, which shares one among equal keys. The manager holds weak references, so a native font
 * lives only as long as somebody else holds it.
 */
#include "graphics/text/CFont.h"

#include <CoreText/CoreText.h>

#include <utility>
#include <vector>

namespace Vantor::Graphics {

namespace {

// Skins give pixels at 96 an inch, the platform wants points.
constexpr double kPointsPerPixel = 0.75;

std::shared_ptr<CTFont> MakeShared(TNativeObject<CTFontRef> font) {
    // A shared pointer made from null and a deleter would still run the deleter, so null becomes
    // an empty pointer.
    if (!font) return nullptr;
    return {font.release(), CNativeObjectReleaser()};
}

TNativeObject<CTFontRef> CreateSystemFont() {
    return TNativeObject<CTFontRef>(
        CTFontCreateUIFontForLanguage(kCTFontSystemFontType, 0, nullptr));
}

std::string GetFamilyName(CTFontRef font) {
    const TNativeObject<CFStringRef> name(CTFontCopyFamilyName(font));
    if (!name) return {};
    constexpr CFStringEncoding kEncoding = kCFStringEncodingASCII;
    if (const char* text = CFStringGetCStringPtr(name.get(), kEncoding)) return text;
    // The direct pointer can be null even for a plain name, hence this copy. ASCII needs one byte
    // per character plus the terminator; a name with other characters comes out empty.
    std::vector<char> buffer(static_cast<size_t>(CFStringGetLength(name.get())) + 1);
    return CFStringGetCString(name.get(), buffer.data(), static_cast<CFIndex>(buffer.size()),
                              kEncoding)
               ? buffer.data()
               : std::string();
}

} // namespace

bool IsSameFont(const IFontDescription& one, const IFontDescription& other) {
    return Core::StringsEqual(one.GetName(), other.GetName()) && one.GetSize() == other.GetSize() &&
           one.GetWeight() == other.GetWeight() && one.IsItalic() == other.IsItalic() &&
           one.GetAngle() == other.GetAngle();
}

std::shared_ptr<CTFont> CFontManager::Acquire(const IFontDescription& description) {
    // The angle is not in the key, so fonts that differ only in it share one native font.
    std::weak_ptr<CTFont>& known = fonts_[{description.GetName(), description.GetSize(),
                                           description.GetWeight(), description.IsItalic()}];
    if (auto font = known.lock()) return font;
    auto font = MakeShared(CreateNativeFont(description));
    known = font;
    // The new entry survives because font still holds it. Entries of released fonts go, and so
    // does one whose font could not be made.
    std::erase_if(fonts_, [](const auto& entry) { return entry.second.expired(); });
    return font;
}

CTFontRef CFontBase::GetNativeFont() const {
    if (isPending_) {
        native_ = MakeNativeFont();
        // Cleared after a failure too: null is then returned until the description changes.
        isPending_ = false;
    }
    return native_.get();
}

std::shared_ptr<CTFont> CFontBase::DetachNativeFont() {
    GetNativeFont();
    return std::move(native_);
}

CFont::CFont(TNativeObject<CTFontRef> native) {
    if (native) ReadFontDescription(native.get(), *this);
    // Must come last: the setters used above mark the font as pending, and attaching clears that.
    AttachNativeFont(MakeShared(std::move(native)));
}

CFont::CFont(const IFontDescription& description) {
    CopyFrom(description);
    // CopyFrom skips a description that equals the defaults, so the mark is set here in any case.
    OnChanged();
}

std::unique_ptr<IFont> CFont::Clone() const {
    return std::make_unique<CFont>(*this);
}

std::shared_ptr<CTFont> CFont::MakeNativeFont() const {
    return MakeShared(CreateNativeFont(*this));
}

CSharedFont::CSharedFont(CFontManager& manager, const IFontDescription& description)
    : CSharedFont(manager) {
    CopyFrom(description);
}

CFontManager& GetFontManager() {
    static CFontManager manager;
    return manager;
}

const IFont& GetDefaultFont() {
    static const CSharedFont font(GetFontManager(), CFont(CreateSystemFont()));
    font.GetNativeFont(); // held for all that use it later
    return font;
}

TNativeObject<CTFontRef> CreateNativeFont(const IFontDescription& description) {
    const auto name = CreateNativeString(description.GetName());
    if (!name) return nullptr;
    // A size of 16 pixels is requested as 12 points.
    TNativeObject<CTFontRef> font(
        CTFontCreateWithName(name.get(), description.GetSize() * kPointsPerPixel, nullptr));
    CTFontSymbolicTraits traits = 0;
    if (description.GetWeight() == kBoldWeight) traits |= kCTFontBoldTrait;
    if (description.IsItalic()) traits |= kCTFontItalicTrait;
    if (!font || !traits) return font;
    TNativeObject<CTFontRef> variant(
        CTFontCreateCopyWithSymbolicTraits(font.get(), 0, nullptr, traits, traits));
    // If no bold or italic variant can be made, the plain font serves instead.
    return variant ? std::move(variant) : std::move(font);
}

void ReadFontDescription(CTFontRef font, IFontDescription& description) {
    const CTFontSymbolicTraits traits = CTFontGetSymbolicTraits(font);
    description.SetName(GetFamilyName(font).c_str());
    description.SetWidth(0);
    // 12 points give 16 pixels; 13 give 17.33, kept as 17.
    description.SetSize(TruncateToInt(CTFontGetSize(font) / kPointsPerPixel));
    description.SetQuality(EFontQuality::ClearType);
    description.SetWeight(traits & kCTFontBoldTrait ? kBoldWeight : kNormalWeight);
    description.SetItalic((traits & kCTFontItalicTrait) != 0);
    description.SetUnderline(false);
    description.SetStrikeOut(false);
    description.SetAngle(0);
}

} // namespace Vantor::Graphics
