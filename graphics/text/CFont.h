#pragma once

#include "foundation/Core/CCharString.h"
#include "graphics/NativeObjects.h"
#include "graphics/text/IFont.h"

#include <map>
#include <memory>
#include <string>
#include <tuple>

namespace Vantor::Graphics {

/// The same letters at the same angle; quality, underline, strike-out and width don't count.
bool IsSameFont(const IFontDescription& one, const IFontDescription& other);

/// A description's values, behind whichever interface its users need.
template <class Interface>
class TFontDescription : public Interface {
public:
    TFontDescription() = default;

    void SetName(const char* name) override { Assign(name_, Core::CCharString(name)); }
    const char* GetName() const override { return name_; }
    void SetWidth(int width) override { Assign(width_, width); }
    int GetWidth() const override { return width_; }
    void SetSize(int size) override { Assign(size_, size); }
    int GetSize() const override { return size_; }
    void SetQuality(EFontQuality quality) override { Assign(quality_, quality); }
    EFontQuality GetQuality() const override { return quality_; }
    void SetWeight(int weight) override { Assign(weight_, weight); }
    int GetWeight() const override { return weight_; }
    void SetItalic(bool isItalic) override { Assign(isItalic_, isItalic); }
    bool IsItalic() const override { return isItalic_; }
    void SetUnderline(bool isUnderlined) override { Assign(isUnderlined_, isUnderlined); }
    bool IsUnderline() const override { return isUnderlined_; }
    void SetStrikeOut(bool isStruckOut) override { Assign(isStruckOut_, isStruckOut); }
    bool IsStrikeOut() const override { return isStruckOut_; }
    void SetAngle(float degrees) override { Assign(angle_, degrees); }
    float GetAngle() const override { return angle_; }

    /// Takes over all values, unless both are the same font already.
    void CopyFrom(const IFontDescription& other) {
        if (IsSameFont(*this, other)) return;
        name_ = other.GetName();
        width_ = other.GetWidth();
        size_ = other.GetSize();
        quality_ = other.GetQuality();
        weight_ = other.GetWeight();
        isItalic_ = other.IsItalic();
        isUnderlined_ = other.IsUnderline();
        isStruckOut_ = other.IsStrikeOut();
        angle_ = other.GetAngle();
        OnChanged();
    }

protected:
    virtual void OnChanged() {}

private:
    template <class T>
    void Assign(T& member, const T& value) {
        if (member == value) return;
        member = value;
        OnChanged();
    }

    Core::CCharString name_;
    int width_ = 0;
    int size_ = 0;
    EFontQuality quality_ = EFontQuality::Antialiased;
    int weight_ = kNormalWeight;
    bool isItalic_ = false;
    bool isUnderlined_ = false;
    bool isStruckOut_ = false;
    float angle_ = 0;
};

using CFontDescription = TFontDescription<IFontDescription>;

/// Native fonts in use, one for all descriptions that need the same one. User-interface thread
/// only.
class CFontManager {
public:
    /// The font lives as long as somebody holds it; null for a name that is no UTF-8.
    std::shared_ptr<CTFont> Acquire(const IFontDescription& description);

private:
    using Key = std::tuple<std::string, int, int, bool>; // name, size, weight, italic

    std::map<Key, std::weak_ptr<CTFont>> fonts_;
};

/// Makes the native font when it is asked for. Copies share it until one of them changes.
class CFontBase : public TFontDescription<IFont> {
public:
    CTFontRef GetNativeFont() const override;
    void CopyFromFont(const IFont& other) { CopyFrom(other); }
    /// Hands the native font over; there is none afterwards, until the description changes.
    std::shared_ptr<CTFont> DetachNativeFont();

protected:
    CFontBase() = default;
    /// The copy makes the native font that the source lacks.
    CFontBase(const CFontBase& other)
        : TFontDescription(other), native_(other.native_),
          isPending_(other.isPending_ || !native_) {}

    CFontBase& operator=(const CFontBase&) = default;

    void OnChanged() override { isPending_ = true; }
    /// Takes the font that the description already describes.
    void AttachNativeFont(std::shared_ptr<CTFont> native) {
        native_ = std::move(native);
        isPending_ = false;
    }

private:
    virtual std::shared_ptr<CTFont> MakeNativeFont() const = 0;

    mutable std::shared_ptr<CTFont> native_;
    mutable bool isPending_ = false; // the description changed since
};

/// A font with a native font of its own.
class CFont : public CFontBase {
public:
    /// Has no native font until its description changes.
    CFont() = default;
    /// Describes what the native font is.
    explicit CFont(TNativeObject<CTFontRef> native);
    explicit CFont(const IFontDescription& description);

    std::unique_ptr<IFont> Clone() const override;

private:
    std::shared_ptr<CTFont> MakeNativeFont() const override;
};

/// A font whose native font comes from the manager, which must outlive it: what skins use.
class CSharedFont : public CFontBase {
public:
    explicit CSharedFont(CFontManager& manager) : manager_(&manager) { OnChanged(); }
    CSharedFont(CFontManager& manager, const IFontDescription& description);

    std::unique_ptr<IFont> Clone() const override { return std::make_unique<CSharedFont>(*this); }

private:
    std::shared_ptr<CTFont> MakeNativeFont() const override { return manager_->Acquire(*this); }

    CFontManager* manager_;
};

/// Of the process.
CFontManager& GetFontManager();
/// The system's user-interface font.
const IFont& GetDefaultFont();
inline const IFontDescription& GetDefaultFontRef() {
    return GetDefaultFont();
}

/// Null for a name that is no UTF-8.
TNativeObject<CTFontRef> CreateNativeFont(const IFontDescription& description);
void ReadFontDescription(CTFontRef font, IFontDescription& description);

/// This platform uses the installed fonts only: a skin's font file is never loaded.
inline bool LoadFontFile(const char*) {
    return false;
}
inline void UnloadFontFile(const char*) {}

} // namespace Vantor::Graphics
