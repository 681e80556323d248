#pragma once

#include "graphics/drawers/C2DGraphicsBase.h"
#include "graphics/images/CImageCatalog.h"

namespace Vantor::DataModel::GUIWidgets {

/// The bar of a slider or a meter: a track, covered by a second picture from the start of the
/// range, left or at the bottom, up to the position. Neither picture is ever stretched.
class CMultiBitmapLinearDrawer : public Graphics::C2DGraphicsBase {
public:
    /// Both have a picture for each state of the widget.
    Graphics::CDynamicImageCatalog& GetTrackImages() { return track_; }
    Graphics::CDynamicImageCatalog& GetFilledImages() { return filled_; }
    void SetImageIndex(int index) { SetAndRedraw(imageIndex_, index); }
    void FitSizeToImages();

    void SetHorizontal(bool isHorizontal) { SetAndRedraw(isHorizontal_, isHorizontal); }
    bool IsHorizontal() const { return isHorizontal_; }
    /// The two pictures change places.
    void SetReversed(bool isReversed) { SetAndRedraw(isReversed_, isReversed); }
    void SetPosition(float position) { SetAndRedraw(position_, position); }
    float GetPosition() const { return position_; }

    /// The ends of the bar, over which the position does not travel.
    void SetMarginBefore(int pixels);
    void SetMarginAfter(int pixels);
    int GetMarginBefore() const { return marginBefore_; }
    int GetMarginAfter() const { return marginAfter_; }
    /// The pixels between the margins; none when these take up the whole bar.
    int GetTravel() const;

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override;

private:
    int GetLength(const Core::C2DSize& size) const;
    /// The piece of the bar between two distances from the start of the range.
    Core::C2DRectangle GetPiece(int from, int to) const;

    Graphics::CDynamicImageCatalog track_{0};
    Graphics::CDynamicImageCatalog filled_{0};
    float position_ = 0;
    int imageIndex_ = 0;
    bool isReversed_ = false;
    bool isHorizontal_ = false;
    int marginBefore_ = 0;
    int marginAfter_ = 0;
};

/// The share of so many pixels, rounded. In single precision: skins are drawn to these pixels.
int GetShareOfPixels(int pixels, float share);

} // namespace Vantor::DataModel::GUIWidgets
