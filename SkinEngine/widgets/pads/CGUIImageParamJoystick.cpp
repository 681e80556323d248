#include "SkinEngine/widgets/pads/CGUIImageParamJoystick.h"

#include "SkinEngine/widgets/DrawPart.h"
#include "foundation/Core/Numbers.h"

namespace Vantor::DataModel::GUIWidgets {

CImageJoystickGraphics::CImageJoystickGraphics(const PushableWidget::IStateValue& state,
                                               const Controls::IParamViewer& x,
                                               const Controls::IParamViewer& y)
    : state_(state), x_(x), y_(y) {
    xListener_.ListenTo(&x.GetPositionChangedEvent());
    yListener_.ListenTo(&y.GetPositionChangedEvent());
    stateListener_.ListenTo(&state.GetValueChangedEvent());
}

void CImageJoystickGraphics::SetMargin(int& margin, int pixels) {
    if (LimitPixels(pixels) == margin) return;
    margin = LimitPixels(pixels);
    marginsChangedEvent_.Notify();
    drawnArea_ = GetThumbArea();
    RedrawAll();
}

Core::C2DSize CImageJoystickGraphics::GetTravel() const {
    return {std::max(LimitPixels(GetSize().GetWidth()) - 2 * hMargin_, 0),
            std::max(LimitPixels(GetSize().GetHeight()) - 2 * vMargin_, 0)};
}

Core::C2DRectangle CImageJoystickGraphics::GetThumbArea() const {
    const Core::C2DSize thumb =
        thumbs_.GetImageSize(static_cast<int>(PushableWidget::EStateValue::Normal));
    const Core::C2DSize travel = GetTravel();
    const int x = hMargin_ + Core::TruncateToInt(0.5 + travel.GetWidth() * x_.GetPosition());
    const int y = vMargin_ + Core::TruncateToInt(0.5 + (1 - y_.GetPosition()) * travel.GetHeight());
    return {{x - thumb.GetWidth() / 2, y - thumb.GetHeight() / 2}, thumb};
}

void CImageJoystickGraphics::MoveThumb() {
    Redraw(drawnArea_);
    drawnArea_ = GetThumbArea();
    Redraw(drawnArea_);
}

void CImageJoystickGraphics::SetSize(const Core::C2DSize& size) {
    if (size == GetSize()) return;
    C2DGraphicsBase::SetSize(size);
    MoveThumb();
}

void CImageJoystickGraphics::Draw(Graphics::IDrawSurface& surface,
                                  const Graphics::ISimple2DRegion* clip) {
    drawnArea_ = GetThumbArea();
    const Core::C2DRectangle area = drawnArea_.Intersection(GetAreaToDraw(clip));
    const Core::C2DRectangle source(ToPart(area.GetOrigin(), drawnArea_.GetOrigin()),
                                    area.GetSize());
    thumbs_.Draw(GetImageIndex(), surface, source, area.GetOrigin());
}

bool CImageJoystickGraphics::HitTest(const Core::C2DPoint& point) const {
    return thumbs_.HitTest(GetImageIndex(), point, GetThumbArea().GetOrigin(),
                           Graphics::kHitThreshold);
}

CGUIImageParamJoystick::CGUIImageParamJoystick(Objects::ICaptureParam* x, Objects::ICaptureParam* y,
                                               Objects::ICaptureParam* z)
    : CThreeAxesWidget(x, y, z) {
    ConnectGraphics();
    sizeListener_.ListenTo(&drawer_.GetSizeChangedEvent());
    marginsListener_.ListenTo(&drawer_.GetMarginsChangedEvent());
}

void CGUIImageParamJoystick::UpdatePixelRanges() {
    axes_.x.pixelRange = drawer_.GetTravel().GetWidth();
    axes_.y.pixelRange = drawer_.GetTravel().GetHeight();
}

} // namespace Vantor::DataModel::GUIWidgets
