#pragma once

#include "platform/objc/Object.h"

#include <CoreFoundation/CFString.h>

#include <string>
#include <string_view>

// Unchangeable text, always valid UTF-8.
struct CFString : platform::Object {
    static constexpr const char* ClassName = "NSString";
    using Super = platform::Object;
    static platform::MethodList Methods();

    CFString() = default;
    explicit CFString(std::string_view text) : text_(text) {}

    // Gives the receiver back and answers null for invalid UTF-8.
    NSString* initWithUTF8String(const char* text);

    const char* UTF8String() const { return text_.c_str(); }
    const std::string& Text() const { return text_; }
    // Both count UTF-16 units.
    unsigned long length() const;
    UniChar characterAtIndex(unsigned long index) const;

    bool isEqual(id other) const;

private:
    std::string text_;
};

namespace platform {

bool IsUtf8(std::string_view text);

// Whether the byte belongs to the character that began before it: UTF-8 may not be cut there.
constexpr bool IsInsideCharacter(char c) {
    return (c & 0xC0) == 0x80;
}

// An autoreleased string; invalid UTF-8 gives the empty one.
NSString* MakeString(std::string_view text);

// The text of a string, "" for null.
std::string TextOf(const NSString* string);

} // namespace platform
