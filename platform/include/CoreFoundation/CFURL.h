/*
 * Converts between file system paths and URL objects; both type names refer to one struct, the Ref
 * being const.
 */
#pragma once

#include <CoreFoundation/CFString.h>

typedef struct CFURL NSURL;
typedef const struct CFURL* CFURLRef;

enum CFURLPathStyle { kCFURLPOSIXPathStyle = 0 };

CFURLRef CFURLCreateWithFileSystemPath(CFAllocatorRef allocator, CFStringRef path,
                                       CFURLPathStyle style, Boolean isDirectory);
CFStringRef CFURLCopyFileSystemPath(CFURLRef url, CFURLPathStyle style);
