#include "SkinEngine/widgets/pads/CGUIParamMouseCoordinates.h"

namespace Vantor::DataModel::GUIWidgets {

void CMouseCoordinatesMouseControl::Follow(const Core::C2DPoint& point) {
    const Core::C2DSize size = area_.GetSize();
    if (!point.IsInside({Core::C2DPoint(), size})) return;
    const double right = size.GetWidth() - 1;
    const double bottom = size.GetHeight() - 1;
    if (right > 0 && !life_.Survives([&] { x_.SetPosition(point.GetX() / right); })) return;
    if (bottom > 0) y_.SetPosition((bottom - point.GetY()) / bottom);
}

} // namespace Vantor::DataModel::GUIWidgets
