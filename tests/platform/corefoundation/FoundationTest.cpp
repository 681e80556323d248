/*
 * Checks notification delivery, equality in arrays and the lookup of the documents folder.
 * Listener turns a lambda into an object that the notification center reaches by selector, so a
 * test can remove and free observers from inside a post. The folder test works through environment
 * variables of the whole process and puts HOME back at the end. Each test first opens an
 * autorelease pool for the temporary objects it receives.
 */
#include "platform/corefoundation/Array.h"
#include "platform/corefoundation/NotificationCenter.h"
#include "platform/corefoundation/Number.h"
#include "platform/objc/AutoreleasePool.h"
#include "tests/TemporaryFolder.h"

#include <Foundation/Foundation.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>

namespace {

struct Listener : platform::Object {
    static constexpr const char* ClassName = "TestListener";
    using Super = platform::Object;
    static platform::MethodList Methods() { return {platform::Method<&Listener::Hear>("hear:")}; }

    explicit Listener(std::function<void(Listener*)> action) : action(std::move(action)) {}
    void Hear(NSNotification*) { action(this); }

    const std::function<void(Listener*)> action;
};

TEST(NSNotificationCenter, LetsObserversGoWhileItPosts) {
    const platform::AutoreleasePool pool;
    NSNotificationCenter* center = NSNotificationCenter::defaultCenter();
    NSString* name = platform::MakeString("TestChanged");
    const id object = name;
    const SEL hear = sel_registerName("hear:");
    int heard = 0;

    // Worth 100, so a call to this one would stand out from the single 1 that first adds.
    Listener* removed = platform::Create<Listener>([&](Listener*) { heard += 100; });
    // Frees itself in its own call, after the one that would be next.
    Listener* first = platform::Create<Listener>([&](Listener* self) {
        ++heard;
        // The post is still going on: removed, registered second, must now be skipped, and self
        // gives up its reference from Create while its own action runs.
        for (Listener* listener : {removed, self}) {
            center->removeObserver(listener, nullptr, nullptr);
            CFRelease(listener);
        }
        EXPECT_EQ(heard, 1); // self is still alive
    });
    center->addObserver(first, hear, name, object);
    // A null name takes every notification that object sends.
    center->addObserver(removed, hear, nullptr, object);
    center->postNotificationName(platform::MakeString("TestOther"), nullptr);
    EXPECT_EQ(heard, 0);
    center->postNotificationName(name, object);
    center->postNotificationName(name, object);
    EXPECT_EQ(heard, 1);
}

TEST(NSArray, FindsEqualElements) {
    const platform::AutoreleasePool pool;
    const auto array = platform::Ref<NSMutableArray>::Adopt(platform::Create<NSMutableArray>());
    array->addObject(platform::MakeString("one"));
    array->addObject(CFNumber::numberWithInt(2));
    EXPECT_EQ(array->indexOfObject(CFNumber::numberWithInt(2)), 1u);
    EXPECT_EQ(array->indexOfObject(platform::MakeString("2")), NSUInteger(NSNotFound));
    EXPECT_THROW(array->objectAtIndex(2), std::out_of_range);
}

TEST(NSSearchPaths, FollowTheDesktop) {
    const platform::AutoreleasePool pool;
    const TemporaryFolder home;
    std::filesystem::create_directories(home / ".config");
    const auto documents = [] {
        const NSArray* paths =
            NSSearchPathForDirectoriesInDomains(NSDocumentDirectory, NSUserDomainMask, YES);
        return paths->count() ? static_cast<NSString*>(paths->objectAtIndex(0))->Text() : "";
    };
    const std::string oldHome = std::getenv("HOME") ? std::getenv("HOME") : "";
    setenv("HOME", home.c_str(), true);
    // Without these, the lookup goes to .config below HOME, where the next steps put the file.
    unsetenv("XDG_CONFIG_HOME");
    unsetenv("XDG_DOCUMENTS_DIR");

    EXPECT_EQ(documents(), home / "Documents");
    // The unnamed stream closes at the end of the statement, so the file is complete before the
    // next lookup.
    std::ofstream(home / ".config/user-dirs.dirs")
        << "# text\nXDG_DOCUMENTS_DIR=\"$HOME/Papiere\"\n";
    EXPECT_EQ(documents(), home / "Papiere");
    setenv("HOME", "", true);
    EXPECT_EQ(documents(), "");

    setenv("HOME", oldHome.c_str(), true);
}

} // namespace
