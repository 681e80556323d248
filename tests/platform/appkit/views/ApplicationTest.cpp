#include "platform/appkit/dialogs/NSAlert.h"
#include "platform/appkit/views/Embedding.h"
#include "platform/corefoundation/NotificationCenter.h"
#include "platform/corefoundation/Thread.h"
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

#include <thread>

namespace {

using platform::Ref;
using platform::testing::AnswerNextModalRun;
using platform::testing::Click;
using platform::testing::Turn;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

NSApplication* Application() {
    return NSApplication::sharedApplication();
}

// At the next turn of the loop in that mode.
void TickOnce(int& ticks, CFStringRef mode) {
    CFRunLoopTimerContext context{0, &ticks, nullptr, nullptr, nullptr};
    const auto timer = Ref<CFRunLoopTimer>::Adopt(CFRunLoopTimerCreate(
        kCFAllocatorDefault, 0, 0, 0, 0,
        [](CFRunLoopTimerRef, void* count) { ++*static_cast<int*>(count); }, &context));
    CFRunLoopAddTimer(CFRunLoopGetCurrent(), timer, mode);
}

TEST(NSApplication, BlocksOtherWindowsDuringAModalRun) {
    const Ref<NSWindow> other = MakeTestWindow();
    const Ref<NSWindow> dialog = MakeTestWindow();
    const TestViewRef blocked = MakeTestView(other->contentView(), {{0, 0}, {50, 50}});
    TrackMouse(blocked, blocked);
    platform::testing::Move(other, {5, 5});
    Turn();
    EXPECT_THAT(blocked->TakeLog(), ElementsAre("entered", "moved"));
    const TestViewRef button = MakeTestView(dialog->contentView(), {{0, 0}, {50, 50}});
    button->onEvent = [&](const std::string& event) {
        if (event == "up") Application()->stopModalWithCode(7);
    };
    AnswerNextModalRun([&] {
        Click(other, {5, 5});
        platform::testing::LeaveWindow(other);
        Click(dialog, {5, 5});
    });
    EXPECT_EQ(Application()->runModalForWindow(dialog), 7);
    EXPECT_THAT(blocked->TakeLog(), ElementsAre("exited"));
    Click(other, {5, 5});
    Turn();
    EXPECT_THAT(blocked->TakeLog(), ElementsAre("become", "down", "up"));
}

TEST(NSApplication, EndsTheRunOfAWindowThatGoes) {
    const Ref<NSWindow> dialog = MakeTestWindow();
    AnswerNextModalRun([&] { dialog->performClose(nullptr); });
    EXPECT_EQ(Application()->runModalForWindow(dialog), NSApplication::kStopped);
    AnswerNextModalRun([&] { Application()->endSheet(dialog, -1); });
    EXPECT_EQ(Application()->runModalForWindow(dialog), -1);
}

TEST(NSApplication, TicksWhileAControlFollowsTheMouse) {
    constexpr NSUInteger kRelease = NSEventMaskFromType(NSLeftMouseUp);
    const Ref<NSWindow> window = MakeTestWindow();
    const TestViewRef control = MakeTestView(window->contentView(), {{0, 0}, {50, 50}});
    int ticks = 0;
    control->onEvent = [&](const std::string& event) {
        if (event != "down") return;
        TickOnce(ticks, NSEventTrackingRunLoopMode);
        EXPECT_FALSE(Application()->NextEvent(*window.Get(), kRelease, 0));
        EXPECT_EQ(ticks, 1);
        platform::testing::Type(window, "a");
        platform::testing::Release(window, {5, 5});
        EXPECT_TRUE(Application()->NextEvent(*window.Get(), kRelease, kForever));
    };
    platform::testing::Press(window, {5, 5});
    Turn();
    EXPECT_THAT(control->TakeLog(), ElementsAre("become", "down", "key down", "key up"));
}

TEST(NSApplication, SendsActionsUpFromTheFirstResponder) {
    const Ref<NSWindow> window = MakeTestWindow();
    const TestViewRef outer = MakeTestView(window->contentView(), {{0, 0}, {50, 50}});
    const auto inner = Ref<NSView>::Adopt(platform::Create<NSView>());
    outer->addSubview(inner);
    window->makeFirstResponder(inner);
    EXPECT_TRUE(Application()->sendAction(sel_registerName("mouseUp:"), nullptr, nullptr));
    EXPECT_THAT(outer->TakeLog(), ElementsAre("up"));
    EXPECT_FALSE(Application()->sendAction(sel_registerName("unheardOf:"), nullptr, nullptr));
    EXPECT_FALSE(Application()->sendAction(sel_registerName("unheardOf:"), outer, nullptr));
}

TEST(ApplicationThreads, LetOthersCallIntoTheModalRun) {
    const Ref<NSWindow> dialog = MakeTestWindow();
    NSThread* const here = NSThread::currentThread();
    const TestViewRef view = MakeTestView(dialog->contentView(), {{0, 0}, {50, 50}});
    view->onEvent = [](const std::string&) { Application()->stopModal(); };
    std::thread other([&] {
        NSApplicationLoad();
        constexpr platform::Message<"performSelector:onThread:withObject:waitUntilDone:",
                                    void(SEL, NSThread*, id, bool)>
            perform;
        perform(view, sel_registerName("mouseUp:"), here, nullptr, true);
    });
    Application()->runModalForWindow(dialog);
    other.join();
}

TEST(HostWindow, HoldsAViewWithItsOriginAtTheTop) {
    platform::testing::UseNoScreen();
    const platform::appkit::HostWindow host(0);
    const TestViewRef editor = MakeTestView(host.View(), {{0, 0}, {100, 50}});
    editor->red = 1;
    int ticks = 0;
    TickOnce(ticks, kCFRunLoopDefaultMode);
    platform::appkit::TurnEventLoop();
    EXPECT_EQ(ticks, 1);
    NSWindow* window = host.View()->window();
    const CGFloat top = window->frame().size.height - 1;
    EXPECT_EQ(platform::testing::PixelAt(window, {0, top}), 0xFFFF0000);
    Click(window, {0, top});
    platform::appkit::TurnEventLoop();
    EXPECT_THAT(editor->TakeLog(), ElementsAre("become", "down", "up"));
    EXPECT_EQ(editor->convertPointFromView(editor->lastEvent->locationInWindow(), nullptr),
              NSMakePoint(0, 49));

    EXPECT_EQ(window->frame().size, (NSSize{100, 50}));
    editor->setFrameSize({80, 90});
    EXPECT_EQ(window->frame().size, (NSSize{80, 90}));
}

TEST(HostWindow, ShowsInOneCallWhatFollowsFromTheInputAndPaintsOnce) {
    platform::testing::UseNoScreen();
    const platform::appkit::HostWindow host(0);
    const TestViewRef editor = MakeTestView(host.View(), {{0, 0}, {100, 50}});
    editor->onEvent = [&](const std::string&) {
        CFRunLoopGetCurrent()->Post([&] {
            editor->red = 1;
            editor->setNeedsDisplay(true);
        });
    };
    Click(editor->window(), {1, 1});
    platform::appkit::TurnEventLoop();
    EXPECT_EQ(editor->painted.size(), 1u);
    EXPECT_EQ(editor->window()->Surface().PixelAt({1, 1}), 0xFFFF0000);
}

// The release may still end what the key has begun.
TEST(HostWindow, LeavesShortcutsToTheHostButNoOtherKey) {
    platform::testing::UseNoScreen();
    const platform::appkit::HostWindow host(0);
    const TestViewRef editor = MakeTestView(host.View(), {{0, 0}, {100, 50}});
    editor->window()->makeFirstResponder(editor);
    editor->TakeLog();
    for (const NSUInteger modifier : {NSCommandKeyMask, NSControlKeyMask, NSAlternateKeyMask}) {
        platform::testing::Type(editor->window(), "d", modifier | NSShiftKeyMask);
        Turn();
        EXPECT_THAT(editor->TakeLog(), ElementsAre("key up"));
    }
    platform::testing::Type(editor->window(), "D", NSShiftKeyMask);
    Turn();
    EXPECT_THAT(editor->TakeLog(), ElementsAre("key down", "key up"));
}

struct Passing : platform::Object {
    static constexpr const char* ClassName = "TestPassing";
    using Super = platform::Object;
    static platform::MethodList Methods() { return {}; }
    ~Passing() { ++gone; }
    static inline int gone = 0;
};

TEST(HostWindow, KeepsNothingOnAThreadWithoutAPool) {
    platform::testing::UseNoScreen();
    const auto leave = [](id, SEL) { platform::Autorelease(platform::Create<Passing>()); };
    const platform::appkit::HostWindow first(0);
    class_addMethod(first.View()->isa, sel_registerName("viewDidMoveToWindow"),
                    reinterpret_cast<IMP>(+leave), "v@:");
    const platform::appkit::HostWindow second(0);
    EXPECT_EQ(Passing::gone, 1);
}

TEST(HostWindow, OwnsTheDialogsThatOpenAfterItWasUsed) {
    platform::testing::UseNoScreen();
    const platform::appkit::HostWindow first(1), second(2);
    EXPECT_EQ(MakeTestWindow()->ForeignWindow(), 2u);
    Click(first.View()->window(), {0, 0});
    platform::appkit::TurnEventLoop();
    const platform::Ref<NSWindow> dialog = MakeTestWindow();
    EXPECT_EQ(dialog->ForeignWindow(), 1u);
    second.View()->window()->addChildWindow(dialog, NSWindowAbove);
    EXPECT_EQ(dialog->ForeignWindow(), 2u);
}

// An editor may open it before the host has given a window, and another editor may open inside it.
TEST(HostWindow, OwnsTheWindowThatClosesWithItWhicheverWasOpenedLast) {
    platform::testing::UseNoScreen();
    const platform::appkit::HostWindow other(1);
    const platform::Ref<NSWindow> window = MakeTestWindow();
    const platform::appkit::HostWindow inner(2), owner(3), last(4);
    NSNotificationCenter& center = *NSNotificationCenter::defaultCenter();
    center.addObserver(window, sel_registerName("orderOut:"),
                       platform::MakeString("NSWindowWillCloseNotification"),
                       owner.View()->window());
    EXPECT_EQ(window->ForeignWindow(), 3u);
    center.removeObserver(window, nullptr, nullptr);
}

TEST(NoScreenDeathTest, EndsADialogAtOnce) {
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // a process that has no server yet
    const auto run = [] {
        unsetenv("DISPLAY");
        alarm(30);
        const auto alert = platform::Ref<NSAlert>::Adopt(platform::Create<NSAlert>());
        _exit(alert->runModal() != NSApplication::kStopped);
    };
    EXPECT_EXIT(run(), ::testing::ExitedWithCode(0), "");
}

} // namespace
