#pragma once

#include <condition_variable>
#include <mutex>

namespace Vantor::System {

/// The time-out that never comes.
inline constexpr int kForever = -1;

/// Stays set, and lets every waiting thread go, until it is reset. Any thread may call anything;
/// the event may be destroyed as soon as a wait for it has returned.
class CEvent {
public:
    explicit CEvent(bool isSignalled) : isSignalled_(isSignalled) {}

    bool Set();
    bool Reset();
    /// Also true when the time is up: a caller that must know asks its own state.
    bool Wait(int ms);

private:
    std::mutex mutex_;
    std::condition_variable condition_;
    bool isSignalled_;
};

/// Wakes one thread for each Set; a Set with nobody waiting is kept for the next wait. One that
/// ends a timed wait is kept as well: the wait after it returns at once.
class CWaitableEvent {
public:
    explicit CWaitableEvent(bool isSignalled) : isSignalled_(isSignalled) {}

    bool Set();
    /// Also true when the time is up.
    bool Wait(int ms);

private:
    std::mutex mutex_;
    std::condition_variable condition_;
    bool isSignalled_;
};

} // namespace Vantor::System
