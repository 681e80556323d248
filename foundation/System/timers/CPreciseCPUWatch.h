#pragma once

#include <mach/mach_time.h>

#include <cstdint>

namespace Vantor::System {

/// A stopwatch on the machine's monotonic clock.
class CPreciseCPUWatch {
public:
    CPreciseCPUWatch() { mach_timebase_info(&timebase_); }

    void Start() {
        isRunning_ = true;
        start_ = mach_absolute_time();
    }
    /// Stops at an elapsed time of 0.
    void Reset() { isRunning_ = false; }

    bool IsRunning() const { return isRunning_; }
    uint64_t GetElapsedTicks() const { return isRunning_ ? mach_absolute_time() - start_ : 0; }
    double GetElapsedMilliseconds() const { return ToMilliseconds(GetElapsedTicks()); }

    double ToMilliseconds(uint64_t ticks) const {
        return static_cast<double>(ticks) * timebase_.numer / (timebase_.denom * 1e6);
    }
    uint64_t ToTicks(int ms) const {
        return static_cast<uint64_t>(1e6 * ms * timebase_.denom / timebase_.numer);
    }
    const mach_timebase_info_data_t& GetTimebase() const { return timebase_; }

private:
    uint64_t start_ = 0;
    bool isRunning_ = false;
    mach_timebase_info_data_t timebase_{};
};

} // namespace Vantor::System
