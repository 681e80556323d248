/*
 * Turns the positions and gestures of a widget into writes on the bound parameter. Positions and
 * resets go through the enable check to Write, which first reopens the parameter's gesture if the
 * control is still held. Fine mode multiplies the intervals between steps.
 */
#include "datamodel/Controls/CParamControl.h"

#include "datamodel/ClampPosition.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "foundation/Core/Numbers.h"

namespace Vantor::DataModel::Controls {

void CParamControl::Connect(Objects::ICaptureParam& param) {
    // Comes first, while param_ is still the parameter whose gesture is open.
    EndCapture();
    param_ = &param;
    SetParam(param);
}

void CParamControl::BeginCapture() {
    if (IsCaptured()) return;
    capture_.BeginCapture();
    param_->BeginCapture();
}

void CParamControl::EndCapture() {
    if (!IsCaptured()) return;
    capture_.EndCapture();
    param_->EndCapture();
}

void CParamControl::SetPosition(double position) {
    if (IsEnabled()) Write(PositionToValue(ClampPosition(position, 1)));
}

void CParamControl::ResetToDefault() {
    if (IsEnabled()) Write(param_->GetInfo().GetDefault());
}

void CParamControl::Write(double value) {
    if (IsCaptured() && !param_->IsCaptured()) {
        // Whoever hears of the begin may delete the control, or bind it to another parameter.
        if (!life_.Survives([this] { param_->BeginCapture(); }) || !IsCaptured()) return;
    }
    param_->SetValue(value);
}

void CParamControl::SetFineMode(bool isFine) {
    if (isFine == isFine_) return;
    isFine_ = isFine;
    const int steps = GetStepsCount();
    if (steps == -1) return;
    if (!isFine) return ApplyStepsCount((steps - 1) / fineRatio_ + 1);

    // Scales the intervals, not the steps: at ratio 10, 11 steps become 101, and the way back
    // gives (101 - 1) / 10 + 1 = 11.
    const int fineSteps = Core::TruncateToInt(fineRatio_ * (steps - 1.0) + 1);
    SetStepsCount(fineSteps);
    // A count that did not take is put back, and the mode stays off.
    if (GetStepsCount() == fineSteps) return;
    SetStepsCount(steps);
    isFine_ = false;
}

void CParamControl::SetFineRatio(int ratio) {
    ratio = std::max(ratio, 1);
    if (ratio == fineRatio_) return;
    const bool wasFine = isFine_;
    // Leaves fine mode under the old ratio, because the way back divides by it.
    SetFineMode(false);
    fineRatio_ = ratio;
    SetFineMode(wasFine);
}

} // namespace Vantor::DataModel::Controls
