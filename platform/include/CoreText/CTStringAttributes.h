#pragma once

#include <CoreFoundation/CFString.h>

extern const CFStringRef kCTFontAttributeName;            // a CTFontRef
extern const CFStringRef kCTForegroundColorAttributeName; // a CGColorRef
extern const CFStringRef kCTUnderlineStyleAttributeName;  // a CFNumberRef of the style

enum CTUnderlineStyle : int32_t { kCTUnderlineStyleNone = 0, kCTUnderlineStyleSingle = 1 };
