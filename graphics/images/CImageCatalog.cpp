/*
 * Keeps numbered pictures, with an optional hit mask and opacity, and answers questions of
 * drawing, size and mouse hits about them. The queries go through Find, which turns a number out
 * of range and a slot without a picture into the same null, so one check covers both. The two
 * public setters meet in Set, which stores shares of what it is given. Whether an opacity was
 * stored later decides how the picture is drawn and whether it counts as transparent.
 */
#include "graphics/images/CImageCatalog.h"

#include "graphics/surfaces/IDrawSurface.h"

#include <algorithm>

namespace Vantor::Graphics {

// Without the clamp a count of -1 would turn into a huge size in the cast; so it gives an empty
// catalogue.
void CImageCatalog::Resize(int count) {
    constexpr int kMaxCount = 1 << 20; // more than any widget has states
    elements_.resize(static_cast<std::size_t>(std::clamp(count, 0, kMaxCount)));
}

const CImageCatalog::CImageElement* CImageCatalog::Find(int index) const {
    if (index < 0 || index >= GetCount()) return nullptr;
    const CImageElement& element = elements_[static_cast<std::size_t>(index)];
    return element.image ? &element : nullptr;
}

void CImageCatalog::Set(int index, const ISharedImage& image, const ISharedBitmap* hitMask,
                        std::optional<std::uint8_t> opacity) {
    if (index < 0 || index >= GetCount()) return;
    // Replaces the whole element: a picture set without a mask also drops the mask of the one
    // before.
    elements_[static_cast<std::size_t>(index)] = {image.Share(),
                                                  hitMask ? hitMask->Share() : nullptr, opacity};
}

void CImageCatalog::SetImage(int index, const ISharedImage& image, const ISharedBitmap* hitMask) {
    Set(index, image, hitMask, std::nullopt);
}

void CImageCatalog::SetImageWithAlpha(int index, const ISharedImage& image,
                                      const ISharedBitmap* hitMask, std::uint8_t opacity) {
    Set(index, image, hitMask, opacity);
}

void CImageCatalog::Draw(int index, IDrawSurface& surface, const Core::C2DRectangle& source,
                         const Core::C2DPoint& destination) const {
    const CImageElement* element = Find(index);
    if (!element) return;
    const ISharedImage& image = *element->image;
    // Cuts the source down to the picture: 50 columns from 10 on, in a picture 40 wide, leave 30.
    const Core::C2DRectangle part = source.Intersection({Core::C2DPoint(), image.GetSize()});
    if (element->opacity) {
        surface.DrawImageAlpha(image, part.GetOrigin(), destination, part.GetSize(),
                               *element->opacity);
    } else {
        surface.DrawImage(image, part.GetOrigin(), destination, part.GetSize());
    }
}

Core::C2DSize CImageCatalog::GetImageSize(int index) const {
    const CImageElement* element = Find(index);
    return element ? element->image->GetSize() : Core::C2DSize();
}

Core::C2DSize CImageCatalog::GetMaximumImageSize() const {
    // Width and height grow separately: pictures of 10 x 40 and 30 x 20 give 30 x 40, a size that
    // neither has.
    Core::C2DSize maximum;
    for (int i = 0; i < GetCount(); ++i) {
        const Core::C2DSize size = GetImageSize(i);
        maximum = {std::max(maximum.GetWidth(), size.GetWidth()),
                   std::max(maximum.GetHeight(), size.GetHeight())};
    }
    return maximum;
}

bool CImageCatalog::IsTransparent(int index) const {
    const CImageElement* element = Find(index);
    return !element || element->opacity.has_value();
}

bool CImageCatalog::HasSameImage(int first, int second) const {
    const CImageElement* one = Find(first);
    const CImageElement* other = Find(second);
    // Shares of one image have the same native image and match; two numbers without a picture do
    // not.
    return one && other && one->image->GetNativeImage() == other->image->GetNativeImage();
}

const ISharedImage* CImageCatalog::GetImage(int index) const {
    const CImageElement* element = Find(index);
    return element ? element->image.get() : nullptr;
}

bool CImageCatalog::HitTest(int index, const Core::C2DPoint& point, const Core::C2DPoint& origin,
                            float threshold) const {
    const CImageElement* element = Find(index);
    if (!element) return false;
    const Core::C2DPoint pixel(point.GetX() - origin.GetX(), point.GetY() - origin.GetY());
    const ISharedBitmap* mask = element->hitMask.get();
    const Core::C2DSize size = mask ? mask->GetSize() : element->image->GetSize();
    // Has to come before GetPixel, which does not check its coordinates.
    if (!pixel.IsInside({Core::C2DPoint(), size})) return false;
    if (!mask) return true;
    const auto pixels = mask->CreatePixelAccess();
    // Scales brightness from 0..255 to 0..1: with a threshold of 0.2, a luminance of 50 (0.196)
    // misses and 60 (0.235) hits. A mask without pixels is never hit.
    return pixels && pixels->GetPixel(pixel).GetLuminance() * (1.0f / 255) > threshold;
}

} // namespace Vantor::Graphics
