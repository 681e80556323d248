#include "SkinEngine/widgets/knobs/KnobControls.h"

namespace Vantor::DataModel::GUIWidgets {

CParamKnobMouseControl::CParamKnobMouseControl(GUI::ILightWidget& owner,
                                               CPushableWidgetState& state,
                                               Controls::IParamControl& control)
    : owner_(owner), state_(state), control_(control) {}

void CParamKnobMouseControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (!owner_.IsEnabled()) return;
    FollowShiftKey({&control_}, event);
    if (event.IsModifierDown(resetModifier_))
        return instant_.Finish([this] { control_.ResetToDefault(); });
    if (!drag_.Continue([&] { OnGrab(event.GetPosition()); })) return;
    axis_.Start(GetPixel(event), control_.IsFineMode());
    state_.SetPushed(true);
}

void CParamKnobMouseControl::OnMouseDrag(const GUI::IMouseEvent& event) {
    if (!drag_.IsActive()) return;
    FollowShiftKey({&control_}, event);
    drag_.Continue([&] { axis_.MoveTo(GetPixel(event), control_.IsFineMode(), pixelRange_); });
}

void CParamKnobMouseControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    FollowShiftKey({&control_}, event);
    EndDrag();
}

void CParamKnobMouseControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    if (owner_.IsEnabled()) fineEdit_.Open(owner_, control_, event.GetPosition());
}

void CParamKnobMouseControl::OnRightButtonDown(const GUI::IMouseEvent&) {
    if (owner_.IsEnabled()) ResetToDefaults(rightClick_, {&control_});
}

void CParamKnobMouseControl::OnMouseWheel(const GUI::IMouseWheelEvent& event) {
    if (owner_.IsEnabled()) MoveByWheel(instant_, control_, event, pixelRange_);
}

void CParamKnobMouseControl::EndDrag() {
    if (drag_.End()) state_.SetPushed(false);
}

void CParamKnobMouseControl::Interrupt() {
    if (rightClick_.End()) EndDrag();
}

int CParamKnobMouseControl::GetPixel(const GUI::IMouseEvent& event) const {
    return isHorizontal_ ? event.GetPosition().GetX() : -event.GetPosition().GetY();
}

CParamKnobKeyboardControl::CParamKnobKeyboardControl(GUI::ILightWidget& owner,
                                                     Controls::IParamControl& control)
    : owner_(owner), control_(control) {}

void CParamKnobKeyboardControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (!owner_.IsEnabled()) return;
    FollowShiftKey({&control_}, event);
    switch (GetKeyCommand(event)) {
    case EKeyCommand::None:
        return;
    case EKeyCommand::Reset:
        return gesture_.Finish([this] { control_.ResetToDefault(); });
    case EKeyCommand::FineEdit:
        // The dialog has a gesture of its own.
        if (gesture_.End()) fineEdit_.Open(owner_, control_);
        return;
    default:
        return Step(CountSteps(event, control_));
    }
}

void CParamKnobKeyboardControl::Step(double steps) {
    gesture_.Continue([&] { MoveBySteps(control_, steps, pixelRange_); });
}

void CParamKnobKeyboardControl::OnKeyUp(const GUI::IKeyEvent& event) {
    FollowShiftKey({&control_}, event);
    if (AcceptsKey(event)) gesture_.End();
}

bool CParamKnobKeyboardControl::AcceptsKey(const GUI::IKeyEvent& event) {
    return event.GetKeyCode() == GUI::EKeyCode::Shift || GetKeyCommand(event) != EKeyCommand::None;
}

} // namespace Vantor::DataModel::GUIWidgets
