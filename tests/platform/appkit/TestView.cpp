/*
 * Implements the view that records its events, focus changes and painting, and the helpers that
 * put it, a tracking area or a window in place. The method table ties each Objective-C message to
 * a member function; the events share one template, which differs just in the word it logs.
 */
#include "tests/platform/appkit/TestView.h"

namespace {

const platform::Registered<TestView> registered;

// Named arrays, because a string literal can't be a template argument.
constexpr char kMouseDown[] = "down", kMouseUp[] = "up", kMouseDragged[] = "drag";
constexpr char kRightMouseDown[] = "right down", kRightMouseUp[] = "right up";
constexpr char kScroll[] = "scroll", kKeyDown[] = "key down", kKeyUp[] = "key up";
constexpr char kEntered[] = "entered", kExited[] = "exited", kMoved[] = "moved";

} // namespace

platform::MethodList TestView::Methods() {
    using platform::Method;
    return {
        Method<&TestView::Note<kMouseDown>>("mouseDown:"),
        Method<&TestView::Note<kMouseUp>>("mouseUp:"),
        Method<&TestView::Note<kMouseDragged>>("mouseDragged:"),
        Method<&TestView::Note<kRightMouseDown>>("rightMouseDown:"),
        Method<&TestView::Note<kRightMouseUp>>("rightMouseUp:"),
        Method<&TestView::Note<kScroll>>("scrollWheel:"),
        Method<&TestView::Note<kKeyDown>>("keyDown:"),
        Method<&TestView::Note<kKeyUp>>("keyUp:"),
        Method<&TestView::Note<kEntered>>("mouseEntered:"),
        Method<&TestView::Note<kExited>>("mouseExited:"),
        Method<&TestView::Note<kMoved>>("mouseMoved:"),
        Method<&TestView::acceptsFirstResponder>("acceptsFirstResponder"),
        Method<&TestView::becomeFirstResponder>("becomeFirstResponder"),
        Method<&TestView::resignFirstResponder>("resignFirstResponder"),
        Method<&TestView::isFlipped>("isFlipped"),
        Method<&TestView::isOpaque>("isOpaque"),
        Method<&TestView::drawRect>("drawRect:"),
    };
}

void TestView::drawRect(NSRect dirty) {
    painted.push_back(dirty);
    // With red left at 0 the view notes the rectangle but paints nothing.
    if (red <= 0) return;
    CGContextSetRGBFillColor(NSGraphicsContext::Current(), red, 0, 0, 1);
    // Fills the whole view, not just the dirty part.
    CGContextFillRect(NSGraphicsContext::Current(), bounds());
}

TestViewRef MakeTestView(NSView* parent, NSRect frame) {
    const auto view = TestViewRef::Adopt(platform::Create<TestView>());
    view->initWithFrame(frame);
    parent->addSubview(view);
    return view;
}

platform::Ref<NSTrackingArea> TrackMouse(NSView* view, id owner) {
    const auto area = platform::Ref<NSTrackingArea>::Adopt(platform::Create<NSTrackingArea>());
    // The rectangle may be empty: NSTrackingInVisibleRect makes the area follow the visible part
    // of the view instead.
    area->initWithRect({},
                       NSTrackingMouseEnteredAndExited | NSTrackingMouseMoved |
                           NSTrackingActiveInActiveApp | NSTrackingInVisibleRect |
                           NSTrackingEnabledDuringMouseDrag,
                       owner, nullptr);
    view->addTrackingArea(area);
    return area;
}

platform::Ref<NSWindow> MakeTestWindow(NSSize size) {
    // Comes before the window is made, so that it already applies to it.
    platform::testing::UseNoScreen();
    const auto window = platform::Ref<NSWindow>::Adopt(platform::Create<NSWindow>());
    // A window releases itself on closing by default. The reference returned here would then
    // release it a second time.
    window->setReleasedWhenClosed(false);
    window->initWithContentRect({{100, 100}, size}, NSTitledWindowMask | NSClosableWindowMask,
                                NSBackingStoreBuffered, true);
    window->makeKeyAndOrderFront(nullptr);
    platform::testing::Turn();
    return window;
}
