#pragma once

#include "graphics/images/IBitmap.h"
#include "graphics/images/IImage.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace Vantor::Graphics {

class IDrawSurface;

/// Above this share of full brightness a mask's pixel reacts to the mouse.
inline constexpr float kHitThreshold = 0.2f;

/// The pictures of a drawer by number, one for each state of its widget. A number without a picture
/// draws nothing, has no size, is transparent and is never hit. Callers keep their images and
/// masks: the catalogue takes shares.
class CImageCatalog {
public:
    explicit CImageCatalog(int count) { Resize(count); }

    int GetCount() const { return static_cast<int>(elements_.size()); }

    /// For opaque pictures. Without a mask all of the picture is hit.
    void SetImage(int index, const ISharedImage& image, const ISharedBitmap* hitMask);
    /// For pictures that let the background through; an opacity of 255 adds nothing to that.
    void SetImageWithAlpha(int index, const ISharedImage& image, const ISharedBitmap* hitMask,
                           std::uint8_t opacity);

    /// Paints the part of the picture inside the source rectangle.
    void Draw(int index, IDrawSurface& surface, const Core::C2DRectangle& source,
              const Core::C2DPoint& destination) const;
    Core::C2DSize GetImageSize(int index) const;
    /// The largest width and the largest height of all pictures.
    Core::C2DSize GetMaximumImageSize() const;
    bool IsTransparent(int index) const;
    bool HasSameImage(int first, int second) const;
    /// Null for a number without a picture.
    const ISharedImage* GetImage(int index) const;
    /// The origin is where the picture's top-left corner lies.
    bool HitTest(int index, const Core::C2DPoint& point, const Core::C2DPoint& origin,
                 float threshold) const;

protected:
    void Resize(int count);

private:
    struct CImageElement {
        std::unique_ptr<ISharedImage> image;
        std::unique_ptr<ISharedBitmap> hitMask;
        std::optional<std::uint8_t> opacity; // none: the picture is opaque
    };

    const CImageElement* Find(int index) const;
    void Set(int index, const ISharedImage& image, const ISharedBitmap* hitMask,
             std::optional<std::uint8_t> opacity);

    std::vector<CImageElement> elements_;
};

class CDynamicImageCatalog : public CImageCatalog {
public:
    using CImageCatalog::CImageCatalog;

    /// Pictures beyond the count go, new numbers have none.
    void SetCount(int count) { Resize(count); }
};

} // namespace Vantor::Graphics
