#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "datamodel/Controls/IParamViewer.h"
#include "gui/input/Events.h"

#include <initializer_list>

// What keys, the wheel and a drag mean to one parameter, on knobs, sliders and pads alike. A pixel
// range is the way of the mouse for all positions from 0 to 1; with a range of 0 nothing moves.
namespace Vantor::DataModel::GUIWidgets {

using ParamControls = std::initializer_list<Controls::IParamControl*>;

/// Fine mode is on while Shift is held.
template <class Event>
void FollowShiftKey(ParamControls controls, const Event& event) {
    for (Controls::IParamControl* control : controls)
        control->SetFineMode(event.IsModifierDown(GUI::EModifierKey::Shift));
}

/// A control with steps moves from one to the next, a continuous one by a pixel of the range.
double GetStep(const Controls::IParamControl& control, double pixelRange);
/// Moves the position; the gesture is the caller's business.
void MoveBySteps(Controls::IParamControl& control, double steps, double pixelRange);
/// Begins the gesture, moves the position and ends the gesture again, unless nothing is to move.
void MoveByWheel(CGesture& gesture, Controls::IParamControl& control,
                 const GUI::IMouseWheelEvent& event, double pixelRange);
/// Resets the controls inside the gesture, which stays open. False when it is over.
bool ResetToDefaults(CGesture& gesture, ParamControls controls);

enum class EKeyCommand {
    None,
    Up,
    Down,
    Left,
    Right,
    PageUp,
    PageDown,
    Plus,
    Minus,
    Reset,
    FineEdit,
};
EKeyCommand GetKeyCommand(const GUI::IKeyEvent& event);
/// How many steps the key moves the position, up or down. "+" and "-" mean the value, so they
/// change places on a reversed axis.
double CountSteps(const GUI::IKeyEvent& event, const Controls::IParamControl& control);

/// A drag along one axis. The position follows from the pointer's distance to an anchor, so travel
/// beyond an end is not forgotten and nothing is lost between two steps.
class CDragAxis {
public:
    explicit CDragAxis(Controls::IParamControl& control) : control_(control) {}

    /// The pixel grows in the direction in which the position does.
    void Start(int pixel, bool isFine);
    /// A change of the fine mode moves the anchor to where the drag stands: nothing jumps.
    void MoveTo(int pixel, bool isFine, double pixelRange);

private:
    Controls::IParamControl& control_;
    int startPixel_ = 0;
    int lastPixel_ = 0;
    double startPosition_ = 0;
    bool isFine_ = false;
};

} // namespace Vantor::DataModel::GUIWidgets
