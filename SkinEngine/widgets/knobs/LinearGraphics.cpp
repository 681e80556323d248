#include "SkinEngine/widgets/knobs/LinearGraphics.h"

#include "SkinEngine/widgets/DrawPart.h"

namespace Vantor::DataModel::GUIWidgets {

namespace {

// A side of the bar or of the thumb, with the place of the reference point on it.
struct CSide {
    CSide(int length, int reference)
        : length(length),
          reference(reference == CBarAndThumbGraphics::kMiddle ? (length - 1) / 2 : reference) {}

    int length;
    int reference;
};

Core::C2DPoint Limit(const Core::C2DPoint& point) {
    return {LimitPixels(point.GetX()), LimitPixels(point.GetY())};
}

} // namespace

// The geometry along the bar and across it, which is the same in both orientations. Lead is the
// left or top end, trail the other one.
struct CBarAndThumbGraphics::CLayout {
    bool isHorizontal;
    CSide barAlong, barAcross, thumbAlong, thumbAcross;
    int leadMargin, trailMargin;

    // How far the thumb reaches beyond the ends of the bar.
    int GetLeadOverhang() const { return std::max(thumbAlong.reference - leadMargin, 0); }
    int GetTrailOverhang() const {
        return std::max(thumbAlong.length - 1 - thumbAlong.reference - trailMargin, 0);
    }
    int GetOverhang() const {
        return thumbAlong.length == 0 ? 0 : GetLeadOverhang() + GetTrailOverhang();
    }
    // Where the two reference points meet, across the bar.
    int GetLine() const { return std::max(barAcross.reference, thumbAcross.reference); }

    template <class Pair>
    Pair Make(int along, int across) const {
        return isHorizontal ? Pair(along, across) : Pair(across, along);
    }
};

CBarAndThumbGraphics::CBarAndThumbGraphics(const Controls::IParamViewer& viewer, int statesCount)
    : viewer_(viewer), positionListener_(this, &CBarAndThumbGraphics::UpdatePosition),
      reverseListener_(this, &CBarAndThumbGraphics::UpdatePosition) {
    bar_.GetTrackImages().SetCount(statesCount);
    bar_.GetFilledImages().SetCount(statesCount);
    thumb_.GetCatalog().SetCount(statesCount);
    positionListener_.ListenTo(&viewer.GetPositionChangedEvent());
    reverseListener_.ListenTo(&viewer.GetReverseChangedEvent());
    UpdatePosition();
}

void CBarAndThumbGraphics::SetBarReferencePoint(const Core::C2DPoint& point) {
    SetAndRedraw(barReference_, Limit(point));
}

void CBarAndThumbGraphics::SetThumbReferencePoint(const Core::C2DPoint& point) {
    SetAndRedraw(thumbReference_, Limit(point));
}

CBarAndThumbGraphics::CLayout CBarAndThumbGraphics::GetLayout() const {
    const CSide barX(bar_.GetSize().GetWidth(), barReference_.GetX());
    const CSide barY(bar_.GetSize().GetHeight(), barReference_.GetY());
    const CSide thumbX(thumb_.GetSize().GetWidth(), thumbReference_.GetX());
    const CSide thumbY(thumb_.GetSize().GetHeight(), thumbReference_.GetY());
    const int before = bar_.GetMarginBefore();
    const int after = bar_.GetMarginAfter();
    if (bar_.IsHorizontal()) return {true, barX, barY, thumbX, thumbY, before, after};
    return {false, barY, barX, thumbY, thumbX, after, before};
}

Core::C2DPoint CBarAndThumbGraphics::GetBarOrigin() const {
    const CLayout layout = GetLayout();
    return layout.Make<Core::C2DPoint>(layout.GetLeadOverhang(),
                                       layout.GetLine() - layout.barAcross.reference);
}

Core::C2DPoint CBarAndThumbGraphics::GetThumbOrigin() const {
    const CLayout layout = GetLayout();
    const float share = layout.isHorizontal ? bar_.GetPosition() : 1 - bar_.GetPosition();
    const int way = GetShareOfPixels(std::max(bar_.GetTravel() - 1, 0), share);
    const int place = layout.GetLeadOverhang() + layout.leadMargin + way;
    return layout.Make<Core::C2DPoint>(place - layout.thumbAlong.reference,
                                       layout.GetLine() - layout.thumbAcross.reference);
}

Core::C2DSize CBarAndThumbGraphics::GetMinimumSize() const {
    const CLayout layout = GetLayout();
    const int beyondLine = std::max(layout.barAcross.length - layout.barAcross.reference,
                                    layout.thumbAcross.length - layout.thumbAcross.reference);
    return layout.Make<Core::C2DSize>(layout.barAlong.length + layout.GetOverhang(),
                                      layout.GetLine() + beyondLine);
}

void CBarAndThumbGraphics::FitSizeToImages() {
    bar_.FitSizeToImages();
    thumb_.FitSizeToImages();
    SetSize(GetMinimumSize());
}

void CBarAndThumbGraphics::SetSize(const Core::C2DSize& size) {
    C2DGraphicsBase::SetSize(size);
    const CLayout layout = GetLayout();
    const int length = layout.isHorizontal ? GetSize().GetWidth() : GetSize().GetHeight();
    bar_.SetSize(layout.Make<Core::C2DSize>(LimitPixels(length) - layout.GetOverhang(),
                                            layout.barAcross.length));
}

void CBarAndThumbGraphics::Draw(Graphics::IDrawSurface& surface,
                                const Graphics::ISimple2DRegion* clip) {
    const Core::C2DRectangle area = GetAreaToDraw(clip);
    DrawPart(surface, bar_, GetBarOrigin(), area);
    DrawPart(surface, thumb_, GetThumbOrigin(), area);
}

bool CBarAndThumbGraphics::HitTest(const Core::C2DPoint& point) const {
    return bar_.HitTest(ToPart(point, GetBarOrigin())) ||
           thumb_.HitTest(ToPart(point, GetThumbOrigin()));
}

bool CBarAndThumbGraphics::IsTransparent() const {
    return bar_.IsTransparent() || GetBarOrigin() != Core::C2DPoint() ||
           !Graphics::Covers(bar_.GetSize(), GetSize());
}

void CBarAndThumbGraphics::SetImageIndex(int index) {
    bar_.SetImageIndex(index);
    thumb_.SetImageIndex(index);
    RedrawThumb();
    RedrawBar();
}

void CBarAndThumbGraphics::UpdatePosition() {
    RedrawThumb();
    bar_.SetPosition(static_cast<float>(viewer_.GetPosition()));
    bar_.SetReversed(viewer_.IsReversed());
    RedrawThumb();
    RedrawBar();
}

void CBarAndThumbGraphics::RedrawThumb() {
    Redraw({GetThumbOrigin(), thumb_.GetSize()});
}

void CBarAndThumbGraphics::RedrawBar() {
    Redraw({GetBarOrigin(), bar_.GetSize()});
}

} // namespace Vantor::DataModel::GUIWidgets
