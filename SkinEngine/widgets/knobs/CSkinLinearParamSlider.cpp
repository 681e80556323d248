#include "SkinEngine/widgets/knobs/CSkinLinearParamSlider.h"

#include "SkinEngine/widgets/DrawPart.h"

namespace Vantor::DataModel::GUIWidgets {

void CParamSliderMouseTarget::OnGrab(const Core::C2DPoint& point) {
    if (drawer_.GetThumb().HitTest(ToPart(point, drawer_.GetThumbOrigin()))) return;
    GetControl().SetPosition(GetPositionAt(point));
}

double CParamSliderMouseTarget::GetPositionAt(const Core::C2DPoint& point) const {
    const CMultiBitmapLinearDrawer& bar = drawer_.GetBar();
    const double travel = bar.GetTravel();
    if (travel == 0) return 0;
    const Core::C2DPoint inBar = ToPart(point, drawer_.GetBarOrigin());
    if (bar.IsHorizontal()) return (inBar.GetX() - bar.GetMarginBefore()) / travel;
    return 1 - (inBar.GetY() - bar.GetMarginAfter()) / travel;
}

CSkinLinearParamSlider::CSkinLinearParamSlider(Objects::ICaptureParam* param)
    : control_(param), barSizeListener_(this, &CSkinLinearParamSlider::UpdatePixelRange) {
    SetFocusOnMouseOver(true);
    ConnectGraphics();
    barSizeListener_.ListenTo(&drawer_.GetBar().GetSizeChangedEvent());
}

void CSkinLinearParamSlider::SetOrientation(bool isHorizontal) {
    drawer_.GetBar().SetHorizontal(isHorizontal);
    mouse_.SetOrientation(isHorizontal);
}

void CSkinLinearParamSlider::SetPixelRange(int pixels) {
    mouse_.SetPixelRange(pixels);
    keyboard_.SetPixelRange(pixels);
}

} // namespace Vantor::DataModel::GUIWidgets
