#pragma once

#include <Foundation/NSGeometry.h>

enum NSAlertStyle : NSUInteger {
    NSWarningAlertStyle = 0,
    NSInformationalAlertStyle = 1,
    NSCriticalAlertStyle = 2,
};

// What an alert answers for its first button; each further one adds 1.
inline constexpr NSInteger NSAlertFirstButtonReturn = 1000;
