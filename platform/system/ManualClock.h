#pragma once

#include <mach/mach_time.h>

#include <atomic>
#include <cstdint>

namespace platform {

// Stands in for the machine's clock while it lives, so that a test decides what time it is and how
// long a tick lasts. One at a time; the clock may be read and advanced on any thread, but threads
// that read the time must have ended before it is destroyed. Waits still last real time.
class CManualClock {
public:
    explicit CManualClock(mach_timebase_info_data_t timebase = {1, 1},
                          uint64_t now = 1'000'000'000);
    ~CManualClock();
    CManualClock(const CManualClock&) = delete;
    CManualClock& operator=(const CManualClock&) = delete;

    uint64_t GetTicks() const { return ticks_; }
    mach_timebase_info_data_t GetTimebase() const { return timebase_; }
    void AdvanceMilliseconds(uint64_t ms) {
        ticks_ += ms * 1'000'000 * timebase_.denom / timebase_.numer;
    }

private:
    const mach_timebase_info_data_t timebase_;
    std::atomic<uint64_t> ticks_;
};

} // namespace platform
