/*
 * Shows a parameter's value as text and lets the knob controls edit it. A state change reaches
 * ApplyStateColor through the listener, which picks the text colour from a table with one entry
 * for each state.
 */
#include "SkinEngine/widgets/texts/CGUIParamTextControl.h"

#include "SkinEngine/widgets/texts/TextViewers.h"

namespace Vantor::DataModel::GUIWidgets {

CTextControlGraphics::CTextControlGraphics(const Text& text,
                                           const PushableWidget::IStateValue& state)
    : CTextDrawer(text), state_(state) {
    stateListener_.ListenTo(&state.GetValueChangedEvent());
}

void CTextControlGraphics::SetStateTextColor(PushableWidget::EStateValue state,
                                             const Graphics::CColor& color) {
    colors_[static_cast<std::size_t>(state)] = color;
    // Needed in case the colour belongs to the state that shows now.
    ApplyStateColor();
}

void CTextControlGraphics::ApplyStateColor() {
    SetTextColor(colors_[static_cast<std::size_t>(state_.GetValue())]);
}

CGUIParamTextControl::CGUIParamTextControl(Objects::ICaptureParam& param,
                                           bool hasTransparentBackground)
    : control_(&param), viewer_(&param) {
    SetFocusOnMouseOver(true);
    drawer_.SetTransparentBackground(hasTransparentBackground);
    // This text colour lasts only until the next ApplyStateColor, which takes one from the
    // drawer's table.
    UseSystemColors(drawer_);
    ConnectGraphics();
}

CGUIParamTextControl::~CGUIParamTextControl() {
    DisconnectGraphics();
}

void CGUIParamTextControl::SetPixelRange(int pixels) {
    mouseControl_.SetPixelRange(pixels);
    keyboardControl_.SetPixelRange(pixels);
}

} // namespace Vantor::DataModel::GUIWidgets
