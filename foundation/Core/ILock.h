#pragma once

namespace Vantor::Core {

class ILock {
public:
    virtual void Lock() = 0;
    virtual void Unlock() = 0;
    virtual ~ILock() = default;
};

} // namespace Vantor::Core
