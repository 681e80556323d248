#pragma once

#include <CoreFoundation/CFBase.h>

typedef const struct CFDictionary* CFDictionaryRef;

// Given to CFDictionaryCreate, these say that the keys or the values are objects: they are
// retained, and keys are compared by their contents. With null in their place they are plain
// pointers, and the caller keeps alive what they point to.
struct CFDictionaryKeyCallBacks {};
struct CFDictionaryValueCallBacks {};
inline constexpr CFDictionaryKeyCallBacks kCFTypeDictionaryKeyCallBacks;
inline constexpr CFDictionaryValueCallBacks kCFTypeDictionaryValueCallBacks;

CFDictionaryRef CFDictionaryCreate(CFAllocatorRef allocator, const void** keys, const void** values,
                                   CFIndex count, const CFDictionaryKeyCallBacks* keyCallBacks,
                                   const CFDictionaryValueCallBacks* valueCallBacks);
// Null for an unknown key.
const void* CFDictionaryGetValue(CFDictionaryRef dictionary, const void* key);
