#pragma once

#include <csignal>

namespace platform {

// Threads that start while this lives, ours or a library's, leave the signals of the process to the
// host, which may wait for them in a thread of its own. Those of a fault still reach its handlers.
class LeaveSignalsToHost {
public:
    LeaveSignalsToHost() {
        sigset_t signals;
        sigfillset(&signals);
        for (const int fault : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGTRAP, SIGSYS})
            sigdelset(&signals, fault);
        pthread_sigmask(SIG_BLOCK, &signals, &previous_);
    }
    ~LeaveSignalsToHost() { pthread_sigmask(SIG_SETMASK, &previous_, nullptr); }
    LeaveSignalsToHost(const LeaveSignalsToHost&) = delete;
    LeaveSignalsToHost& operator=(const LeaveSignalsToHost&) = delete;

private:
    sigset_t previous_;
};

} // namespace platform
