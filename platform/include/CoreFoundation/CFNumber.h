/*
 * Wraps truth values and numbers as objects, so that they can go where an object is expected, such
 * as in dictionaries.
 */
#pragma once

#include <CoreFoundation/CFBase.h>

typedef const struct CFBoolean* CFBooleanRef;
typedef const struct CFNumber* CFNumberRef;

CFBooleanRef CFBooleanGetTrue();
inline const CFBooleanRef kCFBooleanTrue = CFBooleanGetTrue();

enum CFNumberType { kCFNumberIntType = 9 };

CFNumberRef CFNumberCreate(CFAllocatorRef allocator, CFNumberType type, const void* value);
Boolean CFNumberGetValue(CFNumberRef number, CFNumberType type, void* value);
