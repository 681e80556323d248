#pragma once

#include "foundation/System/threads/CCommandThread.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "foundation/System/threads/Events.h"
#include "foundation/System/threads/IThreadInvoker.h"
#include "foundation/System/timers/CTimerSerializer.h"
#include "foundation/System/timers/ITimerProvider.h"

#include <atomic>
#include <deque>
#include <list>
#include <memory>
#include <vector>

namespace Vantor::System {

/// A thread with a command queue and timers, for work that must not run on the caller's thread.
///
/// Commands and timers may be added and removed from any thread, also by what runs on the loop.
/// They run one at a time and take turns; commands that somebody waits for go before posted ones,
/// the newest first. A timer's period counts from the start of its last run: a late one runs once
/// and catches up on nothing. The loop may be stopped by its own commands but not deleted by them.
class CMessageLoop : public IThreadInvoker, public ITimerProvider {
public:
    CMessageLoop();
    /// What is still queued never runs; threads that wait for it go on.
    ~CMessageLoop() override;
    CMessageLoop(const CMessageLoop&) = delete;
    CMessageLoop& operator=(const CMessageLoop&) = delete;

    /// Returns once the loop runs. False when the system has no thread to give.
    bool Start();
    bool IsStarted() const { return isStarted_; }
    /// Waits for the thread's end, unless called on it. What is queued waits for the next Start.
    void Stop();

    /// False when the loop was destroyed before the command's turn. Waits as long as the loop is
    /// not running.
    bool InvokeSync(Core::ICommand* command, bool owned) override;
    bool InvokeAsync(Core::ICommand* command, bool owned) override;

    /// A command has one timer; adding it again gives it the new period.
    void AddTimer(int periodMs, Core::ICommand* command) override;
    /// A run of the timer that is on its way ends first, unless it is the caller itself.
    void RemoveTimer(Core::ICommand* command, bool destroy) override;

    /// Timers added here share one timer of the loop. Use it on the loop's thread only.
    CTimerSerializer& GetTimerProvider() { return timerSerializer_; }

    /// Drops all commands and timers.
    void DiscardAll();

private:
    struct CCompletion;
    struct CInvocation;
    struct CTimer;
    using CTimers = std::vector<std::shared_ptr<CTimer>>;

    void Run();
    void RunBatch();
    bool RunNextCommand();
    bool RunNextTimer();
    /// Under the timer lock.
    CTimers::iterator FindTimer(const Core::ICommand* command);
    /// Returns how long the loop may sleep.
    int FindDueTimers();
    static void Retire(CTimer& timer);

    CCriticalSection queueLock_;
    std::list<CInvocation> queue_;

    CCriticalSection timerLock_; // never held while a timer runs or is waited for
    CTimers timers_;
    std::deque<std::shared_ptr<CTimer>> dueTimers_;
    std::shared_ptr<CTimer> runningTimer_; // may have left the lists already

    std::atomic<bool> isRunning_ = false; // false asks the loop to end
    std::atomic<bool> isStarted_ = false;
    CWaitableEvent wakeUp_{false};
    CEvent startedEvent_{false};
    CCommandThread thread_;
    CTimerSerializer timerSerializer_{this};
};

/// The loop that lives in a TSingletonInstance: it runs from the start.
class CMessageLoopThread : public CMessageLoop {
public:
    CMessageLoopThread() { Start(); }
};

} // namespace Vantor::System
