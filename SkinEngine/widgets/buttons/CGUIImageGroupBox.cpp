/*
 * Puts a frame together from nine pictures and answers for hits and transparency as one drawing.
 * LayOut works out an origin and a size for each part from the picture sizes and the whole size,
 * and Draw and HitTest then rely on the stored origins. Setting a picture asks for a redraw but
 * leaves the layout as it was. A part whose picture has no width or height is passed over in
 * drawing and in judging transparency.
 */
#include "SkinEngine/widgets/buttons/CGUIImageGroupBox.h"

#include "SkinEngine/widgets/DrawPart.h"

namespace Vantor::DataModel::GUIWidgets {

bool CImageGroupBoxGraphics::CPart::HasImage() const {
    return drawer.GetImageSize().GetWidth() > 0 && drawer.GetImageSize().GetHeight() > 0;
}

void CImageGroupBoxGraphics::SetImage(int part, const Graphics::ISharedImage& image,
                                      const Graphics::ISharedBitmap* hitMask) {
    parts_[part].drawer.SetImage(image, hitMask);
    RedrawAll();
}

void CImageGroupBoxGraphics::SetImageWithAlpha(int part, const Graphics::ISharedImage& image,
                                               const Graphics::ISharedBitmap* hitMask,
                                               std::uint8_t opacity) {
    parts_[part].drawer.SetImageWithAlpha(image, hitMask, opacity);
    RedrawAll();
}

void CImageGroupBoxGraphics::SetEdgeDrawMode(Graphics::EImageDrawMode mode) {
    for (const EPart part : {kTop, kLeft, kCenter, kRight, kBottom})
        parts_[part].drawer.SetDrawMode(mode);
    SetAndRedraw(edgeDrawMode_, mode);
}

void CImageGroupBoxGraphics::SetSize(const Core::C2DSize& size) {
    // The base must take the size first, as LayOut reads it back through GetSize.
    C2DGraphicsBase::SetSize(size);
    LayOut();
}

// Each edge meets the corners of its own side, so pictures may differ in thickness.
void CImageGroupBoxGraphics::LayOut() {
    const auto w = [this](EPart part) { return parts_[part].drawer.GetImageSize().GetWidth(); };
    const auto h = [this](EPart part) { return parts_[part].drawer.GetImageSize().GetHeight(); };
    const auto place = [this](EPart part, int left, int top, int right, int bottom) {
        parts_[part].origin = {left, top};
        parts_[part].drawer.SetSize({right - left, bottom - top});
    };
    const int right = GetSize().GetWidth();
    const int bottom = GetSize().GetHeight();
    place(kTopLeft, 0, 0, w(kTopLeft), h(kTopLeft));
    // In a width of 100, with top corners 10 and 20 wide, the top edge starts at 10 and is 70
    // wide.
    place(kTop, w(kTopLeft), 0, right - w(kTopRight), h(kTop));
    place(kTopRight, right - w(kTopRight), 0, right, h(kTopRight));
    place(kLeft, 0, h(kTopLeft), w(kLeft), bottom - h(kBottomLeft));
    place(kCenter, w(kLeft), h(kTop), right - w(kRight), bottom - h(kBottom));
    place(kRight, right - w(kRight), h(kTopRight), right, bottom - h(kBottomRight));
    place(kBottomLeft, 0, bottom - h(kBottomLeft), w(kBottomLeft), bottom);
    place(kBottom, w(kBottomLeft), bottom - h(kBottom), right - w(kBottomRight), bottom);
    place(kBottomRight, right - w(kBottomRight), bottom - h(kBottomRight), right, bottom);
}

void CImageGroupBoxGraphics::Draw(Graphics::IDrawSurface& surface,
                                  const Graphics::ISimple2DRegion* clip) {
    const Core::C2DRectangle area = GetAreaToDraw(clip);
    for (CPart& part : parts_)
        if (part.HasImage()) DrawPart(surface, part.drawer, part.origin, area);
}

bool CImageGroupBoxGraphics::HitTest(const Core::C2DPoint& point) const {
    return std::ranges::any_of(
        parts_, [&](const CPart& part) { return part.drawer.HitTest(ToPart(point, part.origin)); });
}

bool CImageGroupBoxGraphics::IsTransparent() const {
    int imagesCount = 0;
    for (const CPart& part : parts_) {
        if (!part.HasImage()) continue;
        // A single transparent picture settles it, whatever the other parts hold.
        if (part.drawer.IsTransparent()) return true;
        ++imagesCount;
    }
    // A part without a picture leaves a gap, so opaque pictures cover the area when all nine are
    // there. The centre alone will do as well: when the others measure 0, LayOut gives it the
    // whole area. With no pictures the count is 0 and the answer is true.
    const bool hasOnlyCenter = imagesCount == 1 && parts_[kCenter].HasImage();
    return imagesCount != kPartsCount && !hasOnlyCenter;
}

} // namespace Vantor::DataModel::GUIWidgets
