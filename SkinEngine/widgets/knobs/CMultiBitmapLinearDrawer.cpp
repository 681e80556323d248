#include "SkinEngine/widgets/knobs/CMultiBitmapLinearDrawer.h"

#include "SkinEngine/widgets/DrawPart.h"
#include "foundation/Core/Numbers.h"
#include "graphics/drawers/ImageDrawers.h"

#include <algorithm>

namespace Vantor::DataModel::GUIWidgets {

int GetShareOfPixels(int pixels, float share) {
    return Core::TruncateToInt(static_cast<double>(static_cast<float>(pixels) * share) + 0.5);
}

void CMultiBitmapLinearDrawer::FitSizeToImages() {
    const Core::C2DSize track = track_.GetMaximumImageSize();
    const Core::C2DSize filled = filled_.GetMaximumImageSize();
    SetSize({std::max(track.GetWidth(), filled.GetWidth()),
             std::max(track.GetHeight(), filled.GetHeight())});
}

void CMultiBitmapLinearDrawer::SetMarginBefore(int pixels) {
    SetAndRedraw(marginBefore_, LimitPixels(pixels));
}

void CMultiBitmapLinearDrawer::SetMarginAfter(int pixels) {
    SetAndRedraw(marginAfter_, LimitPixels(pixels));
}

int CMultiBitmapLinearDrawer::GetLength(const Core::C2DSize& size) const {
    return isHorizontal_ ? size.GetWidth() : size.GetHeight();
}

int CMultiBitmapLinearDrawer::GetTravel() const {
    return std::max(GetLength(GetSize()) - marginBefore_ - marginAfter_, 0);
}

Core::C2DRectangle CMultiBitmapLinearDrawer::GetPiece(int from, int to) const {
    const Core::C2DSize size = GetSize();
    if (isHorizontal_) return {from, 0, to - from, size.GetHeight()};
    return {0, size.GetHeight() - to, size.GetWidth(), to - from};
}

void CMultiBitmapLinearDrawer::Draw(Graphics::IDrawSurface& surface,
                                    const Graphics::ISimple2DRegion* clip) {
    const Core::C2DRectangle area = GetAreaToDraw(clip);
    const auto drawPiece = [&](int from, int to, bool isReached) {
        const Core::C2DRectangle piece = GetPiece(from, to).Intersection(area);
        if (piece.GetWidth() == 0 || piece.GetHeight() == 0) return;
        (isReached != isReversed_ ? filled_ : track_)
            .Draw(imageIndex_, surface, piece, piece.GetOrigin());
    };
    const int level = marginBefore_ + GetShareOfPixels(GetTravel(), position_);
    const int end = marginBefore_ + GetTravel();
    drawPiece(0, marginBefore_, position_ != 0);
    drawPiece(marginBefore_, level, true);
    drawPiece(level, end, false);
    drawPiece(end, GetLength(GetSize()), position_ == 1);
}

bool CMultiBitmapLinearDrawer::HitTest(const Core::C2DPoint& point) const {
    const int length = GetLength(track_.GetImageSize(imageIndex_));
    const int level = GetShareOfPixels(length, position_);
    const bool isReached = isHorizontal_ ? point.GetX() < level : point.GetY() >= length - level;
    return (isReached ? filled_ : track_)
        .HitTest(imageIndex_, point, Core::C2DPoint(), Graphics::kHitThreshold);
}

bool CMultiBitmapLinearDrawer::IsTransparent() const {
    const auto isOpaque = [this](const Graphics::CImageCatalog& images) {
        return !images.IsTransparent(imageIndex_) &&
               Graphics::Covers(images.GetImageSize(imageIndex_), GetSize());
    };
    return !isOpaque(track_) || !isOpaque(filled_);
}

} // namespace Vantor::DataModel::GUIWidgets
