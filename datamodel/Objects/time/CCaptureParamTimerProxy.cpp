#include "datamodel/Objects/time/CCaptureParamTimerProxy.h"

#include "foundation/Core/CAutoLock.h"

#include <cmath>

namespace Vantor::DataModel::Objects {

using Core::CAutoLock;

CConstCaptureParamTimerProxy::CConstCaptureParamTimerProxy(const IConstCaptureParam* source,
                                                           System::ITimerProvider* timers)
    : source_(source), timers_(timers), timer_(this, &CConstCaptureParamTimerProxy::OnTimer),
      valueListener_(this, &CConstCaptureParamTimerProxy::OnSourceValueChanged) {
    valueListener_.ListenTo(&source->GetValueChangedEvent());
    value_ = source->GetValue();
    if (source->IsCaptured()) capture_.BeginCapture();
    SetRefreshTime(50);
}

CConstCaptureParamTimerProxy::~CConstCaptureParamTimerProxy() {
    timers_->RemoveTimer(&timer_, false);
}

void CConstCaptureParamTimerProxy::SetRefreshTime(int ms) {
    refreshTime_ = ms;
    timers_->AddTimer(ms, &timer_);
}

void CConstCaptureParamTimerProxy::SetRefreshEnabled(bool isEnabled) {
    const CAutoLock lock(lock_);
    isRefreshEnabled_ = isEnabled;
}

// Runs on any thread.
void CConstCaptureParamTimerProxy::OnSourceValueChanged() {
    if (writer_.load(std::memory_order_relaxed) == std::this_thread::get_id()) return;
    isValuePending_.store(true, std::memory_order_release);
}

void CConstCaptureParamTimerProxy::Refresh() {
    const CAutoLock lock(lock_);
    // The mark goes before the value is read: a change that comes now is read here or next time.
    if (!isRefreshEnabled_ || !isValuePending_.exchange(false, std::memory_order_acquire)) return;
    value_ = source_->GetValue();
    NotifyValueChanged();
}

void CConstCaptureParamTimerProxy::OnTimer() {
    if (isPaused_) return;
    // A gesture that ends from here on ends on the next tick, behind its last value.
    const bool isCaptured = source_->IsCaptured();
    if (isCaptured) capture_.BeginCapture();
    Refresh();
    // A listener may have begun a gesture meanwhile.
    if (!isCaptured && !source_->IsCaptured()) capture_.EndCapture();
}

void CCaptureParamTimerProxy::BeginCapture() {
    source_->BeginCapture();
    capture_.BeginCapture();
}

void CCaptureParamTimerProxy::EndCapture() {
    source_->EndCapture();
    capture_.EndCapture();
}

void CCaptureParamTimerProxy::SetValue(double value) {
    const bool wasPending = isValuePending_.exchange(false, std::memory_order_acquire);
    const double previous = std::exchange(value_, value);

    const std::thread::id outerWriter = writer_.exchange(std::this_thread::get_id());
    source_->SetValue(value);
    writer_ = outerWriter;

    if (wasPending || std::islessgreater(value, previous)) NotifyValueChanged();
}

} // namespace Vantor::DataModel::Objects
