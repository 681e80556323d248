#pragma once

#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/TCaptureEvents.h"
#include "datamodel/TICaptureObjectWrapper.h"
#include "foundation/Core/IRefreshTime.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/System/timers/CPreciseCPUWatch.h"
#include "foundation/System/timers/ITimerProvider.h"

#include <algorithm>

namespace Vantor::DataModel::Objects {

/// The recent history of an object as a function of time: 0 is the newest sample, negative times,
/// in seconds, lie before it. Takes its samples on a timer and tells its listeners after each; the
/// gesture events never fire. All objects involved live on the timer's thread.
///
/// History keeps the samples, Info describes the function, with the time on its x axis.
template <typename Source, typename Interface, typename Info, typename History>
class TFunctionOverTime : public TDescribedCapture<Interface, Info>,
                          public virtual Core::IRefreshTime {
public:
    static constexpr int kMaxSamples = 1 << 20;

    const History& GetValue() const override { return history_; }

    /// Changing either time starts the history anew.
    void SetRefreshTime(int milliseconds) override {
        refreshTime_ = std::max(milliseconds, 1);
        timers_->AddTimer(refreshTime_, &timer_);
        ResizeHistory();
    }

    int GetRefreshTime() const override { return refreshTime_; }

    void SetDuration(int milliseconds) {
        duration_ = std::max(milliseconds, 0);
        history_.SetDuration(duration_ * 0.001);
        ResizeHistory();
        this->GetInfo().SetXInfo(
            CParamInfo(kFloat, "time", "s", "", nullptr, duration_ * -0.001, 0, 0));
    }

    int GetDuration() const { return duration_; }

    /// While paused no sample is taken; the time goes on.
    void SetPaused(bool paused) { paused_ = paused; }
    bool IsPaused() const { return paused_; }

protected:
    TFunctionOverTime(System::ITimerProvider* timers, int refreshTime)
        : timers_(timers), timer_(this, &TFunctionOverTime::OnTimer) {
        SetRefreshTime(refreshTime);
        SetDuration(kDefaultDuration);
        clock_.Start();
    }

    ~TFunctionOverTime() override { timers_->RemoveTimer(&timer_, false); }

    virtual void AddSample(const Source& source, double time) = 0;
    int GetCapacity() const { return std::min(duration_ / refreshTime_, kMaxSamples); }

    const Source* source_ = nullptr;
    History history_;

private:
    static constexpr int kDefaultDuration = 10000;

    void ResizeHistory() { history_.SetCapacity(GetCapacity()); }

    void OnTimer() {
        if (paused_ || !source_) return;
        AddSample(*source_, clock_.GetElapsedMilliseconds() * 0.001);
        this->NotifyValueChanged();
    }

    System::ITimerProvider* timers_;
    Core::TCommand<TFunctionOverTime> timer_;
    System::CPreciseCPUWatch clock_;
    int refreshTime_ = 1;
    int duration_ = 0; // milliseconds
    bool paused_ = false;
};

} // namespace Vantor::DataModel::Objects
