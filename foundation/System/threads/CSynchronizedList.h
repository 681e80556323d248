#pragma once

#include "foundation/Core/CAutoLock.h"
#include "foundation/System/threads/CCriticalSection.h"

#include <list>

namespace Vantor::System {

/// Keeps track of objects that own themselves, so that those that are left can be disposed of in
/// the end. Any thread.
template <class T>
class CSynchronizedList {
public:
    void Add(T* object) {
        const Core::CAutoLock lock(lock_);
        objects_.push_back(object);
    }

    void Remove(T* object) {
        const Core::CAutoLock lock(lock_);
        objects_.remove(object);
    }

    /// Empties the list, oldest first. Disposing of an object may remove it, and others.
    template <class Dispose>
    void Clear(Dispose dispose) {
        const Core::CAutoLock lock(lock_);
        while (!objects_.empty()) {
            T* object = objects_.front();
            objects_.pop_front();
            dispose(object);
        }
    }

private:
    CCriticalSection lock_;
    std::list<T*> objects_;
};

} // namespace Vantor::System
