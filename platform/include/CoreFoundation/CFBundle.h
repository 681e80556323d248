#pragma once

#include <CoreFoundation/CFString.h>
#include <CoreFoundation/CFURL.h>

typedef struct CFBundle* CFBundleRef;

// Null when there is nothing at that place. Releasing the bundle unloads its executable.
CFBundleRef CFBundleCreate(CFAllocatorRef allocator, CFURLRef url);
// True also when it is loaded already.
Boolean CFBundleLoadExecutable(CFBundleRef bundle);
void* CFBundleGetFunctionPointerForName(CFBundleRef bundle, CFStringRef name);
