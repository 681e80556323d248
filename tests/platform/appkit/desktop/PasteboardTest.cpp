/*
 * Exercises the general pasteboard as a store of bytes by type: a type must be announced before
 * data can be set for it, adding types keeps the earlier contents, and declaring types replaces
 * them. The fixture wraps strings and data into platform objects, and reads them back as plain C++
 * values. A second test asks for the pasteboard from several threads.
 */
#include "platform/appkit/desktop/NSPasteboard.h"
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

#include <thread>

namespace {

using platform::MakeString;
using platform::Ref;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct PasteboardTest : ::testing::Test {
    // The pasteboard is shared by the whole process, so it is emptied here; otherwise types from
    // an earlier test would show up in this one.
    PasteboardTest() {
        platform::testing::UseNoScreen();
        pasteboard->declareTypes(nullptr, nullptr);
    }

    static NSArray* Array(const char* type) {
        return platform::MakeArray(std::vector{MakeString(type)});
    }
    bool Set(const char* type, const std::string& bytes) {
        const auto data = Ref<NSData>::Adopt(platform::Create<NSData>());
        data->initWithBytes(bytes.data(), bytes.size());
        return pasteboard->setData(data, MakeString(type));
    }
    // Absent data reads as "none", which keeps it distinct from data of length zero.
    std::string Get(const char* type) {
        const NSData* data = pasteboard->dataForType(MakeString(type));
        return data ? std::string(static_cast<const char*>(data->bytes()), data->length()) : "none";
    }
    std::vector<std::string> Types() {
        std::vector<std::string> types;
        for (const auto& type : pasteboard->types()->All())
            types.push_back(platform::TextOf(platform::Cast<NSString>(type)));
        return types;
    }

    NSPasteboard* const pasteboard = NSPasteboard::generalPasteboard();
};

TEST_F(PasteboardTest, KeepsBytesUnderTheTypesGivenToIt) {
    EXPECT_FALSE(Set("_Preset_-[]-A", "x")); // not announced
    pasteboard->addTypes(Array("_Preset_-[]-A"), nullptr);
    EXPECT_THAT(Types(), ElementsAre("_Preset_-[]-A"));
    EXPECT_EQ(Get("_Preset_-[]-A"), "none");
    // The explicit length keeps the zero bytes; without it the string would end after "a".
    const std::string bytes("a\0b\0", 4);
    EXPECT_TRUE(Set("_Preset_-[]-A", bytes));
    pasteboard->addTypes(Array("B"), nullptr);
    EXPECT_TRUE(Set("B", "b"));
    EXPECT_TRUE(Set("B", "other"));
    EXPECT_EQ(Get("_Preset_-[]-A"), bytes);
    EXPECT_EQ(Get("B"), "other");
    EXPECT_THAT(Types(), ElementsAre("_Preset_-[]-A", "B"));

    pasteboard->declareTypes(Array("C"), nullptr);
    EXPECT_EQ(Get("B"), "none");
    EXPECT_THAT(Types(), ElementsAre("C"));
    pasteboard->declareTypes(nullptr, nullptr);
    EXPECT_THAT(Types(), IsEmpty());
}

// The threads may make the first request at the same moment. Each one writes to its own slot, and
// the slots are read after all threads have been joined.
TEST(PasteboardThreads, AllGetTheSame) {
    NSPasteboard* found[4] = {};
    std::vector<std::thread> threads;
    for (NSPasteboard*& one : found)
        threads.emplace_back([&one] { one = NSPasteboard::generalPasteboard(); });
    for (std::thread& thread : threads)
        thread.join();
    for (NSPasteboard* one : found)
        EXPECT_EQ(one, NSPasteboard::generalPasteboard());
}

} // namespace
