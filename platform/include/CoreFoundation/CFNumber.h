#pragma once

#include <CoreFoundation/CFBase.h>

typedef const struct CFBoolean* CFBooleanRef;
typedef const struct CFNumber* CFNumberRef;

CFBooleanRef CFBooleanForValue(bool value);
inline const CFBooleanRef kCFBooleanTrue = CFBooleanForValue(true);
inline const CFBooleanRef kCFBooleanFalse = CFBooleanForValue(false);
Boolean CFBooleanGetValue(CFBooleanRef boolean);

enum CFNumberType { kCFNumberIntType = 9, kCFNumberDoubleType = 13 };

CFNumberRef CFNumberCreate(CFAllocatorRef allocator, CFNumberType type, const void* value);
// False when the number had to be changed to fit the type.
Boolean CFNumberGetValue(CFNumberRef number, CFNumberType type, void* value);
