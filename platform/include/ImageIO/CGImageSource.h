#pragma once

#include <CoreFoundation/CFDictionary.h>
#include <CoreFoundation/CFURL.h>
#include <CoreGraphics/CGImage.h>

typedef struct CGImageSource* CGImageSourceRef;

extern const CFStringRef kCGImageSourceShouldCache;

// Null for a file that cannot be opened.
CGImageSourceRef CGImageSourceCreateWithURL(CFURLRef url, CFDictionaryRef options);

// Null for a picture that is damaged, of an unknown format or too large (CGBitmapContextCreate).
// Pictures without alpha have 24 bits per pixel, the others 32.
CGImageRef CGImageSourceCreateImageAtIndex(CGImageSourceRef source, size_t index,
                                           CFDictionaryRef options);
