/*
 * Checks which bytes become a string, how its length and units count, what is copied out and how
 * strings answer messages. Make adopts the created string, so refused bytes leave an empty
 * reference that tests as false. The last test uses Objective-C messages for the same outcomes.
 */
#include "platform/corefoundation/String.h"

#include <gtest/gtest.h>

namespace {

using StringRef = platform::Ref<const CFString>;

StringRef Make(const char* text, CFStringEncoding encoding = kCFStringEncodingUTF8) {
    return StringRef::Adopt(CFStringCreateWithCString(kCFAllocatorDefault, text, encoding));
}

TEST(CFString, RefusesWhatIsNoUtf8) {
    // In order: a lone continuation byte, two overlong forms, a surrogate, two values above
    // U+10FFFF, a cut sequence and a byte UTF-8 never uses.
    for (const char* text : {"\x80", "\xC0\xAF", "\xE0\x80\x80", "\xED\xA0\x80", "\xF4\x90\x80\x80",
                             "\xF5\x80\x80\x80", "\xE2\x82", "a\xFF"}) {
        EXPECT_FALSE(Make(text)) << testing::PrintToString(text);
    }
    EXPECT_TRUE(Make("\xF4\x8F\xBF\xBF"));
    EXPECT_FALSE(Make("\xC3\xA4", kCFStringEncodingASCII));
}

TEST(CFString, CountsUtf16Units) {
    const StringRef string = Make("a\xC3\xA4\xF0\x9D\x84\x9E"); // a, ä, a clef
    EXPECT_EQ(CFStringGetLength(string), 4);
    EXPECT_EQ(string->characterAtIndex(1), 0xE4);
    // U+1D11E less 0x10000 is 0xD11E: its upper ten bits, 0x34, go onto 0xD800 and its lower ten,
    // 0x11E, onto 0xDC00.
    EXPECT_EQ(string->characterAtIndex(2), 0xD834);
    EXPECT_EQ(string->characterAtIndex(3), 0xDD1E);
    EXPECT_THROW(string->characterAtIndex(4), std::out_of_range);
    EXPECT_FALSE(CFStringGetCStringPtr(string, kCFStringEncodingASCII));
}

TEST(CFString, CopiesOnlyWhatFits) {
    char buffer[4];
    EXPECT_TRUE(CFStringGetCString(Make("abc"), buffer, sizeof buffer, kCFStringEncodingUTF8));
    EXPECT_STREQ(buffer, "abc");
    EXPECT_FALSE(CFStringGetCString(Make("abcd"), buffer, sizeof buffer, kCFStringEncodingUTF8));
}

TEST(CFString, IsTheSameObjectForMessages) {
    constexpr platform::Message<"alloc", id()> alloc;
    constexpr platform::Message<"initWithUTF8String:", id(const char*)> init;
    const id cls = reinterpret_cast<id>(objc_getClass("NSString"));
    EXPECT_FALSE(init(alloc(cls), "\xFF"));
    const id string = init(alloc(cls), "text");
    EXPECT_TRUE(CFEqual(string, CFSTR("text")));
    EXPECT_EQ(CFSTR("text"), CFSTR("text"));
    CFRelease(string);
}

} // namespace
