#include "platform/corefoundation/Dictionary.h"
#include "platform/corefoundation/String.h"

#include <CoreFoundation/CFAttributedString.h>

struct CFAttributedString : platform::Object {
    static constexpr const char* ClassName = "NSAttributedString";
    using Super = platform::Object;

    CFAttributedString(CFStringRef string, CFDictionaryRef attributes)
        : string(string), attributes(attributes) {}

    const platform::Ref<const CFString> string;
    const platform::Ref<const CFDictionary> attributes;
};

CFAttributedStringRef CFAttributedStringCreate(CFAllocatorRef, CFStringRef string,
                                               CFDictionaryRef attributes) {
    return string ? platform::Create<CFAttributedString>(string, attributes) : nullptr;
}

CFStringRef CFAttributedStringGetString(CFAttributedStringRef string) {
    return string->string;
}

CFDictionaryRef CFAttributedStringGetAttributes(CFAttributedStringRef string) {
    return string->attributes;
}
