#pragma once

#include <CoreText/CTFont.h>

#include <memory>

namespace Vantor::Graphics {

enum class EFontQuality { Default, Antialiased, ClearType, NotAntialiased };

inline constexpr int kNormalWeight = 400;
inline constexpr int kBoldWeight = 700;

/// What skins and dialogs say about a font. Only the exact bold weight is bold; width and
/// strike-out are kept but not drawn.
class IFontDescription {
public:
    virtual ~IFontDescription() = default;

    /// A family or a font; null means "".
    virtual void SetName(const char* name) = 0;
    virtual const char* GetName() const = 0;
    /// 0: the width that follows from the size.
    virtual void SetWidth(int width) = 0;
    virtual int GetWidth() const = 0;
    /// In pixels at 96 an inch; 0: the default size.
    virtual void SetSize(int size) = 0;
    virtual int GetSize() const = 0;
    virtual void SetQuality(EFontQuality quality) = 0;
    virtual EFontQuality GetQuality() const = 0;
    virtual void SetWeight(int weight) = 0;
    virtual int GetWeight() const = 0;
    virtual void SetItalic(bool isItalic) = 0;
    virtual bool IsItalic() const = 0;
    virtual void SetUnderline(bool isUnderlined) = 0;
    virtual bool IsUnderline() const = 0;
    virtual void SetStrikeOut(bool isStruckOut) = 0;
    virtual bool IsStrikeOut() const = 0;
    /// The text's rotation in degrees, counter-clockwise.
    virtual void SetAngle(float degrees) = 0;
    virtual float GetAngle() const = 0;
};

class IFont : public IFontDescription {
public:
    virtual std::unique_ptr<IFont> Clone() const = 0;
    /// Made when first asked for, and again after the description changed. Stays the font's own;
    /// null for a name that is no UTF-8.
    virtual CTFontRef GetNativeFont() const = 0;
};

} // namespace Vantor::Graphics
