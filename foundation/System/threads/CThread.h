#pragma once

#include <pthread.h>

#include <mutex>

namespace Vantor::System {

/// A thread that runs one function. Whoever destroys it must have ended and joined it first. Start
/// is called from another thread, one at a time. Any number of threads may Join, and all of them
/// wait; a Join on the thread itself does nothing and is still owed.
class CThread {
public:
    using Function = void (*)(void* userData);
    using Handle = pthread_t;

    CThread(Function function, void* userData, bool start);
    virtual ~CThread();
    CThread(const CThread&) = delete;
    CThread& operator=(const CThread&) = delete;

    /// 0, or the system's error: then there is no thread.
    virtual int Start();
    virtual int Cancel();
    virtual bool IsCurrentThread() const;
    /// Waits for the end with kForever; any other time-out does not wait at all.
    virtual void Join(int ms);
    /// Null when there is no thread, or none any more.
    virtual Handle GetHandle() const;

    static bool IsSameThread(Handle one, Handle other) { return pthread_equal(one, other) != 0; }
    static int JoinThread(Handle thread) { return pthread_join(thread, nullptr); }
    static Handle GetCurrentThreadHandle() { return pthread_self(); }

private:
    static void* Run(void* thread);
    void Forget();

    const Function function_;
    void* const userData_;
    std::mutex joinMutex_;     // held by the one who joins; the others wait for it
    mutable std::mutex mutex_; // guards what follows
    Handle handle_ = Handle(); // valid until the thread is joined
    bool isJoinOwed_ = false;
};

} // namespace Vantor::System
