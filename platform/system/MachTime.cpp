#include "platform/system/ManualClock.h"

#include <mach/mach_time.h>

#include <ctime>

namespace platform {
namespace {

std::atomic<CManualClock*> manualClock = nullptr;

} // namespace

CManualClock::CManualClock(mach_timebase_info_data_t timebase, uint64_t now)
    : timebase_(timebase), ticks_(now) {
    manualClock = this;
}

CManualClock::~CManualClock() {
    manualClock = nullptr;
}

} // namespace platform

uint64_t mach_absolute_time() {
    if (const auto* clock = platform::manualClock.load()) return clock->GetTicks();
    timespec now{};
    clock_gettime(CLOCK_MONOTONIC, &now);
    return static_cast<uint64_t>(now.tv_sec) * 1'000'000'000 + static_cast<uint64_t>(now.tv_nsec);
}

kern_return_t mach_timebase_info(mach_timebase_info_t info) {
    const auto* clock = platform::manualClock.load();
    *info = clock ? clock->GetTimebase() : mach_timebase_info_data_t{1, 1};
    return KERN_SUCCESS;
}
