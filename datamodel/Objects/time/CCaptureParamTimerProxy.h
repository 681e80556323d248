#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/TCaptureEvents.h"
#include "datamodel/TICaptureObjectProxy.h"
#include "foundation/Core/TListener.h"
#include "foundation/System/CCriticalSection.h"
#include "foundation/System/ITimerProvider.h"

#include <atomic>
#include <thread>

namespace Vantor::DataModel::Objects {

/// Shows a parameter that other threads change, such as the audio thread, to listeners that must
/// run on one thread only: that of the timers. On each tick (50 ms) it fires, in this order, the
/// begin of a gesture, the new value and the end of a gesture. Whatever the source does in between
/// shows as its last state; a gesture that begins and ends between two ticks does not show.
///
/// The source's value and gesture flag are read on the timers' thread. Source and timers outlive
/// the proxy; its listener on the source never blocks.
class CConstCaptureParamTimerProxy
    : public TCaptureEvents<TIConstCaptureObjectTimerProxy<IConstCaptureParam>> {
public:
    CConstCaptureParamTimerProxy(const IConstCaptureParam* source, System::ITimerProvider* timers);
    ~CConstCaptureParamTimerProxy() override;

    double GetValue() const override { return value_; }
    const IConstParamInfo& GetInfo() const override { return source_->GetInfo(); }

    void SetRefreshTime(int ms) override;
    int GetRefreshTime() const override { return refreshTime_; }

    void Refresh() override;
    void SetRefreshEnabled(bool isEnabled) override;

    /// While paused nothing is looked at; the next tick afterwards catches up.
    void SetPaused(bool isPaused) { isPaused_ = isPaused; }
    bool IsPaused() const { return isPaused_; }

protected:
    double value_;
    std::atomic<bool> isValuePending_ = false;
    /// What the source announces while this thread writes it is no news to the proxy.
    std::atomic<std::thread::id> writer_;

private:
    void OnTimer();
    void OnSourceValueChanged();

    const IConstCaptureParam* source_;
    System::ITimerProvider* timers_;
    Core::TCommand<CConstCaptureParamTimerProxy> timer_;
    int refreshTime_ = 0;
    bool isPaused_ = false;
    System::CCriticalSection lock_; // held during a refresh
    bool isRefreshEnabled_ = true;
    Core::TListener<CConstCaptureParamTimerProxy> valueListener_;
};

/// Passes what it is told straight on to the source, on the caller's thread, which is that of the
/// timers. It shows the value written to it, also when the source made another one of it, until the
/// source changes again.
class CCaptureParamTimerProxy
    : public CConstCaptureParamTimerProxy,
      public virtual TICaptureObjectTimerProxy<IConstCaptureParam, ICaptureParam> {
public:
    CCaptureParamTimerProxy(ICaptureParam* source, System::ITimerProvider* timers)
        : CConstCaptureParamTimerProxy(source, timers), source_(source) {}

    void SetValue(double value) override;
    void BeginCapture() override;
    void EndCapture() override;

private:
    ICaptureParam* source_;
};

} // namespace Vantor::DataModel::Objects
