/*
 * Wraps a path in an object and gives it back, whatever style or folder flag is passed.
 */
#include "platform/corefoundation/Url.h"

platform::MethodList CFURL::Methods() {
    return {platform::Method<&CFURL::path>("path")};
}

CFURLRef CFURLCreateWithFileSystemPath(CFAllocatorRef, CFStringRef path, CFURLPathStyle, Boolean) {
    return path ? platform::Create<CFURL>(const_cast<NSString*>(path)) : nullptr;
}

CFStringRef CFURLCopyFileSystemPath(CFURLRef url, CFURLPathStyle) {
    // Detach hands the new reference to the caller, who must release it.
    return platform::Ref<NSString>(url->path()).Detach();
}
