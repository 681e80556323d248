/*
 * Names colour spaces by constant strings; within one module, equal text gives the same string.
 */
#pragma once

#include <CoreFoundation/CFString.h>

inline const CFStringRef NSCalibratedRGBColorSpace = CFSTR("NSCalibratedRGBColorSpace");
inline const CFStringRef NSDeviceRGBColorSpace = CFSTR("NSDeviceRGBColorSpace");
inline const CFStringRef NSNamedColorSpace = CFSTR("NSNamedColorSpace");
