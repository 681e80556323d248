/*
 * Checks windows from their frames and notifications through closing, focus and mouse tracking to
 * tool tips and cursors. NotingWindow writes what happens to it into a log that belongs to the
 * fixture, so the order can be compared even after the window is gone. NotingWindowTest has such a
 * window beside the plain one of WindowTest, and its tests close it themselves, since closing is
 * what releases it. Input is sent first, and Turn then lets the run loop handle it before a test
 * looks at the result.
 */
#include "platform/appkit/views/NSCursor.h"
#include "platform/corefoundation/NotificationCenter.h"
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

namespace {

using platform::Ref;
using platform::testing::Click;
using platform::testing::Turn;
using platform::testing::Type;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

// Notes its notifications and, as its users' windows do, hears them itself.
struct NotingWindow : NSWindow {
    static constexpr const char* ClassName = "TestNotingWindow";
    using Super = NSWindow;
    static platform::MethodList Methods() {
        return {platform::Method<&NotingWindow::Hear>("hear:"),
                platform::Method<&NotingWindow::windowShouldClose>("windowShouldClose:"),
                platform::Method<&NotingWindow::becomeKeyWindow>("becomeKeyWindow"),
                platform::Method<&NotingWindow::resignKeyWindow>("resignKeyWindow")};
    }

    // Writes through the pointer, so the log has to be set by then and to outlive the window.
    ~NotingWindow() { log->push_back("gone"); }
    void Hear(NSNotification* notification) {
        log->push_back(notification->name()->Text());
        // Called after the note is taken, because the handler may close the window.
        if (onNotification) onNotification();
    }
    bool windowShouldClose(NSWindow*) {
        log->push_back("should close");
        return mayClose;
    }
    // Neither of these passes the call on to NSWindow, yet isKeyWindow is expected to be right:
    // the key state must not hang on them.
    void becomeKeyWindow() { log->push_back("key"); }
    void resignKeyWindow() { log->push_back("not key"); }

    std::vector<std::string>* log = nullptr;
    std::function<void()> onNotification;
    bool mayClose = true;
};

struct WindowTest : ::testing::Test {
    const Ref<NSWindow> window = MakeTestWindow();
    NSView* const content = window->contentView();
};

struct NotingWindowTest : WindowTest {
    // It releases itself when it is closed.
    NotingWindow* MakeNoting() {
        auto* noting = platform::Create<NotingWindow>();
        // Comes before the window is initialised or shown, as each note goes through this pointer.
        noting->log = &log;
        noting->initWithContentRect({{0, 0}, {100, 50}}, NSTitledWindowMask | NSClosableWindowMask,
                                    NSBackingStoreBuffered, true);
        for (const char* name : {"NSWindowDidResizeNotification", "NSWindowDidMoveNotification",
                                 "NSWindowWillCloseNotification"}) {
            // The window is both the observer and the object observed, so changes of the fixture's
            // other window stay out of the log.
            NSNotificationCenter::defaultCenter()->addObserver(noting, sel_registerName("hear:"),
                                                               platform::MakeString(name), noting);
        }
        return noting;
    }
    // The turn lets a pending close finish. The window may be freed after that, so noted serves as
    // a mere address here, to take its entries out of the shared center.
    void TearDown() override {
        Turn();
        NSNotificationCenter::defaultCenter()->removeObserver(noted, nullptr, nullptr);
    }

    // Must stand before noted: MakeNoting hands out the address of the log while the members are
    // being initialised.
    std::vector<std::string> log;
    NotingWindow* const noted = MakeNoting();
};

TEST_F(WindowTest, CountsTheTitleBarToItsFrame) {
    // The title bar adds 22 to the content's height of 100.
    EXPECT_EQ(window->frame(), NSMakeRect(100, 100, 200, 122));
    EXPECT_EQ(content->frame(), NSMakeRect(0, 0, 200, 100));
    EXPECT_EQ(content->superview()->frame(), NSMakeRect(0, 0, 200, 122));
    EXPECT_EQ(content->superview()->superview(), nullptr);
    // Style 0 has no title bar, so content and frame are the same.
    EXPECT_EQ(NSWindow::ContentRectForStyle(window->frame(), 0), window->frame());
    window->setFrameTopLeftPoint({10, 500});
    EXPECT_EQ(window->frame(), NSMakeRect(10, 379, 200, 122));
    window->setContentSize({300, 50});
    // The top edge stays in place when the content's size changes: 379 + 122 and 429 + 72 are both
    // 501.
    EXPECT_EQ(window->frame(), NSMakeRect(10, 429, 300, 72));
    EXPECT_EQ(content->frame(), NSMakeRect(0, 0, 300, 50));
}

TEST_F(NotingWindowTest, TellsOfRealChangesAtOnce) {
    // The window is already there, so nothing has changed and nothing is told.
    noted->setFrameOrigin({0, 0});
    EXPECT_THAT(log, IsEmpty());
    noted->setFrameOrigin({5, 0});
    // Height 72 is what the window has, 50 and the title bar's 22. The wider frame and the new
    // origin give one notification each, the size first.
    noted->setFrameDisplay({{5, 5}, {110, 72}}, true);
    EXPECT_THAT(log, ElementsAre("NSWindowDidMoveNotification", "NSWindowDidResizeNotification",
                                 "NSWindowDidMoveNotification"));
    noted->close();
}

TEST_F(NotingWindowTest, AsksTheWindowItselfWhenTheUserCloses) {
    noted->makeKeyAndOrderFront(nullptr);
    EXPECT_TRUE(noted->isKeyWindow());
    // The refusal must stop the close after the question, with the window left open and key.
    noted->mayClose = false;
    Click(noted, {10, 60}); // the close button
    Turn();
    EXPECT_THAT(log, ElementsAre("key", "should close"));
    noted->mayClose = true;
    Click(noted, {10, 60});
    Turn();
    // The window hears of its closing while it is still key, and goes only after it has lost that.
    EXPECT_THAT(log, ElementsAre("key", "should close", "should close",
                                 "NSWindowWillCloseNotification", "not key", "gone"));
    EXPECT_TRUE(window->isKeyWindow());
}

// The release has no window to come to, and would be waited for without end.
TEST_F(NotingWindowTest, MayBeClosedWhileItsCloseButtonIsHeld) {
    noted->makeKeyAndOrderFront(nullptr);
    platform::testing::Press(noted, {10, 60});
    // Queued instead of called, so that it runs during the turn, while the press is being handled.
    CFRunLoopGetCurrent()->Post([&] { noted->close(); });
    Turn();
    // There is no "should close" here: close does not ask, and the button was never let go.
    EXPECT_THAT(log, ElementsAre("key", "NSWindowWillCloseNotification", "not key", "gone"));
}

TEST_F(NotingWindowTest, SurvivesBeingClosedInItsOwnMessages) {
    const TestViewRef view = MakeTestView(noted->contentView(), {{0, 0}, {50, 50}});
    // The view closes the window from within the window's own key event, and the notification
    // handler closes it again from within that close. The log must show one closing all the same.
    view->onEvent = [&](const std::string& event) {
        if (event == "key down") noted->close();
    };
    noted->onNotification = [&] { noted->close(); }; // once more while it closes
    noted->makeKeyAndOrderFront(nullptr);
    noted->makeFirstResponder(view);
    Type(noted, "\x1B");
    Turn();
    EXPECT_THAT(log, ElementsAre("key", "NSWindowWillCloseNotification", "not key", "gone"));
    // The view gives up the focus as the window closes.
    EXPECT_THAT(view->TakeLog(), ElementsAre("become", "key down", "resign"));
    // The test's reference keeps the view beyond its window, so it must not go on pointing to
    // that.
    EXPECT_EQ(view->window(), nullptr);
}

TEST_F(WindowTest, KeepsTheOldResponderWhenThatRefuses) {
    const TestViewRef one = MakeTestView(content, {{0, 0}, {50, 50}});
    const TestViewRef other = MakeTestView(content, {{50, 0}, {50, 50}});
    Click(window, {5, 5});
    Turn();
    EXPECT_EQ(window->firstResponder(), one);
    // The click gives the view the focus before it delivers the mouse button.
    EXPECT_THAT(one->TakeLog(), ElementsAre("become", "down", "up"));
    one->mayResign = false;
    EXPECT_FALSE(window->makeFirstResponder(other));
    EXPECT_EQ(window->firstResponder(), one);
}

TEST_F(WindowTest, AnswersYesToTheFocusWhileSomebodyGivesItUp) {
    const TestViewRef one = MakeTestView(content, {{0, 0}, {50, 50}});
    const TestViewRef other = MakeTestView(content, {{50, 0}, {50, 50}});
    window->makeFirstResponder(one);
    // A request made during the change is answered with yes, but it neither causes a second
    // "resign" nor wins over the outer request.
    one->onResign = [&] { EXPECT_TRUE(window->makeFirstResponder(nullptr)); };
    EXPECT_TRUE(window->makeFirstResponder(other));
    EXPECT_THAT(one->TakeLog(), ElementsAre("become", "resign"));
    EXPECT_EQ(window->firstResponder(), other);

    // One that goes gives up the focus while it is still there.
    other->onResign = [&] { EXPECT_EQ(other->window(), window); };
    // Takes away the parent of the focused view, not the view itself. With nobody left to have it,
    // the focus falls to the window.
    content->removeFromSuperview();
    EXPECT_THAT(other->TakeLog(), ElementsAre("become", "resign"));
    EXPECT_EQ(window->firstResponder(), window);
}

TEST_F(WindowTest, WalksTheKeyViewsFromTheTopLeft) {
    const TestViewRef bottom = MakeTestView(content, {{0, 0}, {50, 20}});
    // Its top is at 73 and that of left at 70, but their heights overlap, so they count as one row
    // and go from left to right.
    const TestViewRef right = MakeTestView(content, {{60, 47}, {50, 26}}); // higher, in one row
    const TestViewRef left = MakeTestView(content, {{0, 50}, {50, 20}});
    const TestViewRef skipped = MakeTestView(content, {{120, 50}, {50, 20}});
    skipped->focusable = false;
    std::vector<NSResponder*> order;
    const auto tab = [&](NSUInteger flags) {
        platform::Ref<NSEvent> event = platform::Ref<NSEvent>::Adopt(platform::Create<NSEvent>(
            NSKeyDown, window, NSPoint(),
            NSEvent::Details{.modifierFlags = flags, .charactersIgnoringModifiers = "\t"}));
        window->keyDown(event);
        order.push_back(window->firstResponder());
    };
    // Three views take the focus, so the fourth tab starts again at the first. Going back from
    // there leads to the last.
    for (int i = 0; i < 4; ++i)
        tab(0);
    tab(NSShiftKeyMask);
    EXPECT_THAT(order, ElementsAre(left, right, bottom, left, bottom));

    // What lies in one view is walked through before what lies beside it, however far it is
    // scrolled.
    const TestViewRef inner = MakeTestView(right, {{0, 40}, {10, 10}});
    // The focus is still on bottom from the step back, so the next tab leads to left again.
    order.clear();
    for (int i = 0; i < 4; ++i)
        tab(0);
    // In the window inner begins at 47 + 40 = 87, above all the others, and still comes right
    // after the view that holds it.
    EXPECT_THAT(order, ElementsAre(left, right, inner, bottom));
}

TEST_F(WindowTest, TellsOwnersOfTrackingAreasWhereverTheMouseIsSeen) {
    const TestViewRef view = MakeTestView(content, {{10, 10}, {50, 50}});
    // Lies over the tracked view from x = 30 to 59, where the mouse must be tracked regardless.
    const TestViewRef cover = MakeTestView(content, {{30, 10}, {50, 50}});
    const TestViewRef owner = MakeTestView(content, {{0, 0}, {0, 0}}); // any object will do
    const Ref<NSTrackingArea> area = TrackMouse(view, owner);

    const auto move = [&](CGFloat x) {
        platform::testing::Move(window, {x, 20});
        Turn();
        return owner->TakeLog();
    };
    EXPECT_THAT(move(5), IsEmpty());
    EXPECT_THAT(move(20), ElementsAre("entered", "moved"));
    EXPECT_THAT(move(40), ElementsAre("moved"));
    // The messages go to the area's owner, not to the view in which the area lies.
    EXPECT_THAT(view->TakeLog(), IsEmpty());
    platform::testing::Press(window, {40, 20});
    EXPECT_THAT(move(70), ElementsAre("exited"));
    // With the button held, crossing the edge is still told, but there is no "moved" as there was
    // before the press.
    EXPECT_THAT(move(50), ElementsAre("entered"));
    platform::testing::Release(window, {50, 20});
    // Leaving the window counts as leaving the area, though the last point seen, x = 50, was
    // inside it.
    platform::testing::LeaveWindow(window);
    Turn();
    EXPECT_THAT(owner->TakeLog(), ElementsAre("exited"));

    view->removeTrackingArea(area);
    // x = 20 is inside the former area and would give "entered" if that were still there.
    EXPECT_THAT(move(20), IsEmpty());
}

TEST_F(WindowTest, CountsClicksOfOnePlaceAndTime) {
    const TestViewRef view = MakeTestView(content, {{0, 0}, {200, 100}});
    std::vector<NSInteger> counts;
    view->onEvent = [&](const std::string& event) {
        if (event == "down") counts.push_back(view->lastEvent->clickCount());
    };
    Click(window, {10, 10});
    // One pixel aside still counts as the same place and makes this a double click.
    Click(window, {11, 10});
    Turn();
    Click(window, {100, 10});
    Turn();
    // Here the time passes while the loop runs, so the next click counts as 1. Skipped time is not
    // held against the user, and the click after it counts as 2.
    platform::testing::TurnFor(2);
    Click(window, {100, 10});
    Turn();
    platform::SkipTime(2); // the host was busy, the user was not slow
    Click(window, {100, 10});
    Turn();
    EXPECT_THAT(counts, ElementsAre(1, 2, 1, 1, 2));

    // Two quick drags from one spot.
    counts.clear();
    for (int drag = 0; drag < 2; ++drag) {
        platform::testing::Press(window, {10, 10});
        platform::testing::Move(window, {10, 20});
        platform::testing::Release(window, {10, 20});
    }
    Turn();
    // The place is the same, but the mouse moved while the button was down, which ends the series.
    EXPECT_THAT(counts, ElementsAre(1, 1));
}

TEST_F(WindowTest, ShowsAToolTipWhereTheMouseRests) {
    const TestViewRef view = MakeTestView(content, {{10, 10}, {50, 50}});
    // Static because the function below is to become a plain function pointer and so cannot
    // capture a local variable.
    static int asked;
    asked = 0;
    const Class cls = objc_allocateClassPair(objc_getClass("NSObject"), "TestToolTipOwner", 0);
    const auto text = +[](id, SEL, NSView*, NSInteger, NSPoint point, void* data) {
        ++asked;
        // In the view's coordinates: the mouse at (15, 16) less the view's origin (10, 10).
        EXPECT_EQ(point, NSMakePoint(5, 6));
        // The user data acts as a switch: null means that the owner has no text to show.
        return data ? platform::MakeString("Feedback") : nullptr;
    };
    // The types in order: an object is returned; the arguments are self, the selector, the view, a
    // 64-bit integer, the point and a pointer.
    class_addMethod(cls, sel_registerName("view:stringForToolTip:point:userData:"),
                    reinterpret_cast<IMP>(text), "@@:@q{CGPoint=dd}^v");
    objc_registerClassPair(cls);
    const id owner = class_createInstance(cls, 0);
    const auto countWindows = [] {
        const auto& windows = NSApplication::sharedApplication()->Windows();
        return std::count_if(windows.begin(), windows.end(),
                             [](const NSWindow* other) { return other->isVisible(); });
    };

    NSInteger tag = view->addToolTipRect({{0, 0}, {20, 20}}, owner, nullptr);
    platform::testing::Move(window, {15, 16});
    platform::testing::TurnFor(5);
    EXPECT_EQ(asked, 1);
    // The owner was asked but gave no text, so the test's own window remains the only visible one.
    EXPECT_EQ(countWindows(), 1);
    view->removeToolTip(tag);

    // The address is there just to be something other than null.
    tag = view->addToolTipRect({{0, 0}, {20, 20}}, owner, &asked);
    platform::testing::Move(window, {15, 16});
    platform::testing::TurnFor(5);
    EXPECT_EQ(countWindows(), 2);
    // Still inside the view, which reaches to 60, but outside the rectangle, which ends at x = 30.
    platform::testing::Move(window, {55, 16});
    Turn();
    EXPECT_EQ(countWindows(), 1);
    view->removeToolTip(tag);
    CFRelease(owner);
    // The class may go only after its one instance, released just before.
    objc_disposeClassPair(cls);
}

TEST_F(WindowTest, SharesItsCursors) {
    // The cursors are asked for by selector, with the class itself as the receiver.
    constexpr platform::Message<"arrowCursor", NSCursor*()> arrowCursor;
    constexpr platform::Message<"IBeamCursor", NSCursor*()> iBeamCursor;
    const id cursors = reinterpret_cast<id>(objc_getClass("NSCursor"));
    // Two calls must give the same object, not two equal ones.
    EXPECT_EQ(arrowCursor(cursors), arrowCursor(cursors));
    iBeamCursor(cursors)->set();
    EXPECT_EQ(NSCursor::currentCursor(), iBeamCursor(cursors));
}

} // namespace
