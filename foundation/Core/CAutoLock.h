#pragma once

#include "foundation/Core/ILock.h"

namespace Vantor::Core {

/// Holds a lock for the extent of a scope.
class [[nodiscard]] CAutoLock {
public:
    explicit CAutoLock(ILock& lock) : lock_(lock) { lock_.Lock(); }
    ~CAutoLock() { lock_.Unlock(); }
    CAutoLock(const CAutoLock&) = delete;
    CAutoLock& operator=(const CAutoLock&) = delete;

private:
    ILock& lock_;
};

} // namespace Vantor::Core
