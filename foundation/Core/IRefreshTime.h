#pragma once

namespace Vantor::Core {

/// Something that refreshes itself periodically, in milliseconds.
class IRefreshTime {
public:
    static constexpr const char* kInterfaceId = "{27D125AE-F5BF-49a3-BFC1-50C5E94910B9}";

    virtual void SetRefreshTime(int ms) = 0;
    virtual int GetRefreshTime() const = 0;
    virtual ~IRefreshTime() = default;
};

} // namespace Vantor::Core
