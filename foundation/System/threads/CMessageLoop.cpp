#include "foundation/System/threads/CMessageLoop.h"

#include "foundation/Core/CAutoLock.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/System/timers/CPreciseCPUWatch.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Vantor::System {

using Core::CAutoLock;
using Core::ICommand;

/// Lives on the stack of the thread that waits.
struct CMessageLoop::CCompletion {
    CEvent event{false};
    bool hasRun = false;
};

struct CMessageLoop::CInvocation {
    CInvocation(ICommand* command, bool owned, CCompletion* completion)
        : command(command, owned), completion(completion) {}

    /// The command goes first: the waiting thread may rely on that.
    void Finish(bool hasRun) {
        command.Set(nullptr, false);
        if (!completion) return;
        completion->hasRun = hasRun;
        completion->event.Set();
    }

    Core::TOwnership<ICommand> command;
    CCompletion* completion;
};

struct CMessageLoop::CTimer {
    explicit CTimer(ICommand* command) : command(command) {}

    ICommand* const command;
    // Guarded by the timer lock:
    CPreciseCPUWatch sinceLastRun;
    uint64_t period = 0;
    // Held while the command runs:
    CCriticalSection runLock;
    bool isRetired = false;
};

CMessageLoop::CMessageLoop()
    : thread_(new Core::TCommand<CMessageLoop>(this, &CMessageLoop::Run), true, false) {}

CMessageLoop::~CMessageLoop() {
    Stop();
    DiscardAll();
}

bool CMessageLoop::Start() {
    if (thread_.IsCurrentThread()) {
        isRunning_ = true; // one of its commands takes back a Stop
        return true;
    }
    if (isStarted_ && isRunning_) return true;
    thread_.Join(kForever); // a loop that stopped itself may still be on its way out
    isRunning_ = true;
    startedEvent_.Reset(); // not by the loop: it may have ended before the wait below begins
    if (thread_.Start() != 0) {
        isRunning_ = false;
        return false;
    }
    startedEvent_.Wait(kForever);
    return true;
}

void CMessageLoop::Stop() {
    isRunning_ = false;
    wakeUp_.Set();
    thread_.Join(kForever);
}

bool CMessageLoop::InvokeSync(ICommand* command, bool owned) {
    if (thread_.IsCurrentThread()) {
        const Core::TOwnership<ICommand> holder(command, owned);
        command->Execute();
        return true;
    }
    CCompletion completion;
    {
        const CAutoLock lock(queueLock_);
        queue_.emplace_front(command, owned, &completion);
    }
    wakeUp_.Set();
    completion.event.Wait(kForever);
    return completion.hasRun;
}

bool CMessageLoop::InvokeAsync(ICommand* command, bool owned) {
    {
        const CAutoLock lock(queueLock_);
        queue_.emplace_back(command, owned, nullptr);
    }
    wakeUp_.Set();
    return true;
}

CMessageLoop::CTimers::iterator CMessageLoop::FindTimer(const ICommand* command) {
    return std::ranges::find(timers_, command, [](const auto& timer) { return timer->command; });
}

void CMessageLoop::AddTimer(int periodMs, ICommand* command) {
    {
        const CAutoLock lock(timerLock_);
        const auto found = FindTimer(command);
        const auto timer = found != timers_.end() ? *found : std::make_shared<CTimer>(command);
        if (found == timers_.end()) timers_.push_back(timer);
        std::erase(dueTimers_, timer);
        timer->period = timer->sinceLastRun.ToTicks(std::max(periodMs, 0));
        timer->sinceLastRun.Start();
    }
    wakeUp_.Set();
}

void CMessageLoop::RemoveTimer(ICommand* command, bool destroy) {
    CTimers removed;
    {
        const CAutoLock lock(timerLock_);
        if (runningTimer_ && runningTimer_->command == command) removed.push_back(runningTimer_);
        const auto found = FindTimer(command);
        if (found != timers_.end()) {
            removed.push_back(*found);
            std::erase(dueTimers_, *found);
            timers_.erase(found);
        }
    }
    for (const auto& timer : removed)
        Retire(*timer);
    if (destroy) delete command;
}

void CMessageLoop::Retire(CTimer& timer) {
    const CAutoLock lock(timer.runLock);
    timer.isRetired = true;
}

void CMessageLoop::DiscardAll() {
    std::list<CInvocation> queue;
    {
        const CAutoLock lock(queueLock_);
        queue.swap(queue_);
    }
    for (CInvocation& invocation : queue)
        invocation.Finish(false);

    CTimers timers;
    {
        const CAutoLock lock(timerLock_);
        timers.swap(timers_);
        dueTimers_.clear();
        if (runningTimer_) timers.push_back(runningTimer_);
    }
    for (const auto& timer : timers)
        Retire(*timer);
}

void CMessageLoop::Run() {
    isStarted_ = true;
    startedEvent_.Set();
    while (isRunning_) {
        RunBatch();
        if (isRunning_) wakeUp_.Wait(FindDueTimers());
    }
    isStarted_ = false;
}

void CMessageLoop::RunBatch() {
    while (isRunning_) {
        const bool hasRunCommand = RunNextCommand();
        const bool hasRunTimer = RunNextTimer();
        if (!hasRunCommand && !hasRunTimer) return;
    }
}

bool CMessageLoop::RunNextCommand() {
    std::list<CInvocation> next;
    {
        const CAutoLock lock(queueLock_);
        if (queue_.empty()) return false;
        next.splice(next.begin(), queue_, queue_.begin());
    }
    next.front().command->Execute();
    next.front().Finish(true);
    return true;
}

bool CMessageLoop::RunNextTimer() {
    std::shared_ptr<CTimer> timer;
    {
        const CAutoLock lock(timerLock_);
        if (dueTimers_.empty()) return false;
        timer = runningTimer_ = dueTimers_.front();
        dueTimers_.pop_front();
        timer->sinceLastRun.Start();
    }
    {
        const CAutoLock lock(timer->runLock);
        if (!timer->isRetired) timer->command->Execute();
    }
    const CAutoLock lock(timerLock_);
    runningTimer_.reset();
    return true;
}

int CMessageLoop::FindDueTimers() {
    const CAutoLock lock(timerLock_);
    int timeout = kForever;
    for (const auto& timer : timers_) {
        const uint64_t elapsed = timer->sinceLastRun.GetElapsedTicks();
        if (elapsed >= timer->period) {
            dueTimers_.push_back(timer);
            continue;
        }
        // Rounded up: waking early would mean asking again and again until the time has come.
        const double left = std::ceil(timer->sinceLastRun.ToMilliseconds(timer->period - elapsed));
        const int ms = static_cast<int>(std::min<double>(left, std::numeric_limits<int>::max()));
        timeout = timeout == kForever ? ms : std::min(timeout, ms);
    }
    return dueTimers_.empty() ? timeout : 0;
}

} // namespace Vantor::System
