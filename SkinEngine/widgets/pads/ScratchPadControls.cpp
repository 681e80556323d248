/*
 * Turns mouse and key events into changes of the three axes of a pad. A mouse drag runs from
 * OnLeftButtonDown to OnLeftButtonUp and moves x, then y; the wheel moves z. Keys go through
 * GetKeyCommand to one gesture per axis, which stays open until EndGestures. Listeners may delete
 * the widget during a change or at the end of a gesture, so the boolean answers decide whether
 * members may still be used.
 */
#include "SkinEngine/widgets/pads/ScratchPadControls.h"

namespace Vantor::DataModel::GUIWidgets {

CScratchPadMouseControl::CScratchPadMouseControl(GUI::ILightWidget& widget, CPadAxes& axes)
    : widget_(widget), axes_(axes) {}

void CScratchPadMouseControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (!widget_.IsEnabled()) return;
    if (event.IsModifierDown(resetModifier_)) {
        // The reset is a complete gesture of its own, so no drag starts and later drag events are
        // ignored.
        if (ResetToDefaults(reset_, {&x_, &y_, &z_})) reset_.End();
        return;
    }
    const bool isFine = UpdateFineMode(event);
    xDrag_.Start(event.GetPosition().GetX(), isFine);
    // Negated because pixels count downwards: a move up from 100 to 90 becomes -100 to -90, a rise
    // of 10.
    yDrag_.Start(-event.GetPosition().GetY(), isFine);
    drag_.Begin();
}

void CScratchPadMouseControl::OnMouseDrag(const GUI::IMouseEvent& event) {
    if (!drag_.IsActive()) return;
    const bool isFine = UpdateFineMode(event);
    const Core::C2DPoint point = event.GetPosition();
    // y moves only if the gesture outlived the change of x, which may have ended the drag or the
    // widget.
    if (drag_.Continue([&] { xDrag_.MoveTo(point.GetX(), isFine, axes_.x.pixelRange); }))
        yDrag_.MoveTo(-point.GetY(), isFine, axes_.y.pixelRange);
}

void CScratchPadMouseControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    if (drag_.End()) UpdateFineMode(event);
}

void CScratchPadMouseControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    if (widget_.IsEnabled() && axes_.isZEditEnabled)
        fineEdit_.Open(widget_, z_, event.GetPosition());
}

void CScratchPadMouseControl::OnRightButtonDown(const GUI::IMouseEvent&) {
    // Resets on the press; the gesture stays open until the release or an interruption.
    if (widget_.IsEnabled()) ResetToDefaults(rightClick_, {&x_, &y_, &z_});
}

void CScratchPadMouseControl::OnMouseWheel(const GUI::IMouseWheelEvent& event) {
    if (widget_.IsEnabled()) MoveByWheel(wheel_, z_, event, axes_.z.pixelRange);
}

bool CScratchPadMouseControl::UpdateFineMode(const GUI::IMouseEvent& event) {
    FollowShiftKey({&x_, &y_}, event);
    return x_.IsFineMode() || y_.IsFineMode();
}

void CScratchPadMouseControl::Interrupt() {
    if (drag_.End()) rightClick_.End();
}

CScratchPadKeyboardControl::CScratchPadKeyboardControl(GUI::ILightWidget& widget, CPadAxes& axes)
    : widget_(widget), axes_(axes) {}

void CScratchPadKeyboardControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (!widget_.IsEnabled()) return;
    // Comes before the move, so that the step is made in the mode that Shift asks for now.
    FollowShiftKey({&x_, &y_, &z_}, event);
    const auto move = [&](CPadAxes::CAxis& axis, CGesture& gesture) {
        const double steps = CountSteps(event, axis.control);
        // The gesture is not ended here, so the repeats of a held key belong together.
        gesture.Continue([&] { MoveBySteps(axis.control, steps, axis.pixelRange); });
    };
    switch (GetKeyCommand(event)) {
    case EKeyCommand::None:
        return;
    case EKeyCommand::Left:
    case EKeyCommand::Right:
        return move(axes_.x, xGesture_);
    case EKeyCommand::Up:
    case EKeyCommand::Down:
    case EKeyCommand::PageUp:
    case EKeyCommand::PageDown:
        return move(axes_.y, yGesture_);
    case EKeyCommand::Plus:
    case EKeyCommand::Minus:
        return move(axes_.z, zGesture_);
    case EKeyCommand::Reset:
        if (ResetToDefaults(reset_, {&x_, &y_, &z_})) reset_.End();
        return;
    case EKeyCommand::FineEdit:
        return OpenFineEdit();
    }
}

void CScratchPadKeyboardControl::OnKeyUp(const GUI::IKeyEvent& event) {
    // The release of one command key ends the gestures of all three axes, even if another key is
    // still down. False means that the widget is gone, so the Shift state must not be followed.
    if (AcceptsKey(event) && !EndGestures()) return;
    FollowShiftKey({&x_, &y_, &z_}, event);
}

// A "+" that was typed with Shift comes up as another character when Shift is let go first. The
// release of Shift must then end its gesture.
bool CScratchPadKeyboardControl::AcceptsKey(const GUI::IKeyEvent& event) {
    if (event.GetKeyCode() == GUI::EKeyCode::Shift) return zGesture_.IsActive();
    return GetKeyCommand(event) != EKeyCommand::None;
}

void CScratchPadKeyboardControl::OpenFineEdit() {
    // The dialog has a gesture of its own.
    if (axes_.isZEditEnabled && EndGestures()) fineEdit_.Open(widget_, z_);
}

bool CScratchPadKeyboardControl::EndGestures() {
    // Stops at the first false, because the next gesture would be a member of a deleted widget.
    return xGesture_.End() && yGesture_.End() && zGesture_.End();
}

} // namespace Vantor::DataModel::GUIWidgets
