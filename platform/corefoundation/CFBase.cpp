#include "platform/objc/Object.h"

#include <CoreFoundation/CFBase.h>

namespace {

id AsObject(CFTypeRef object) {
    return static_cast<id>(const_cast<void*>(object));
}

} // namespace

CFTypeRef CFRetain(CFTypeRef object) {
    return platform::Retain(AsObject(object));
}

void CFRelease(CFTypeRef object) {
    platform::Release(AsObject(object));
}

Boolean CFEqual(CFTypeRef one, CFTypeRef other) {
    static constexpr platform::Message<"isEqual:", bool(id)> isEqual;
    return one == other || (one && other && isEqual(AsObject(one), AsObject(other)));
}
