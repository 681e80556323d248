#include "SkinEngine/widgets/pads/CGUIParamMouseCoordinates.h"

namespace Vantor::DataModel::GUIWidgets {

void CMouseCoordinatesMouseControl::OnMouseMove(const GUI::IMouseEvent& event) {
    const Core::C2DPoint point = event.GetPosition();
    const Core::C2DSize size = area_.GetSize();
    if (!point.IsInside({Core::C2DPoint(), size})) return;
    const double right = size.GetWidth() - 1;
    const double bottom = size.GetHeight() - 1;
    if (right > 0) x_.SetPosition(point.GetX() / right);
    if (bottom > 0) y_.SetPosition((bottom - point.GetY()) / bottom);
}

} // namespace Vantor::DataModel::GUIWidgets
