#include "datamodel/Objects/time/CCaptureParamTimeLink.h"

#include <algorithm>
#include <cmath>

namespace Vantor::DataModel::Objects {

CCaptureParamTimeLink::CCaptureParamTimeLink(System::ITimerProvider* timers,
                                             const IConstCaptureParam* source,
                                             ICaptureParam* target)
    : timers_(timers), timer_(this, &CCaptureParamTimeLink::OnTimer) {
    SetRefreshTime(50);
    SetSource(source);
    SetTarget(target);
}

CCaptureParamTimeLink::~CCaptureParamTimeLink() {
    timers_->RemoveTimer(&timer_, false);
}

void CCaptureParamTimeLink::SetRefreshTime(int ms) {
    if (ms == refreshTime_) return;
    refreshTime_ = ms;
    timers_->AddTimer(ms, &timer_);
}

void CCaptureParamTimeLink::SetDuration(int ms) {
    const int previous = std::exchange(duration_, ms);
    if (ms <= 0 && previous > 0 && !IsPaused()) Step();
}

void CCaptureParamTimeLink::Pause(bool isPaused) {
    if (!isPaused && isMoving_ && source_ && source_->GetValue() != goal_) EndMove();
    TBaseCaptureObjectLink::Pause(isPaused);
}

void CCaptureParamTimeLink::Update() {
    clock_.Start();
    if (source_ && target_) {
        start_ = target_->GetValue();
        goal_ = source_->GetValue();
    }
    isMoving_ = source_ && target_ && std::islessgreater(start_, goal_);
    if (!isMoving_) return EndMove();
    if (duration_ <= 0) Step();
}

void CCaptureParamTimeLink::OnTimer() {
    Step();
    // In a ring of links each step starts the next link's move anew, so no move ever ends.
    if (isEndPending_ && sinceSourceEnd_.GetElapsedMilliseconds() >= duration_) EndIfPending();
}

void CCaptureParamTimeLink::Step() {
    if (!isMoving_) return;
    const double progress = GetProgress();
    if (progress < 1) {
        if (!StepTo(progress)) EndMove();
        return;
    }
    isMoving_ = false;
    StepTo(1);
    if (!isMoving_) EndMove(); // unless the target's listeners have started a new move
}

double CCaptureParamTimeLink::GetProgress() const {
    return duration_ > 0 ? std::min(clock_.GetElapsedMilliseconds() / duration_, 1.0) : 1;
}

// False when the target has arrived.
bool CCaptureParamTimeLink::StepTo(double progress) {
    if (!std::islessgreater(target_->GetValue(), goal_)) return false;
    const bool wasStepping = std::exchange(isStepping_, true);
    target_->SetValue(std::lerp(start_, goal_, progress));
    isStepping_ = wasStepping;
    return target_ && target_->GetValue() != goal_; // a listener may have unbound it
}

void CCaptureParamTimeLink::EndMove() {
    isMoving_ = false;
    EndIfPending();
}

void CCaptureParamTimeLink::EndIfPending() {
    if (std::exchange(isEndPending_, false)) EndTargetCapture();
}

void CCaptureParamTimeLink::OnSourceBeginCapture() {
    isEndPending_ = false;
    if (!isTargetCaptureBegun_) TBaseCaptureObjectLink::OnSourceBeginCapture();
}

void CCaptureParamTimeLink::OnSourceEndCapture() {
    if (!isMoving_) return TBaseCaptureObjectLink::OnSourceEndCapture();
    isEndPending_ = isTargetCaptureBegun_;
    sinceSourceEnd_.Start();
}

} // namespace Vantor::DataModel::Objects
