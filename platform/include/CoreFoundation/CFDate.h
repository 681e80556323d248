#pragma once

// Seconds since the first instant of 2001 (GMT). It goes on evenly when somebody sets the clock.
typedef double CFTimeInterval;
typedef CFTimeInterval CFAbsoluteTime;

CFAbsoluteTime CFAbsoluteTimeGetCurrent();
