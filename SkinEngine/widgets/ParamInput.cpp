/*
 * Turns keys, the wheel and drags into positions of a parameter control. Keys and the wheel count
 * steps, and the count times the size of one step is the distance to move. A drag instead works
 * from an anchor, so its position is computed afresh at every move. Where a gesture is passed in,
 * the changes run inside it and stop once it is over.
 */
#include "SkinEngine/widgets/ParamInput.h"

#include <algorithm>

namespace Vantor::DataModel::GUIWidgets {

namespace {

double GetFineFactor(const Controls::IParamControl& control, bool isFine) {
    return isFine ? 1.0 / control.GetFineRatio() : 1;
}

EKeyCommand GetCharacterCommand(int character) {
    switch (character) {
    case '+':
        return EKeyCommand::Plus;
    case '-':
        return EKeyCommand::Minus;
    case 'd':
    case 'D':
        return EKeyCommand::Reset;
    case 'e':
    case 'E':
        return EKeyCommand::FineEdit;
    default:
        return EKeyCommand::None;
    }
}

} // namespace

double GetStep(const Controls::IParamControl& control, double pixelRange) {
    // Fine mode has divided the steps already.
    const double positions = control.GetVisibleStepsCount();
    // Five steps lie 1 / 4 = 0.25 apart. A single step has nowhere to go, and the 0 also avoids a
    // division by zero.
    if (positions > 0) return positions > 1 ? 1 / (positions - 1) : 0;
    // With a range of 200 pixels and a fine ratio of 10, a step is 0.005, or 0.0005 in fine mode.
    return pixelRange == 0 ? 0 : GetFineFactor(control, control.IsFineMode()) / pixelRange;
}

void MoveBySteps(Controls::IParamControl& control, double steps, double pixelRange) {
    // Setting the same position again would round a value that lies between two steps.
    const double distance = steps * GetStep(control, pixelRange);
    if (distance != 0) control.SetPosition(control.GetPosition() + distance);
}

void MoveByWheel(CGesture& gesture, Controls::IParamControl& control,
                 const GUI::IMouseWheelEvent& event, double pixelRange) {
    // The host need not hear of a wheel that moves nothing, such as one that turns sideways.
    if (event.GetDelta() * GetStep(control, pixelRange) == 0) return;
    // Has to come before the move, since GetStep reads the fine mode when the distance is
    // computed.
    FollowShiftKey({&control}, event);
    if (!gesture.Continue([&] { MoveBySteps(control, event.GetDelta(), pixelRange); })) return;
    // End answers false when the gesture's owner is gone; the control is then left alone.
    if (gesture.End()) control.SetFineMode(false);
}

bool ResetToDefaults(CGesture& gesture, ParamControls controls) {
    // Stops at the first false, so no further control is touched once the gesture is over.
    return std::ranges::all_of(controls, [&](Controls::IParamControl* control) {
        return gesture.Continue([&] { control->ResetToDefault(); });
    });
}

EKeyCommand GetKeyCommand(const GUI::IKeyEvent& event) {
    switch (event.GetKeyCode()) {
    case GUI::EKeyCode::Up:
        return EKeyCommand::Up;
    case GUI::EKeyCode::Down:
        return EKeyCommand::Down;
    case GUI::EKeyCode::Left:
        return EKeyCommand::Left;
    case GUI::EKeyCode::Right:
        return EKeyCommand::Right;
    case GUI::EKeyCode::PageUp:
        return EKeyCommand::PageUp;
    case GUI::EKeyCode::PageDown:
        return EKeyCommand::PageDown;
    case GUI::EKeyCode::Character:
        return GetCharacterCommand(event.GetChar());
    default:
        return EKeyCommand::None;
    }
}

// Three strokes of PageDown at a page ratio of 10 give -30. Keys that do not move the position
// give 0.
double CountSteps(const GUI::IKeyEvent& event, const Controls::IParamControl& control) {
    const double strokes = event.GetRepeatCount();
    switch (GetKeyCommand(event)) {
    case EKeyCommand::Up:
    case EKeyCommand::Right:
        return strokes;
    case EKeyCommand::Down:
    case EKeyCommand::Left:
        return -strokes;
    case EKeyCommand::PageUp:
        return strokes * control.GetPageRatio();
    case EKeyCommand::PageDown:
        return -strokes * control.GetPageRatio();
    case EKeyCommand::Plus:
        return control.IsReversed() ? -strokes : strokes;
    case EKeyCommand::Minus:
        return control.IsReversed() ? strokes : -strokes;
    default:
        return 0;
    }
}

void CDragAxis::Start(int pixel, bool isFine) {
    startPixel_ = lastPixel_ = pixel;
    startPosition_ = control_.GetPosition();
    isFine_ = isFine;
}

void CDragAxis::MoveTo(int pixel, bool isFine, double pixelRange) {
    // Anchors at the last pixel and not at the new one, so the way covered by this very call still
    // counts, at the new ratio.
    if (isFine != isFine_) Start(lastPixel_, isFine);
    lastPixel_ = pixel;
    if (pixelRange == 0) return;
    const double distance = GetFineFactor(control_, isFine) * (pixel - startPixel_);
    // From position 0.5 at pixel 100 with a range of 200, pixel 120 gives 0.6, or 0.51 in fine
    // mode with a ratio of 10.
    control_.SetPosition(startPosition_ + distance / pixelRange);
}

} // namespace Vantor::DataModel::GUIWidgets
