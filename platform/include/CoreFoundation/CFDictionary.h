#pragma once

#include <CoreFoundation/CFBase.h>

typedef const struct CFDictionary* CFDictionaryRef;

// Keys and values are objects: they are retained, and keys are compared by their contents. Without
// (null) they are plain pointers, and the caller keeps what they point to alive.
struct CFDictionaryKeyCallBacks {};
struct CFDictionaryValueCallBacks {};
inline constexpr CFDictionaryKeyCallBacks kCFTypeDictionaryKeyCallBacks;
inline constexpr CFDictionaryValueCallBacks kCFTypeDictionaryValueCallBacks;

CFDictionaryRef CFDictionaryCreate(CFAllocatorRef allocator, const void** keys, const void** values,
                                   CFIndex count, const CFDictionaryKeyCallBacks* keyCallBacks,
                                   const CFDictionaryValueCallBacks* valueCallBacks);
// Null for an unknown key.
const void* CFDictionaryGetValue(CFDictionaryRef dictionary, const void* key);
