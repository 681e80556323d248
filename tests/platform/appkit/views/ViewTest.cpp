/*
 * Checks how views convert points, are hit, repaint, blend, hide and are freed. The fixture makes
 * a window, and the tests hang their views under its content view. Where clicks or repaints
 * matter, a test calls Turn to let the run loop deal with them, then looks at what the views noted
 * or at the window's pixels through PixelAt.
 */
#include "platform/corefoundation/NotificationCenter.h"
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

namespace {

using platform::testing::Click;
using platform::testing::PixelAt;
using platform::testing::Turn;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct Listener : platform::Object {
    static constexpr const char* ClassName = "TestFrameListener";
    using Super = platform::Object;
    static platform::MethodList Methods() { return {platform::Method<&Listener::Hear>("hear:")}; }
    // Reads the width from the sender, so what is kept is the frame at the time of the call.
    void Hear(NSNotification* notification) {
        const auto* view = static_cast<NSView*>(notification->object());
        heard.push_back(view->frame().size.width);
    }
    std::vector<double> heard;
};

struct Hidden : NSView {
    static constexpr const char* ClassName = "TestHiddenView";
    using Super = NSView;
    static platform::MethodList Methods() {
        return {platform::Method<&Hidden::viewDidHide>("viewDidHide"),
                platform::Method<&Hidden::viewDidUnhide>("viewDidUnhide")};
    }
    // Hiding and unhiding share one count, so a hide followed by an unhide makes 2.
    void viewDidHide() { ++changes; }
    void viewDidUnhide() { ++changes; }
    int changes = 0;
};

struct ViewTest : ::testing::Test {
    platform::Ref<NSWindow> window = MakeTestWindow();
    // Not counted as a reference: the window keeps its content view. It must come after window,
    // from which it is initialised.
    NSView* const content = window->contentView();
};

TEST_F(ViewTest, ConvertsThroughFlippedAndUnflippedAncestors) {
    const TestViewRef flipped = MakeTestView(content, {{10, 20}, {100, 50}});
    flipped->flipped = true;
    const TestViewRef inner = MakeTestView(flipped, {{5, 5}, {20, 10}});
    // The inner view's top edge lies 5 below the flipped view's, which is at 70.
    EXPECT_EQ(inner->convertPointToView({0, 0}, nullptr), NSMakePoint(15, 55));
    // The inner view itself is not flipped, so its origin is its lower left corner: x is 10 + 5 =
    // 15 and y is 70 - 5 - 10 = 55.
    EXPECT_EQ(inner->convertPointFromView({15, 55}, nullptr), NSMakePoint(0, 0));
    // Measured downwards from the flipped view's top, the same corner lies at 5 + 10 = 15.
    EXPECT_EQ(inner->convertPointToView({0, 0}, flipped), NSMakePoint(5, 15));
    EXPECT_EQ(inner->ConvertToWindow(inner->bounds()), NSMakeRect(15, 55, 20, 10));
}

TEST_F(ViewTest, HitsTheFrontmostVisibleViewAtEachPixel) {
    const TestViewRef flipped = MakeTestView(content, {{10, 20}, {100, 50}});
    flipped->flipped = true;
    // In the window this covers x 10 to 29 and the next one x 20 to 39, so they overlap from 20 to
    // 29.
    const TestViewRef back = MakeTestView(flipped, {{0, 0}, {20, 10}});
    const TestViewRef front = MakeTestView(flipped, {{10, 0}, {20, 10}});
    const auto hit = [&](CGFloat x, CGFloat y) { return window->RootView()->hitTest({x, y}); };
    // The topmost row of pixels below the flipped view's edge at 70 is 69, the tenth is 60.
    EXPECT_EQ(hit(10, 69), back);
    EXPECT_EQ(hit(10, 60), back);
    EXPECT_EQ(hit(10, 59), flipped);
    // Row 70 is already outside the flipped view, whose rows are 20 to 69.
    EXPECT_EQ(hit(10, 70), content);
    EXPECT_EQ(hit(20, 65), front);
    front->setHidden(true);
    EXPECT_EQ(hit(20, 65), back);
    // The view is already a subview, so this only moves it. Without a sibling to go by, it comes
    // before all the others.
    flipped->addSubviewPositioned(back, NSWindowAbove, nullptr);
    front->setHidden(false);
    EXPECT_EQ(hit(20, 65), back);
    EXPECT_EQ(window->RootView()->hitTest({-1, 5}), nullptr);
}

TEST_F(ViewTest, FreesAViewThatIsRemovedInItsOwnMessage) {
    TestViewRef view = MakeTestView(content, {{0, 0}, {50, 50}});
    // A counted reference inside the view's own handler would keep the view alive for good.
    TestView* const plain = view;
    plain->onEvent = [plain](const std::string& name) {
        if (name == "up") plain->removeFromSuperview();
    };
    view = nullptr; // its superview holds it alone
    Click(window, {10, 10});
    Turn();
    EXPECT_EQ(content->subviews()->count(), 0u);
    // Nothing may still point to the freed view, such as a remembered target of the mouse.
    Click(window, {10, 10});
    Turn();
}

TEST_F(ViewTest, PostsFrameChangesOnlyWhenAskedForAndReal) {
    const auto listener = platform::Ref<Listener>::Adopt(platform::Create<Listener>());
    const TestViewRef view = MakeTestView(content, {{0, 0}, {50, 50}});
    NSNotificationCenter* center = NSNotificationCenter::defaultCenter();
    center->addObserver(listener, sel_registerName("hear:"),
                        platform::MakeString("NSViewFrameDidChangeNotification"), view);
    // A real change, but nobody has asked for notifications yet. The next call to setFrameSize is
    // the reverse: asked for, but the size is the same.
    view->setFrameSize({60, 50});
    view->setPostsFrameChangedNotifications(true);
    view->setFrameSize({60, 50});
    // Origin and width change together, and one notification is expected for both.
    view->setFrame({{1, 1}, {70, 50}});
    EXPECT_THAT(listener->heard, ElementsAre(70));
    center->removeObserver(listener, nullptr, nullptr);
}

TEST_F(ViewTest, RepaintsOnlyWhatChanged) {
    const TestViewRef knob = MakeTestView(content, {{10, 10}, {20, 20}});
    const TestViewRef other = MakeTestView(content, {{100, 10}, {20, 20}});
    knob->red = 1;
    Turn();
    // The first turn painted everything, so the notes start afresh.
    knob->painted.clear();
    other->painted.clear();
    Turn();
    EXPECT_THAT(knob->painted, IsEmpty());
    EXPECT_FALSE(CFRunLoopGetCurrent()->RunOnce(kCFRunLoopDefaultMode, 0)); // it would wait now
    // The rectangle is in the view's own coordinates, and drawRect: must get the same one, not the
    // whole bounds.
    knob->setNeedsDisplayInRect({{2, 3}, {4, 5}});
    Turn();
    EXPECT_THAT(knob->painted, ElementsAre(NSMakeRect(2, 3, 4, 5)));
    EXPECT_THAT(other->painted, IsEmpty());
    EXPECT_EQ(PixelAt(window, {15, 15}), 0xFFFF0000);
    // The knob ends at x = 30, so its red must not reach this pixel.
    EXPECT_NE(PixelAt(window, {31, 15}), 0xFFFF0000);
}

TEST_F(ViewTest, PaintsWhatLiesUnderAViewOnlyWhereThatShowsThrough) {
    const TestViewRef back = MakeTestView(content, {{0, 0}, {50, 50}});
    const TestViewRef front = MakeTestView(back, {{0, 0}, {50, 50}});
    back->red = 1;
    Turn();
    back->painted.clear();
    front->setNeedsDisplay(true);
    Turn();
    // Only the front view was marked, but it is not opaque, so the back one had to be painted
    // beneath it.
    EXPECT_EQ(back->painted.size(), 1u);
    front->opaque = true;
    front->setNeedsDisplay(true);
    Turn();
    // Still 1: the opaque front view hides the back one, which is left out this time.
    EXPECT_EQ(back->painted.size(), 1u);
}

TEST_F(ViewTest, BlendsAViewWithAllThatIsInIt) {
    const TestViewRef back = MakeTestView(content, {{0, 0}, {50, 50}});
    back->red = 0.2;
    const TestViewRef front = MakeTestView(back, {{0, 0}, {50, 50}});
    const TestViewRef inner = MakeTestView(front, {{0, 0}, {50, 50}});
    front->red = 0.6;
    inner->red = 1;
    front->setAlphaValue(0.5);
    // Inner covers front first, giving 1, and the pair is then laid over 0.2 at half strength: 0.5
    // * 1 + 0.5 * 0.2 = 0.6. Fading the two one by one would give 0.7. The shift takes the red
    // byte out of the pixel.
    EXPECT_NEAR((PixelAt(window, {5, 5}) >> 16 & 0xFF) / 255.0, 0.6, 0.01);
}

TEST_F(ViewTest, TellsDescendantsOfHiding) {
    const TestViewRef parent = MakeTestView(content, {{0, 0}, {50, 50}});
    const auto child = platform::Ref<Hidden>::Adopt(platform::Create<Hidden>());
    parent->addSubview(child);
    parent->setHidden(true);
    EXPECT_EQ(child->changes, 1);
    // The child's own flag stays as it was; only the question that includes ancestors sees the
    // parent's.
    EXPECT_FALSE(child->isHidden());
    EXPECT_TRUE(child->isHiddenOrHasHiddenAncestor());
    // Hiding what is already hidden tells nobody, so the count rises by the unhiding alone.
    parent->setHidden(true);
    parent->setHidden(false);
    EXPECT_EQ(child->changes, 2);
}

} // namespace
