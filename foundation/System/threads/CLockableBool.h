#pragma once

#include "foundation/System/threads/CCriticalSection.h"

#include <atomic>

namespace Vantor::System {

/// A lock with a flag. The flag is only written by who holds the lock; it may be read without, to
/// find out whether taking the lock is worth it at all.
class CLockableBool : public CCriticalSection {
public:
    explicit CLockableBool(bool value) : value_(value) {}

    bool GetValue() const { return value_; }
    void SetValue(bool value) { value_ = value; }

private:
    std::atomic<bool> value_;
};

} // namespace Vantor::System
