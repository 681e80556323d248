#pragma once

#include <cstdint>

// The machine's monotonic clock. One tick lasts numer / denom nanoseconds.

using kern_return_t = int;
inline constexpr kern_return_t KERN_SUCCESS = 0;

struct mach_timebase_info {
    uint32_t numer;
    uint32_t denom;
};
using mach_timebase_info_t = mach_timebase_info*;
using mach_timebase_info_data_t = mach_timebase_info;

uint64_t mach_absolute_time();
kern_return_t mach_timebase_info(mach_timebase_info_t info);
