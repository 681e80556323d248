#pragma once

#include "graphics/drawers/ImageDrawers.h"
#include "gui/light/CLightWidget.h"

#include <array>

namespace Vantor::DataModel::GUIWidgets {

/// A frame of any size out of nine pictures: the corners keep their size, edges and centre fill
/// what lies between. New pictures find their places with the next SetSize.
class CImageGroupBoxGraphics : public Graphics::C2DGraphicsBase {
public:
    /// In the order of drawing.
    enum EPart {
        kTopLeft,
        kTop,
        kTopRight,
        kLeft,
        kCenter,
        kRight,
        kBottomLeft,
        kBottom,
        kBottomRight,
        kPartsCount,
    };

    CImageGroupBoxGraphics() { SetEdgeDrawMode(Graphics::EImageDrawMode::Tile); }

    void SetImage(int part, const Graphics::ISharedImage& image,
                  const Graphics::ISharedBitmap* hitMask);
    void SetImageWithAlpha(int part, const Graphics::ISharedImage& image,
                           const Graphics::ISharedBitmap* hitMask, std::uint8_t opacity);
    /// Of the centre too.
    void SetEdgeDrawMode(Graphics::EImageDrawMode mode);

    void SetSize(const Core::C2DSize& size) override;
    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override;

private:
    struct CPart {
        Graphics::CImageGraphics drawer;
        Core::C2DPoint origin;

        bool HasImage() const;
    };

    void LayOut();

    std::array<CPart, kPartsCount> parts_;
    Graphics::EImageDrawMode edgeDrawMode_ = Graphics::EImageDrawMode::Once;
};

/// A frame around other widgets; the mouse goes through it. Belongs to its parent.
class CGUIImageGroupBox : public GUI::TLightWidget<CImageGroupBoxGraphics> {
public:
    CGUIImageGroupBox() { SetMouseEnabled(false); }
};

} // namespace Vantor::DataModel::GUIWidgets
