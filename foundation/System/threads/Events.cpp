#include "foundation/System/threads/Events.h"

#include <chrono>

namespace Vantor::System {
namespace {

// Measured by the monotonic clock: nobody oversleeps because the wall clock was set back.
void WaitFor(std::condition_variable& condition, std::unique_lock<std::mutex>& lock, int ms,
             const bool& isSignalled) {
    const auto isSet = [&] { return isSignalled; };
    if (ms < 0)
        condition.wait(lock, isSet);
    else
        condition.wait_for(lock, std::chrono::milliseconds(ms), isSet);
}

} // namespace

// Both kinds notify under the lock: the waiting thread may destroy the event once it can go on.

bool CEvent::Set() {
    const std::lock_guard lock(mutex_);
    isSignalled_ = true;
    condition_.notify_all();
    return true;
}

bool CEvent::Reset() {
    const std::lock_guard lock(mutex_);
    isSignalled_ = false;
    return true;
}

bool CEvent::Wait(int ms) {
    std::unique_lock lock(mutex_);
    WaitFor(condition_, lock, ms, isSignalled_);
    return true;
}

bool CWaitableEvent::Set() {
    const std::lock_guard lock(mutex_);
    isSignalled_ = true;
    condition_.notify_one();
    return true;
}

bool CWaitableEvent::Wait(int ms) {
    std::unique_lock lock(mutex_);
    const bool wasSignalled = isSignalled_;
    if (!wasSignalled) WaitFor(condition_, lock, ms, isSignalled_);
    if (wasSignalled || ms < 0) isSignalled_ = false;
    return true;
}

} // namespace Vantor::System
