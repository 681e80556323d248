#pragma once

#include <CoreFoundation/CFBase.h>

typedef uint32_t CFStringEncoding;
inline constexpr CFStringEncoding kCFStringEncodingASCII = 0x0600;
inline constexpr CFStringEncoding kCFStringEncodingUTF8 = 0x08000100;

// Null when the bytes are not text in that encoding.
CFStringRef CFStringCreateWithCString(CFAllocatorRef allocator, const char* text,
                                      CFStringEncoding encoding);

// In UTF-16 units.
CFIndex CFStringGetLength(CFStringRef string);
// The string's own memory, or null when the encoding lacks one of its characters.
const char* CFStringGetCStringPtr(CFStringRef string, CFStringEncoding encoding);
// False when the text with its terminator does not fit, or the encoding lacks one of its
// characters.
Boolean CFStringGetCString(CFStringRef string, char* buffer, CFIndex size,
                           CFStringEncoding encoding);

// The same string for the same text, for the life of the module.
#define CFSTR(text) CFStringMakeConstantString("" text "")
CFStringRef CFStringMakeConstantString(const char* text);
