/*
 * Couples two parameters so that a change or a gesture on either reaches the other. Value events
 * go through Transfer, begin and end events through MirrorBegin and MirrorEnd, and flags keep the
 * other parameter's reply from travelling back. Binding, enabling and resuming all rely on Hold
 * and Release, which attach and detach the listeners.
 */
#include "datamodel/Objects/links/CCaptureParamConnection.h"

#include "datamodel/Objects/links/CParamMapping.h"

#include <utility>

namespace Vantor::DataModel::Objects {

CCaptureParamConnection::CCaptureParamConnection(ICaptureParam* first, ICaptureParam* second)
    : first_{first,
             {this, &CCaptureParamConnection::OnFirstValueChanged,
              &CCaptureParamConnection::OnFirstBeginCapture,
              &CCaptureParamConnection::OnFirstEndCapture}},
      second_{second,
              {this, &CCaptureParamConnection::OnSecondValueChanged,
               &CCaptureParamConnection::OnSecondBeginCapture,
               &CCaptureParamConnection::OnSecondEndCapture}} {
    GetCurveFunctions(EParamValueCurve::Linear, &forward_, &inverse_);
}

void CCaptureParamConnection::Bind(CEnd& end, ICaptureParam* param) {
    // The exchange happens while disabled, so that Release can still end a mirrored gesture on the
    // old parameter.
    const bool wasEnabled = isEnabled_;
    SetEnabled(false);
    end.param = param;
    SetEnabled(wasEnabled);
}

void CCaptureParamConnection::Disconnect() {
    SetSecond(nullptr);
    SetFirst(nullptr);
}

void CCaptureParamConnection::SetEnabled(bool isEnabled) {
    if (isEnabled == isEnabled_) return;
    // Set before Hold, because Synchronize does nothing while this flag is false.
    isEnabled_ = isEnabled;
    if (isEnabled)
        Hold();
    else
        Release();
    enabledChangedEvent_.Notify();
}

void CCaptureParamConnection::Pause(bool isPaused) {
    if (isPaused == isPaused_) return;
    isPaused_ = isPaused;
    if (isPaused || !isEnabled_) return;
    // Connecting anew refreshes both last values, so that diff mode does not take what moved
    // during the pause for a step.
    Release();
    Hold();
}

void CCaptureParamConnection::Hold() {
    if (!first_.param || !second_.param) return;
    first_.listener.ListenTo(first_.param);
    second_.listener.ListenTo(second_.param);
    // A gesture already under way is mirrored at once; if both are captured, only the second's is.
    if (second_.param->IsCaptured())
        OnSecondBeginCapture();
    else if (first_.param->IsCaptured())
        OnFirstBeginCapture();
    first_.lastValue = first_.param->GetValue();
    second_.lastValue = second_.param->GetValue();
    Synchronize();
}

void CCaptureParamConnection::Release() {
    // The listeners leave first, so ending the mirrored gestures brings no reply back here.
    first_.listener.Leave();
    second_.listener.Leave();
    OnSecondEndCapture();
    OnFirstEndCapture();
}

void CCaptureParamConnection::Synchronize() {
    if (isEnabled_) OnSecondValueChanged();
}

void CCaptureParamConnection::SetResponseCurve(EParamValueCurve curve) {
    GetCurveFunctions(curve, &forward_, &inverse_);
    Synchronize();
}

void CCaptureParamConnection::SetNormalized(bool isNormalized) {
    if (isNormalized == isNormalized_) return;
    isNormalized_ = isNormalized;
    Synchronize();
}

void CCaptureParamConnection::SetDiffMode(bool isDiffMode) {
    if (isDiffMode == isDiffMode_) return;
    isDiffMode_ = isDiffMode;
    if (!isDiffMode) Synchronize();
}

void CCaptureParamConnection::Transfer(CEnd& from, CEnd& to) {
    if (isPaused_ || isTransferring_ || !from.param || !to.param) return;
    isTransferring_ = true;
    // Only the step counts: with an identity curve, a source going from 2 to 5 takes a target at
    // 10 to 13.
    if (isDiffMode_)
        to.param->SetValue(to.param->GetValue() + Map(from.param->GetValue(), from, to) -
                           Map(from.lastValue, from, to));
    else
        Follow(from, to);
    // The target's own event was ignored during the transfer, so its last value must be refreshed
    // here too. A listener may have unbound either end.
    if (from.param) from.lastValue = from.param->GetValue();
    if (to.param) to.lastValue = to.param->GetValue();
    isTransferring_ = false;
}

void CCaptureParamConnection::Follow(const CEnd& from, const CEnd& to) {
    const double wanted = Map(from.param->GetValue(), from, to);
    to.param->SetValue(wanted);
    if (!isConstrained_ || !from.param || !to.param) return; // a listener may have unbound them
    const double taken = to.param->GetValue();
    // If the target rounds 2.6 to 3, an identity curve takes the source to 3 as well.
    if (taken != wanted) from.param->SetValue(Map(taken, to, from));
}

double CCaptureParamConnection::Map(double value, const CEnd& from, const CEnd& to) const {
    // The direction is told by address, so the ends must be the members themselves and not copies.
    const bool isForward = &from == &first_;
    const CParamMapping mapping{isForward ? *forward_ : *inverse_, isNormalized_, IsReversed()};
    return isForward ? mapping.Map(value, from.param->GetInfo(), to.param->GetInfo())
                     : mapping.MapBack(value, from.param->GetInfo(), to.param->GetInfo());
}

// A gesture that comes back from the other parameter is the mirror image of its own.
void CCaptureParamConnection::MirrorBegin(CEnd& from, CEnd& to) {
    if (to.isMirrored) return;
    // Set before BeginCapture, so that the reply from the other parameter is stopped by the test
    // above.
    from.isMirrored = true;
    to.param->BeginCapture();
}

void CCaptureParamConnection::MirrorEnd(CEnd& from, CEnd& to) {
    // Cleared before EndCapture, so that the reply finds nothing left to end.
    if (std::exchange(from.isMirrored, false)) to.param->EndCapture();
}

} // namespace Vantor::DataModel::Objects
