/*
 * Derives the look of a clickable widget from the widget's state and its own pushed flag, and
 * works it out again when either changes.
 */
#include "SkinEngine/widgets/CPushableWidgetState.h"

#include "gui/light/ILightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

using PushableWidget::EStateValue;

CPushableWidgetState::CPushableWidgetState(GUI::ILightWidget& widget) : widget_(widget) {
    widgetListener_.ListenTo(&widget.GetStateValue().GetValueChangedEvent());
    SetValue(Evaluate());
}

void CPushableWidgetState::SetPushed(bool isPushed) {
    if (isPushed == isPushed_) return;
    isPushed_ = isPushed;
    Update();
}

EStateValue CPushableWidgetState::Evaluate() const {
    // The pushed flag is left as it is, so Pushed returns on enabling unless SetPushed(false) came
    // in between.
    if (!widget_.IsEnabled()) return EStateValue::Disabled;
    if (isPushed_) return EStateValue::Pushed;
    if (widget_.IsMouseOver()) return EStateValue::MouseOver;
    return widget_.HasFocus() ? EStateValue::Focused : EStateValue::Normal;
}

} // namespace Vantor::DataModel::GUIWidgets
