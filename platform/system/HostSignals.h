#pragma once

#include <csignal>
#include <initializer_list>

namespace platform {

// Threads that start while this lives leave the signals of the process to the host, which may wait
// for them in a thread of its own. Only what tells of a fault in the thread itself still comes: if
// that were blocked, the process would end without the host's handlers being asked. An abort lifts
// its own block.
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
