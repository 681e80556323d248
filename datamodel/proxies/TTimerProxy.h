#pragma once

#include "datamodel/TCaptureEvents.h"
#include "datamodel/TICaptureObject.h"
#include "datamodel/TICaptureObjectProxy.h"
#include "datamodel/proxies/CSourceCall.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/events/CLifeGuard.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "foundation/System/timers/ITimerProvider.h"

#include <atomic>
#include <thread>
#include <utility>

namespace Vantor::DataModel {

/// Shows a source that other threads change, such as the audio thread, to listeners that must run
/// on one thread only: that of the timers. On each tick (50 ms) it fires, in this order, the begin
/// of a gesture, the new value and the end of a gesture. Whatever the source does in between shows
/// as its last state; a gesture that begins and ends between two ticks does not show.
///
/// The source's value and gesture flag are read on the timers' thread, and its listener on the
/// source never blocks. Source and timers outlive the proxy; a disconnected one may at least be
/// destroyed without them. A derived class keeps the copy of the value.
template <typename Const>
class TTimerProxy : public TCaptureEvents<TIConstCaptureObjectTimerProxy<Const>>,
                    public virtual Core::IDisconnect {
public:
    ~TTimerProxy() override { TTimerProxy::Disconnect(); }

    /// Stops following the source for good.
    void Disconnect() override {
        valueListener_.ListenTo(nullptr);
        isValuePending_ = false;
        if (timers_) std::exchange(timers_, nullptr)->RemoveTimer(&timer_, false);
    }

    int GetRefreshTime() const override { return refreshTime_; }
    void SetRefreshTime(int ms) override {
        refreshTime_ = ms;
        if (timers_) timers_->AddTimer(ms, &timer_);
    }

    void Refresh() override {
        const Core::CAutoLock lock(lock_);
        // The mark goes before the value is read: a change that comes now is read here or next
        // time.
        if (!isRefreshEnabled_ || !isValuePending_.exchange(false, std::memory_order_acquire))
            return;
        ReadSource();
        this->NotifyValueChanged();
    }

    void SetRefreshEnabled(bool isEnabled) override {
        const Core::CAutoLock lock(lock_);
        isRefreshEnabled_ = isEnabled;
    }

    /// While paused nothing is looked at; the next tick afterwards catches up.
    void SetPaused(bool isPaused) { isPaused_ = isPaused; }
    bool IsPaused() const { return isPaused_; }

protected:
    template <typename Source>
    TTimerProxy(const Source& source, System::ITimerProvider* timers)
        : sourceCapture_(source), timers_(timers) {
        valueListener_.ListenTo(&source.GetValueChangedEvent());
        if (source.IsCaptured()) this->capture_.BeginCapture();
        TTimerProxy::SetRefreshTime(kDefaultRefreshMs);
    }

    virtual void ReadSource() = 0;

    /// False when that was the end of the proxy.
    template <typename Call>
    bool CallSource(Call call) {
        const CSourceCall running;
        return life_.Survives(call);
    }

    /// Passes a value that the proxy shows already on to the source, and tells the listeners.
    template <typename Source, typename T>
    void WriteSource(Source& source, const T& value, bool isChanged) {
        const bool wasPending = isValuePending_.exchange(false, std::memory_order_acquire);
        const std::thread::id outerWriter = writer_.exchange(std::this_thread::get_id());
        if (!CallSource([&] { source.SetValue(value); })) return;
        writer_ = outerWriter;
        if (wasPending || isChanged) this->NotifyValueChanged();
    }

private:
    static constexpr int kDefaultRefreshMs = 50;

    void OnTimer() {
        if (isPaused_) return;
        // A gesture that ends from here on ends on the next tick, behind its last value.
        const bool isCaptured = sourceCapture_.IsCaptured();
        if (isCaptured) this->capture_.BeginCapture();
        Refresh();
        // A listener may have begun a gesture meanwhile.
        if (!isCaptured && !sourceCapture_.IsCaptured()) this->capture_.EndCapture();
    }

    // Runs on any thread.
    void OnSourceValueChanged() {
        if (writer_.load(std::memory_order_relaxed) == std::this_thread::get_id()) return;
        isValuePending_.store(true, std::memory_order_release);
    }

    const Core::IConstCapture& sourceCapture_;
    System::ITimerProvider* timers_;
    int refreshTime_ = 0;
    bool isPaused_ = false;
    System::CCriticalSection lock_; // held during a refresh
    bool isRefreshEnabled_ = true;
    std::atomic<bool> isValuePending_ = false;
    /// What the source announces while this thread writes it is no news to the proxy.
    std::atomic<std::thread::id> writer_;
    Core::CLifeGuard life_;
    Core::TCommand<TTimerProxy> timer_{this, &TTimerProxy::OnTimer};
    Core::TListener<TTimerProxy> valueListener_{this, &TTimerProxy::OnSourceValueChanged};
};

/// Adds writing to Base, a read-only timer proxy. It passes what it is told straight on to the
/// source, on the caller's thread, which is that of the timers. It shows the value written to it,
/// also when the source made another one of it, until the source changes again.
template <typename Base, typename T, typename Info, typename Source>
class TWritableTimerProxy : public Base,
                            public virtual TICaptureObjectTimerProxy<TIConstCaptureObject<T, Info>,
                                                                     TICaptureObject<T, Info>> {
public:
    TWritableTimerProxy(Source* source, System::ITimerProvider* timers)
        : Base(source, timers), source_(*source) {}

    // The value given may be the copy that is replaced.
    void SetValue(T value) override {
        const bool isChanged = this->StoreValue(value);
        this->WriteSource(source_, this->GetValue(), isChanged);
    }

    void BeginCapture() override {
        if (this->CallSource([this] { source_.BeginCapture(); })) this->capture_.BeginCapture();
    }

    void EndCapture() override {
        if (this->CallSource([this] { source_.EndCapture(); })) this->capture_.EndCapture();
    }

private:
    Source& source_;
};

} // namespace Vantor::DataModel
