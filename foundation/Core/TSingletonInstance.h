#pragma once

#include "foundation/Core/CAutoLock.h"

#include <memory>

namespace Vantor::Core {

/// A use of the one instance of T in the process, which exists only while somebody uses it: the
/// first use creates it, the last one deletes it. A use lasts from the first GetInstance to the
/// holder's destruction. Each holder is used by one thread at a time, different ones by any.
template <class T, class Lock>
class TSingletonInstance {
public:
    TSingletonInstance() = default;
    ~TSingletonInstance();
    TSingletonInstance(const TSingletonInstance&) = delete;
    TSingletonInstance& operator=(const TSingletonInstance&) = delete;

    T* GetInstance();

private:
    struct CShared {
        Lock lock;
        int useCount = 0;
        std::unique_ptr<T> instance;
    };

    static CShared& GetShared() {
        static CShared shared;
        return shared;
    }

    T* instance_ = nullptr; // null until this holder has taken its use
};

template <class T, class Lock>
T* TSingletonInstance<T, Lock>::GetInstance() {
    if (instance_) return instance_;
    CShared& shared = GetShared();
    const CAutoLock lock(shared.lock);
    if (shared.useCount++ == 0) shared.instance = std::make_unique<T>();
    return instance_ = shared.instance.get();
}

template <class T, class Lock>
TSingletonInstance<T, Lock>::~TSingletonInstance() {
    if (!instance_) return;
    CShared& shared = GetShared();
    const CAutoLock lock(shared.lock);
    if (--shared.useCount == 0) shared.instance.reset();
}

} // namespace Vantor::Core
