/*
 * Finds where the value of a curve or surface lies for given argument positions. Arguments go from
 * position to value on their axes, through the function, and from value to position on the last
 * axis.
 */
#include "datamodel/Controls/FunctionViewers.h"

#include "math/IBinaryFunction.h"
#include "math/IFunction.h"

namespace Vantor::DataModel::Controls {

CCurveViewer::CCurveViewer(const Objects::IConstCaptureCurve* curve) : TFunctionViewer(curve) {}

void CCurveViewer::Connect(Objects::IConstCaptureCurve& curve) {
    Bind(curve);
    // Announces the curve once more after both axes have moved to it.
    Update();
}

void CCurveViewer::SetOrientation(bool isVertical) {
    if (isVertical == isVertical_) return;
    isVertical_ = isVertical;
    // The axes keep their settings, but a turned curve needs drawing again.
    OnConfigChanged();
}

double CCurveViewer::GetYPosition(bool clamp, double xPosition) const {
    // With plain linear axes, position 0.5 on 0 to 10 gives x = 5; if the curve is 2 there, a
    // second axis from 0 to 4 returns 0.5.
    const double x = axes_[0].PositionToValue(xPosition);
    return axes_[1].ValueToPosition(clamp, object_->GetValue().Evaluate(x));
}

CSurfaceViewer::CSurfaceViewer(const Objects::IConstCaptureSurface* surface)
    : TFunctionViewer(surface) {}

double CSurfaceViewer::GetZPosition(bool clamp, double xPosition, double yPosition) const {
    const double x = axes_[0].PositionToValue(xPosition);
    const double y = axes_[1].PositionToValue(yPosition);
    return axes_[2].ValueToPosition(clamp, object_->GetValue().Evaluate(x, y));
}

} // namespace Vantor::DataModel::Controls
