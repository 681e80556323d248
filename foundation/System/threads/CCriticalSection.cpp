/*
 * Wraps a recursive POSIX mutex that passes on priority; each successful Lock or TryLock needs its
 * own Unlock.
 */
#include "foundation/System/threads/CCriticalSection.h"

namespace Vantor::System {

CCriticalSection::CCriticalSection() {
    pthread_mutexattr_t attributes;
    pthread_mutexattr_init(&attributes);
    pthread_mutexattr_settype(&attributes, PTHREAD_MUTEX_RECURSIVE);
    pthread_mutexattr_setprotocol(&attributes, PTHREAD_PRIO_INHERIT);
    pthread_mutex_init(&mutex_, &attributes);
    // The mutex keeps its settings, so the attributes can go.
    pthread_mutexattr_destroy(&attributes);
}

CCriticalSection::~CCriticalSection() {
    pthread_mutex_destroy(&mutex_);
}

void CCriticalSection::Lock() {
    pthread_mutex_lock(&mutex_);
}

void CCriticalSection::Unlock() {
    pthread_mutex_unlock(&mutex_);
}

bool CCriticalSection::TryLock() {
    // Also succeeds for the thread that already holds the lock.
    return pthread_mutex_trylock(&mutex_) == 0;
}

} // namespace Vantor::System
