#include "platform/appkit/views/FrameView.h"

#include "platform/appkit/controls/NSControl.h"
#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSGraphicsContext.h"
#include "platform/appkit/views/NSWindow.h"

namespace platform::appkit {
namespace {

constexpr CGFloat kButtonSide = 14;

struct CloseButton : NSControl {
    static constexpr const char* ClassName = "NSCloseButton";
    using Super = NSControl;
    static MethodList Methods() {
        return {Method<&CloseButton::acceptsFirstResponder>("acceptsFirstResponder"),
                Method<&CloseButton::drawRect>("drawRect:"),
                Method<&CloseButton::mouseDown>("mouseDown:")};
    }

    bool acceptsFirstResponder() { return false; }

    void drawRect(NSRect) {
        const CGContextRef context = NSGraphicsContext::Current();
        const NSRect cross = CGRectInset(bounds(), 4, 4);
        const CGFloat left = cross.origin.x, right = CGRectGetMaxX(cross);
        const CGFloat bottom = cross.origin.y, top = CGRectGetMaxY(cross);
        const CGPoint lines[] = {{left, bottom}, {right, top}, {left, top}, {right, bottom}};
        CGContextSetRGBStrokeColor(context, 0.2, 0.2, 0.2, 1);
        CGContextSetLineWidth(context, 1.5);
        CGContextStrokeLineSegments(context, lines, std::size(lines));
        look::Outline(context, bounds());
    }

    void mouseDown(NSEvent*) {
        const Ref<NSWindow> held(window());
        const Ref<NSView> self(this);
        if (TrackPress([](bool) {})) held->performClose(this);
    }
};

} // namespace

MethodList FrameView::Methods() {
    return {
        Method<&FrameView::isOpaque>("isOpaque"),
        Method<&FrameView::drawRect>("drawRect:"),
        Method<&FrameView::resizeSubviewsWithOldSize>("resizeSubviewsWithOldSize:"),
        Method<&FrameView::mouseDown>("mouseDown:"),
        Method<&FrameView::mouseDragged>("mouseDragged:"),
    };
}

FrameView::FrameView() {
    buttons_[NSWindowCloseButton] = Ref<NSView>::Adopt(Create<CloseButton>());
    buttons_[NSWindowMiniaturizeButton] = Ref<NSView>::Adopt(Create<NSView>());
    buttons_[NSWindowZoomButton] = Ref<NSView>::Adopt(Create<NSView>());
    for (const Ref<NSView>& button : buttons_)
        addSubview(button);
}

NSRect FrameView::TitleBar() const {
    const NSSize size = frame().size;
    const CGFloat bottom = window()->contentRectForFrameRect(frame()).size.height;
    return NSMakeRect(0, bottom, size.width, size.height - bottom);
}

void FrameView::resizeSubviewsWithOldSize(NSSize) {
    const NSRect bar = TitleBar();
    const CGFloat margin = (bar.size.height - kButtonSide) / 2;
    const bool closable = window()->styleMask() & NSClosableWindowMask;
    buttons_[NSWindowCloseButton]->setFrame(
        closable ? NSMakeRect(margin, bar.origin.y + margin, kButtonSide, kButtonSide) : NSRect());
}

void FrameView::drawRect(NSRect dirty) {
    const CGContextRef context = NSGraphicsContext::Current();
    look::Fill(context, dirty, look::kWindow);
    const NSRect bar = TitleBar();
    if (CGRectIsEmpty(bar)) return;
    look::Fill(context, bar, look::kTitleBar);
    const bool closable = window()->styleMask() & NSClosableWindowMask;
    const NSRect room = CGRectInset(bar, closable ? kButtonSide + 8 : 3, 0);
    look::DrawText(context, TextOf(window()->title()), room, look::Align::Center,
                   window()->isKeyWindow() ? look::kText : look::kDimText);
    look::Outline(context, bounds());
}

void FrameView::mouseDown(NSEvent* event) {
    grip_ = event->locationInWindow();
    moving_ = CGRectContainsPoint(TitleBar(), grip_);
}

void FrameView::mouseDragged(NSEvent*) {
    // The event's own location is out of date as soon as the window has moved.
    const NSPoint pointer = NSEvent::mouseLocation();
    if (moving_) window()->setFrameOrigin({pointer.x - grip_.x, pointer.y - grip_.y});
}

} // namespace platform::appkit
