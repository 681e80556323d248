/*
 * Turns presses and clicks on three kinds of button into steps of a parameter, a momentary top
 * position or the run of an action. Each kind overrides hooks of CPushUserControl and makes its
 * changes through gestures, so that they happen inside a capture. Such a change can delete the
 * button, so code that goes on afterwards first asks whether it still exists.
 */
#include "SkinEngine/widgets/buttons/ButtonControls.h"

#include "SkinEngine/widgets/ParamInput.h"
#include "foundation/Core/Numbers.h"

#include <cmath>

namespace Vantor::DataModel::GUIWidgets {

namespace {

bool IsResetKey(const GUI::IKeyEvent& event) {
    return event.GetKeyCode() == GUI::EKeyCode::Character && event.GetChar() == 'd';
}

} // namespace

void CButtonUserControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (!IsWidgetEnabled()) return;
    FollowShiftKey({&control_}, event);
    // Returns before the base class sees the press, so a reset does not start a push that would
    // also advance the parameter.
    if (event.IsModifierDown(resetModifier_))
        return reset_.Finish([this] { control_.ResetToDefault(); });
    CPushUserControl::OnLeftButtonDown(event);
}

void CButtonUserControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    FollowShiftKey({&control_}, event);
    CPushUserControl::OnLeftButtonUp(event);
}

void CButtonUserControl::OnRightButtonDown(const GUI::IMouseEvent&) {
    if (IsWidgetEnabled()) ResetToDefaults(rightClick_, {&control_});
}

void CButtonUserControl::OnMouseMove(const GUI::IMouseEvent& event) {
    // A move closes the gesture that a right click left open. With none open, End changes nothing
    // and answers true.
    if (rightClick_.End()) CPushUserControl::OnMouseMove(event);
}

void CButtonUserControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (IsResetKey(event) && IsWidgetEnabled())
        return reset_.Finish([this] { control_.ResetToDefault(); });
    CPushUserControl::OnKeyDown(event);
}

bool CButtonUserControl::AcceptsKey(const GUI::IKeyEvent& event) {
    return IsResetKey(event) || CPushUserControl::AcceptsKey(event);
}

void CButtonUserControl::OnRelease(bool isCompleted) {
    // A completed click advances before its gesture ends; an abandoned one ends without a change.
    if (isCompleted) return click_.Finish([this] { Advance(); });
    click_.End();
}

void CButtonUserControl::Interrupt() {
    if (rightClick_.End()) CPushUserControl::Interrupt();
}

void CButtonUserControl::Advance() {
    // The number of the last step, counted from 0. With fewer than two steps there is no next one,
    // and the division below would fail.
    const float last = static_cast<float>(Core::TruncateToInt(control_.GetVisibleStepsCount())) - 1;
    if (last <= 0) return;
    // Rounds to the nearest step. With five steps last is 4: position 0.5 is step 2 and moves to 3
    // / 4 = 0.75, while position 1 is step 4 and wraps to 0 if looping.
    const double step = std::trunc(last * control_.GetPosition() + 0.5);
    if (step < last)
        control_.SetPosition((step + 1) / last);
    else if (isLoop_)
        control_.SetPosition(0);
}

CToggleSwitchUserControl::CToggleSwitchUserControl(GUI::ILightWidget& widget,
                                                   Controls::IParamControl& control,
                                                   CPushableWidgetState& state)
    : CPushUserControl(widget, state, {&control}), control_(control),
      endListener_(this, &CToggleSwitchUserControl::OnCaptureEnded) {
    // A control ends its gesture before it leaves a parameter: the last moment to let that fall.
    endListener_.ListenTo(&control.GetEndCaptureEvent());
}

void CToggleSwitchUserControl::OnPress() {
    // Leaves the gesture open, which holds the capture until the release.
    gesture_.Continue([this] { control_.SetPosition(1); });
}

void CToggleSwitchUserControl::OnRelease(bool) {
    // After an interrupt has let the parameter fall, a later release must not set it again.
    if (!gesture_.IsActive()) return;
    // Without a new begin: this may be the end of the gesture that is being announced.
    if (life_.Survives([this] { control_.SetPosition(0); })) gesture_.End();
}

void CToggleSwitchUserControl::OnCaptureEnded() {
    // End clears the active flag before it ends the capture, so the button's own release is not
    // taken for an interrupt here.
    if (gesture_.IsActive()) Interrupt();
}

void CActionButtonUserControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (!life_.Survives([&] { CPushUserControl::OnLeftButtonDown(event); })) return;
    if (isOnMouseDown_ && IsWidgetEnabled()) RunAction();
}

void CActionButtonUserControl::OnClicked() {
    // In mouse-down mode the press has run the action already, and a click must not run it twice.
    if (!isOnMouseDown_) RunAction();
}

bool CActionButtonUserControl::IsPushKey(const GUI::IKeyEvent& event) const {
    return event.GetKeyCode() == GUI::EKeyCode::Return;
}

void CActionButtonUserControl::RunAction() {
    run_.Finish([this] { control_.GetAction()->Execute(); });
}

} // namespace Vantor::DataModel::GUIWidgets
