/*
 * Stands in front of a target parameter: a value set here reaches the target through link_, while
 * a change made to the target elsewhere is taken over here. isSettingValue_ and the link's
 * stepping state keep the two directions from feeding each other.
 */
#include "datamodel/Objects/time/CCaptureParamAnimation.h"

#include <cmath>

namespace Vantor::DataModel::Objects {

CCaptureParamAnimation::CCaptureParamAnimation(System::ITimerProvider* timers,
                                               ICaptureParam* target)
    : targetValueListener_(this, &CCaptureParamAnimation::FollowTarget),
      targetInfoListener_(this, &CCaptureParamAnimation::CopyTargetInfo), link_(timers) {
    link_.SetEnabled(true);
    if (target) Connect(*target);
}

void CCaptureParamAnimation::Connect(ICaptureParam& target) {
    Disconnect();
    target_ = &target;
    CopyTargetInfo();
    link_.SetTarget(&target);
    // Takes over the target's value before the link gets its source, so connecting does not start
    // from a stale value.
    SetValue(target.GetValue());
    link_.SetSource(this);
    targetValueListener_.ListenTo(&target.GetValueChangedEvent());
    targetInfoListener_.ListenTo(&target.GetInfo().GetChangedEvent());
}

void CCaptureParamAnimation::Disconnect() {
    // The listeners go first, as their handlers dereference target_.
    targetValueListener_.ListenTo(nullptr);
    targetInfoListener_.ListenTo(nullptr);
    link_.Disconnect();
    target_ = nullptr;
}

void CCaptureParamAnimation::SetValue(double value) {
    // False for equal values and for NaN, so neither is stored nor notified.
    if (!std::islessgreater(value, value_)) return;
    const bool wasSettingValue = std::exchange(isSettingValue_, true);
    value_ = value;
    NotifyValueChanged();
    // Restores the earlier state instead of false, so a nested call from a listener does not end
    // the outer one's guard.
    isSettingValue_ = wasSettingValue;
}

void CCaptureParamAnimation::SetEnabled(bool isEnabled) {
    // Disabling sets the link's duration to 0 but keeps duration_ for the next enabling.
    if (isEnabled != IsEnabled()) link_.SetDuration(isEnabled ? duration_ : 0);
    enable_.SetEnabled(isEnabled);
}

void CCaptureParamAnimation::SetDuration(int ms) {
    duration_ = ms;
    if (IsEnabled()) link_.SetDuration(ms);
}

void CCaptureParamAnimation::FollowTarget() {
    // Values that the link writes on its way would otherwise replace the value it is heading for.
    if (isSettingValue_ || link_.IsStepping()) return;
    if (CChangeStep step; step.Spend()) SetValue(target_->GetValue());
}

void CCaptureParamAnimation::CopyTargetInfo() {
    if (CChangeStep step; step.Spend()) GetInfo().CopyFrom(target_->GetInfo());
}

} // namespace Vantor::DataModel::Objects
