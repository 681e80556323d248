#pragma once

#include <CoreFoundation/CFDictionary.h>
#include <CoreFoundation/CFString.h>

// A string with one set of attributes for all of it.
typedef const struct CFAttributedString* CFAttributedStringRef;

CFAttributedStringRef CFAttributedStringCreate(CFAllocatorRef allocator, CFStringRef string,
                                               CFDictionaryRef attributes);
CFStringRef CFAttributedStringGetString(CFAttributedStringRef string);
CFDictionaryRef CFAttributedStringGetAttributes(CFAttributedStringRef string);
