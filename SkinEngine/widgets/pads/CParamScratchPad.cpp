/*
 * Builds widgets that edit three parameters by mouse and keys, with the axes handed to the shared
 * controls.
 */
#include "SkinEngine/widgets/pads/CParamScratchPad.h"

namespace Vantor::DataModel::GUIWidgets {

CThreeAxesWidget::CThreeAxesWidget(Objects::ICaptureParam* x, Objects::ICaptureParam* y,
                                   Objects::ICaptureParam* z)
    : axes_(x, y, z) {
    SetFocusOnMouseOver(true);
}

CParamScratchPad::CParamScratchPad(Objects::ICaptureParam* x, Objects::ICaptureParam* y,
                                   Objects::ICaptureParam* z)
    : CThreeAxesWidget(x, y, z) {
    // Done here because the drawer is a member of this class, not of the base.
    ConnectGraphics();
}

} // namespace Vantor::DataModel::GUIWidgets
