/*
 * Checks how a scroll view places, clips and moves its document. The fixture has a pane of 100 by
 * 60 and a document of 88 by 500, which the tests hand over with setDocumentView before they
 * scroll by wheel, scroller, call or focus. Origin tells which point of the document is at the
 * corner of the visible part.
 */
#include "platform/appkit/controls/NSScrollView.h"
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

namespace {

using platform::Ref;
using platform::testing::Turn;

BOOL Yes(id, SEL) {
    return YES;
}

struct ScrollViewTest : ::testing::Test {
    ScrollViewTest() {
        pane->initWithFrame({{0, 0}, {100, 60}});
        window->contentView()->addSubview(pane);
        pane->setHasVerticalScroller(true);
        pane->setHasHorizontalScroller(true);
        pane->setAutohidesScrollers(true);
        pane->setVerticalLineScroll(20);
        // Flipped, the document counts from its top, so an origin of 0 shows its beginning.
        document->flipped = true;
    }
    NSPoint Origin() const { return pane->contentView()->bounds().origin; }

    const Ref<NSWindow> window = MakeTestWindow();
    const Ref<NSScrollView> pane = Ref<NSScrollView>::Adopt(platform::Create<NSScrollView>());
    // Starts its life elsewhere.
    const TestViewRef document = MakeTestView(window->contentView(), {{50, 50}, {88, 500}});
};

TEST_F(ScrollViewTest, TakesAClipViewOfAnotherClass) {
    NSClipView* const old = pane->contentView();
    // Made at run time from whatever class the pane's own clip view has, with isFlipped as the one
    // method replaced.
    const Class cls = objc_allocateClassPair(object_getClass(old), "TestFlippedClipView", 0);
    class_addMethod(cls, sel_registerName("isFlipped"), reinterpret_cast<IMP>(&Yes), "c@:");
    objc_registerClassPair(cls);
    auto* const clip = static_cast<NSClipView*>(class_createInstance(cls, 0));
    clip->initWithFrame(old->frame());
    pane->setContentView(clip);
    // Gives up the reference from class_createInstance; the pane keeps the view from here on.
    platform::Release(clip);

    document->flipped = false;
    pane->setDocumentView(document);
    EXPECT_EQ(document->superview(), clip);
    EXPECT_EQ(pane->documentView(), document);
    // The document's top is at the pane's.
    EXPECT_EQ(document->convertPointToView({0, 500}, nullptr), NSMakePoint(0, 60));
    pane->setDocumentView(nullptr);
    EXPECT_EQ(document->superview(), nullptr);
    pane->removeFromSuperview();
}

TEST_F(ScrollViewTest, ScrollsAsFarAsThereIsSomethingToSee) {
    pane->setDocumentView(document);
    // The scroller takes 12 of the 100. The document's 88 just fit beside it, so no horizontal
    // scroller takes any height.
    EXPECT_EQ(pane->contentView()->frame().size, (NSSize{88, 60})); // beside the scroller
    platform::testing::Scroll(window, {94, 10}, -1);
    Turn();
    // One step of the wheel is 60 here, three lines of 20.
    EXPECT_EQ(Origin(), NSMakePoint(0, 60));
    EXPECT_EQ(document->convertPointToView({0, 60}, nullptr), NSMakePoint(0, 60));
    // Five steps up would be 300, but just 60 are left above.
    platform::testing::Scroll(window, {94, 10}, 5);
    Turn();
    EXPECT_EQ(Origin(), NSMakePoint(0, 0));
    pane->contentView()->scrollToPoint({10, 1000});
    // The furthest origin is 500 - 60 = 440. Sideways there is nothing to scroll, so the 10
    // becomes 0.
    EXPECT_EQ(Origin(), NSMakePoint(0, 440));

    // The document becomes shorter than what was seen of it, and fits at last.
    document->setFrameSize({88, 100});
    // Now the furthest is 100 - 60 = 40, and the old origin is pulled back to it.
    EXPECT_EQ(Origin(), NSMakePoint(0, 40));
    document->setFrameSize({88, 30});
    EXPECT_EQ(Origin(), NSMakePoint(0, 0));
    EXPECT_EQ(pane->contentView()->frame().size, (NSSize{100, 60}));
}

TEST_F(ScrollViewTest, FollowsItsScroller) {
    pane->setDocumentView(document);
    platform::testing::Press(window, {94, 55});
    // Dragged far below the pane, the knob stops at its end.
    platform::testing::Move(window, {94, -50});
    platform::testing::Release(window, {94, -50});
    Turn();
    EXPECT_EQ(Origin(), NSMakePoint(0, 440));
    platform::testing::Click(window, {94, 59}); // above the knob
    Turn();
    EXPECT_EQ(Origin().y, 0);
}

TEST_F(ScrollViewTest, BringsTheViewWithTheFocusIntoSight) {
    pane->setDocumentView(document);
    const TestViewRef low = MakeTestView(document, {{0, 300}, {20, 20}});
    // Leaves the small view as the one that Tab can reach.
    document->focusable = false;
    platform::testing::Type(window, "\t");
    Turn();
    EXPECT_EQ(window->firstResponder(), low);
    // Scrolled just until the view's lower edge at 320 is in sight: 320 - 60 = 260.
    EXPECT_EQ(Origin(), NSMakePoint(0, 260));
}

} // namespace
