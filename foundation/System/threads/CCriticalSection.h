#pragma once

#include "foundation/Core/ILock.h"

#include <pthread.h>

namespace Vantor::System {

/// The lock of the whole system. The thread that holds it may take it again, and it inherits the
/// priority of those it keeps waiting, so that the audio thread is not held up by a lesser one.
class CCriticalSection : public virtual Core::ILock {
public:
    CCriticalSection();
    ~CCriticalSection() override;
    CCriticalSection(const CCriticalSection&) = delete;
    CCriticalSection& operator=(const CCriticalSection&) = delete;

    void Lock() override;
    void Unlock() override;
    /// Never waits; when it returns true the lock is held and needs its Unlock.
    virtual bool TryLock();

private:
    pthread_mutex_t mutex_;
};

} // namespace Vantor::System
