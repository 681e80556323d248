#pragma once

// Seconds since the first instant of 2001 (GMT). Setting the machine's clock does not change it.
typedef double CFTimeInterval;
typedef CFTimeInterval CFAbsoluteTime;

CFAbsoluteTime CFAbsoluteTimeGetCurrent();
