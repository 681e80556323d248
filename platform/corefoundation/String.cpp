/*
 * Stores text as UTF-8 and turns it into UTF-16 on demand, for lengths and indexes. Decode serves
 * both IsUtf8, which tests text before initWithUTF8String, MakeString and
 * CFStringCreateWithCString store it, and ToUtf16, which needs valid text. Constant strings come
 * from a table that is shared by all threads under its own mutex.
 */
#include "platform/corefoundation/String.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <mutex>
#include <stdexcept>

namespace {

struct Character {
    char32_t code;
    int length; // 0 when the bytes are no character
};

// The text must not be empty, as the first byte is read unchecked.
Character Decode(std::string_view text) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    if (byte(0) < 0x80) return {byte(0), 1};
    const int length = byte(0) >= 0xF0 ? 4 : byte(0) >= 0xE0 ? 3 : 2;
    // Bytes from 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 only begin overlong forms,
    // and those above 0xF4 lead beyond 0x10FFFF.
    if (byte(0) < 0xC2 || byte(0) > 0xF4 || text.size() < size_t(length)) return {0, 0};
    // 0xE2 0x82 0xAC has length 3: the mask 0x0F leaves 2, and six bits from each further byte
    // make 0x20AC.
    char32_t code = byte(0) & (0x7F >> length);
    for (int i = 1; i < length; ++i) {
        if (!platform::IsInsideCharacter(text[i])) return {0, 0};
        code = code << 6 | (byte(i) & 0x3F);
    }
    constexpr char32_t kSmallest[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool surrogate = code >= 0xD800 && code < 0xE000;
    // Refusing overlong forms, such as 0xE0 0x80 0x80 for zero, leaves one spelling for each
    // character, so isEqual may compare bytes.
    if (code < kSmallest[length] || surrogate || code > 0x10FFFF) return {0, 0};
    return {code, length};
}

bool IsAscii(std::string_view text) {
    return std::all_of(text.begin(), text.end(), [](char c) { return c >= 0; });
}

// Nothing is converted: an encoding is known when the stored bytes are already right in it.
bool Knows(CFStringEncoding encoding, std::string_view text) {
    return encoding == kCFStringEncodingUTF8 ||
           (encoding == kCFStringEncodingASCII && IsAscii(text));
}

// For valid UTF-8 only: a failed Decode has length 0, and the loop would not advance.
std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    while (!text.empty()) {
        const Character character = Decode(text);
        if (character.code < 0x10000) {
            units += static_cast<char16_t>(character.code);
        } else {
            // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000. 0x1F600 gives 0xD7C0 + 0x7D
            // = 0xD83D, then 0xDC00 + 0x200 = 0xDE00.
            units += static_cast<char16_t>(0xD7C0 + (character.code >> 10));
            units += static_cast<char16_t>(0xDC00 + (character.code & 0x3FF));
        }
        text.remove_prefix(character.length);
    }
    return units;
}

const platform::Registered<CFString> registered;

// Destroyed after the globals that use the strings.
struct Constants {
    std::mutex mutex;
    std::map<std::string, platform::Ref<CFString>, std::less<>> strings;
};
__attribute__((init_priority(102))) Constants constants;

} // namespace

platform::MethodList CFString::Methods() {
    using platform::Method;
    return {
        Method<&CFString::initWithUTF8String>("initWithUTF8String:"),
        Method<&CFString::UTF8String>("UTF8String"),
        Method<&CFString::length>("length"),
        Method<&CFString::characterAtIndex>("characterAtIndex:"),
        Method<&CFString::isEqual>("isEqual:"),
        Method<&CFString::isEqual>("isEqualToString:"),
    };
}

NSString* CFString::initWithUTF8String(const char* text) {
    if (!text || !platform::IsUtf8(text)) {
        // Failure consumes the receiver, so callers must go on with the result and not with the
        // old pointer.
        platform::Release(this);
        return nullptr;
    }
    text_ = text;
    return this;
}

unsigned long CFString::length() const {
    return IsAscii(text_) ? text_.size() : ToUtf16(text_).size();
}

UniChar CFString::characterAtIndex(unsigned long index) const {
    const std::u16string units = ToUtf16(text_);
    if (index >= units.size()) throw std::out_of_range("characterAtIndex: is beyond the string");
    return units[index];
}

bool CFString::isEqual(id other) const {
    const auto* string = platform::Cast<CFString>(other);
    return string && string->text_ == text_;
}

namespace platform {

bool IsUtf8(std::string_view text) {
    while (!text.empty()) {
        const Character character = Decode(text);
        if (character.length == 0) return false;
        text.remove_prefix(character.length);
    }
    return true;
}

NSString* MakeString(std::string_view text) {
    auto* string = Create<CFString>(IsUtf8(text) ? text : std::string_view());
    Autorelease(string);
    return string;
}

std::string TextOf(const NSString* string) {
    return string ? string->Text() : std::string();
}

} // namespace platform

CFStringRef CFStringCreateWithCString(CFAllocatorRef, const char* text, CFStringEncoding encoding) {
    if (!text || !platform::IsUtf8(text) || !Knows(encoding, text)) return nullptr;
    return platform::Create<CFString>(text);
}

CFIndex CFStringGetLength(CFStringRef string) {
    return static_cast<CFIndex>(string->length());
}

const char* CFStringGetCStringPtr(CFStringRef string, CFStringEncoding encoding) {
    // The pointer leads into the string itself and must not outlive it.
    return Knows(encoding, string->Text()) ? string->UTF8String() : nullptr;
}

Boolean CFStringGetCString(CFStringRef string, char* buffer, CFIndex size,
                           CFStringEncoding encoding) {
    const std::string& text = string->Text();
    // The final zero needs room, too: "abc" fits 4 bytes, while 3 fail and leave the buffer
    // untouched.
    if (!Knows(encoding, text) || size <= CFIndex(text.size())) return false;
    std::memcpy(buffer, text.c_str(), text.size() + 1);
    return true;
}

CFStringRef CFStringMakeConstantString(const char* text) {
    const std::scoped_lock lock(constants.mutex);
    // Equal texts share one object, which the table owns; callers get no reference of their own.
    auto found = constants.strings.find(std::string_view(text));
    if (found == constants.strings.end()) {
        found = constants.strings
                    .emplace(text, platform::Ref<CFString>::Adopt(platform::Create<CFString>(text)))
                    .first;
    }
    return found->second;
}
