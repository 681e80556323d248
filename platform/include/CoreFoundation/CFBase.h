#pragma once

#include <cstddef>
#include <cstdint>

typedef const void* CFTypeRef;
typedef const struct CFAllocator* CFAllocatorRef;
typedef long CFIndex;
typedef unsigned long CFOptionFlags;
typedef unsigned char Boolean;
typedef uint8_t UInt8;
typedef int32_t SInt32;
typedef uint16_t UniChar;

// There is one way to allocate memory.
inline constexpr CFAllocatorRef kCFAllocatorDefault = nullptr;

// Strings, arrays and the like are the same objects for CoreFoundation and for messages.
typedef struct CFString NSString;
typedef const struct CFString* CFStringRef;

// Any object of the layer, also one that was made by messages. Retaining or releasing null does
// nothing.
CFTypeRef CFRetain(CFTypeRef object);
void CFRelease(CFTypeRef object);
Boolean CFEqual(CFTypeRef one, CFTypeRef other);
