#include "SkinEngine/widgets/knobs/CGUIImageParamKnob.h"

namespace Vantor::DataModel::GUIWidgets {

CGUIImageParamKnob::CGUIImageParamKnob(Objects::ICaptureParam* param) : control_(param) {
    ConnectGraphics();
    SetFocusOnMouseOver(true);
    drawer_.SetImagesCount(CParamKnobGraphics::kDefaultImagesCount);
}

void CGUIImageParamKnob::SetPixelRange(int pixels) {
    mouse_.SetPixelRange(pixels);
    keyboard_.SetPixelRange(pixels);
}

} // namespace Vantor::DataModel::GUIWidgets
