#include "foundation/System/threads/CThread.h"

#include "foundation/System/threads/Events.h"

#include <cerrno>
#include <csignal>
#include <utility>

namespace Vantor::System {

namespace {

/// Those that the host may wait for in a thread of its own. Not those of a fault: if they were
/// blocked, the process would end without the host's handlers being asked.
sigset_t GetSignalsOfHost() {
    sigset_t signals;
    sigfillset(&signals);
    for (const int fault : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGTRAP, SIGSYS})
        sigdelset(&signals, fault);
    return signals;
}

} // namespace

CThread::CThread(Function function, void* userData, bool start)
    : function_(function), userData_(userData) {
    if (start) CThread::Start();
}

CThread::~CThread() {
    Forget();
}

void CThread::Forget() {
    if (isJoinOwed_) pthread_detach(handle_);
    isJoinOwed_ = false;
}

int CThread::Start() {
    // Held until the handle is known, which the new thread may ask for at once.
    const std::lock_guard lock(mutex_);
    Forget();
    const sigset_t hosts = GetSignalsOfHost();
    sigset_t previous;
    pthread_sigmask(SIG_BLOCK, &hosts, &previous); // as the new thread finds them
    const int error = pthread_create(&handle_, nullptr, Run, this);
    pthread_sigmask(SIG_SETMASK, &previous, nullptr);
    if (error)
        handle_ = Handle();
    else
        isJoinOwed_ = true;
    return error;
}

void* CThread::Run(void* object) {
    const CThread& thread = *static_cast<CThread*>(object);
    if (thread.function_) thread.function_(thread.userData_);
    return nullptr;
}

int CThread::Cancel() {
    const std::lock_guard lock(mutex_);
    return isJoinOwed_ ? pthread_cancel(handle_) : ESRCH;
}

CThread::Handle CThread::GetHandle() const {
    const std::lock_guard lock(mutex_);
    return handle_;
}

bool CThread::IsCurrentThread() const {
    const Handle handle = GetHandle();
    return handle != Handle() && IsSameThread(handle, GetCurrentThreadHandle());
}

void CThread::Join(int ms) {
    if (ms != kForever || IsCurrentThread()) return;
    const std::lock_guard joining(joinMutex_);
    {
        const std::lock_guard lock(mutex_);
        if (!std::exchange(isJoinOwed_, false)) return;
    }
    JoinThread(GetHandle());
    // Only now: until its end the thread must go on recognising itself.
    const std::lock_guard lock(mutex_);
    handle_ = Handle();
}

} // namespace Vantor::System
