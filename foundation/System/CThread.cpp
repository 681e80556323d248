/*
 * Runs a function on a POSIX thread and keeps its handle until the thread is joined or forgotten.
 * Join and Forget both swap the handle out first, so that whichever comes second finds none.
 */
#include "foundation/System/CThread.h"

#include <cerrno>

#include "foundation/System/Events.h"

namespace Vantor::System {

CThread::CThread(Function function, void* userData, bool start)
    : function_(function), userData_(userData) {
    if (start) CThread::Start();
}

// Does not wait: a running thread goes on detached. Run reads the function and its data from this
// object, which must live at least that long.
CThread::~CThread() {
    Forget();
}

void CThread::Forget() {
    const Handle handle = handle_.exchange(Handle());
    if (handle != Handle()) pthread_detach(handle);
}

int CThread::Start() {
    Forget();
    Handle handle = Handle();
    const int error = pthread_create(&handle, nullptr, Run, this);
    if (!error) handle_ = handle;
    return error;
}

void* CThread::Run(void* object) {
    CThread& thread = *static_cast<CThread*>(object);
    thread.handle_ = GetCurrentThreadHandle(); // Start may not have got that far yet
    if (thread.function_) thread.function_(thread.userData_);
    return nullptr;
}

int CThread::Cancel() {
    return handle_ != Handle() ? pthread_cancel(handle_) : ESRCH;
}

bool CThread::IsCurrentThread() const {
    return handle_ != Handle() && IsSameThread(handle_, GetCurrentThreadHandle());
}

void CThread::Join(int ms) {
    // A thread that joined itself would wait for its own end. Any limit but kForever returns at
    // once, without waiting.
    if (ms != kForever || IsCurrentThread()) return;
    const Handle handle = handle_.exchange(Handle());
    if (handle != Handle()) JoinThread(handle);
}

} // namespace Vantor::System
