#pragma once

#include "foundation/System/threads/CCriticalSection.h"

namespace Vantor::Audio::Plugin {

/// To be held around calls into a filter. Only a filter with a state of its own, which other
/// threads store and restore while it works, needs it: for any other it does nothing.
class CFilterLock : public Core::ILock {
public:
    explicit CFilterLock(bool isNeeded) : isNeeded_(isNeeded) {}

    void Lock() override {
        if (isNeeded_) lock_.Lock();
    }
    void Unlock() override {
        if (isNeeded_) lock_.Unlock();
    }

private:
    const bool isNeeded_;
    System::CCriticalSection lock_;
};

} // namespace Vantor::Audio::Plugin
