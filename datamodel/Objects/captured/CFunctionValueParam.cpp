/*
 * Computes a parameter's value from a bound function and its argument parameters on every read,
 * without caching it. The sources report their gestures to a shared counter, which turns them into
 * one capture of this parameter. Binding a function also copies the description of its value axis,
 * and that copy supplies the default when a read cannot be carried out.
 */
#include "datamodel/Objects/captured/CFunctionValueParam.h"

namespace Vantor::DataModel::Objects {

CFunctionValueParam::CFunctionValueParam()
    : infoListener_(this, &CFunctionValueParam::CopyValueAxis) {}

void CFunctionValueParam::OnSourceCaptured() {
    // Overlapping gestures become one: if curve and x are both captured, the count goes 1, 2, 1,
    // 0, and only the first 1 begins and the 0 ends the capture.
    if (++capturedSources_ == 1) capture_.BeginCapture();
}

void CFunctionValueParam::OnSourceReleased() {
    if (--capturedSources_ == 0) capture_.EndCapture();
}

void CFunctionValueParam::CopyValueAxis() {
    // Unbinding the function does not undo this copy, so its default remains available.
    GetInfo().CopyFrom(*valueAxis_);
}

CCaptureCurveValueParam::CCaptureCurveValueParam(const IConstCaptureCurve* curve,
                                                 const IConstCaptureParam* x)
    : curve_(this), x_(this) {
    SetCurve(curve);
    SetXParam(x);
}

double CCaptureCurveValueParam::GetValue() const {
    // Lives until the return, so sources of this same kind are read within this step. The cost is
    // spent before evaluating, and only if both sources are there.
    CChangeStep step;
    if (!curve_.Get() || !x_.Get() || !step.Spend(curve_.GetBytes())) return GetInfo().GetDefault();
    return curve_.Get()->GetValue().Evaluate(x_.Get()->GetValue());
}

void CCaptureCurveValueParam::Disconnect() {
    // Releases a source that is still captured, so a running capture ends once the last one is
    // unbound.
    SetCurve(nullptr);
    SetXParam(nullptr);
}

CCaptureSurfaceValueParam::CCaptureSurfaceValueParam(const IConstCaptureSurface* surface,
                                                     const IConstCaptureParam* x,
                                                     const IConstCaptureParam* y)
    : surface_(this), x_(this), y_(this) {
    SetSurface(surface);
    SetXParam(x);
    SetYParam(y);
}

double CCaptureSurfaceValueParam::GetValue() const {
    CChangeStep step;
    // The null checks come first: without all three sources nothing is spent.
    if (!surface_.Get() || !x_.Get() || !y_.Get() || !step.Spend(surface_.GetBytes()))
        return GetInfo().GetDefault();
    return surface_.Get()->GetValue().Evaluate(x_.Get()->GetValue(), y_.Get()->GetValue());
}

void CCaptureSurfaceValueParam::Disconnect() {
    SetSurface(nullptr);
    SetXParam(nullptr);
    SetYParam(nullptr);
}

} // namespace Vantor::DataModel::Objects
