#pragma once

namespace Vantor::Core {

/// Something that refreshes itself periodically, in milliseconds.
class IRefreshTime {
public:
    virtual void SetRefreshTime(int ms) = 0;
    virtual int GetRefreshTime() const = 0;
    virtual ~IRefreshTime() = default;
};

} // namespace Vantor::Core
