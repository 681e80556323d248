/*
 * Shows a part of a larger document and moves that part. The clip view holds the document as its
 * subview, and its bounds origin is the scroll position; scrollToPoint limits and sets it. Wheel,
 * scrollers and Reveal all go through that method, which has the scroll view run Arrange when the
 * position changes. Arrange decides which scrollers are shown, lays out the parts and tells the
 * scrollers what is seen. A change of the document's frame reaches Arrange too, by notification.
 */
#include "platform/appkit/controls/NSScrollView.h"

#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSEvent.h"
#include "platform/appkit/views/NSGraphicsContext.h"
#include "platform/corefoundation/NotificationCenter.h"

#include <AppKit/NSWindow.h>

#include <algorithm>
#include <cmath>

namespace look = platform::appkit::look;
namespace messages = platform::appkit::messages;

using platform::Ref;

namespace {

const platform::Registered<NSClipView> registeredClip;
const platform::Registered<NSScrollView> registeredView;

constexpr CGFloat kScrollerWidth = 12;

// Shows where in a document one is, and moves there.
struct Scroller : NSView {
    static constexpr const char* ClassName = "NSScroller";
    using Super = NSView;
    static platform::MethodList Methods() {
        using platform::Method;
        return {Method<&Scroller::isFlipped>("isFlipped"), Method<&Scroller::drawRect>("drawRect:"),
                Method<&Scroller::mouseDown>("mouseDown:"),
                Method<&Scroller::mouseDragged>("mouseDragged:")};
    }

    // A square frame counts as horizontal.
    bool IsVertical() const { return frame().size.height > frame().size.width; }
    CGFloat Length() const { return IsVertical() ? frame().size.height : frame().size.width; }

    // The part of the document that is seen, as fractions of its length.
    void Show(CGFloat start, CGFloat part) {
        // Arrange calls this each time it runs, mostly with nothing new to draw.
        if (start == start_ && part == part_) return;
        start_ = start;
        part_ = part;
        setNeedsDisplay(true);
    }

    NSRect Knob() const {
        constexpr CGFloat kShortest = 24;
        const CGFloat length = std::min(std::max(part_ * Length(), kShortest), Length());
        // The start only gets as far as 1 - part, so dividing by that stretches it over the whole
        // way the knob can go. With a length of 200, part 0.05 and start 0.95, the knob's 10 are
        // raised to 24 and its offset is 0.95 / 0.95 * 176 = 176, so it ends exactly at 200. A
        // part of 1 would divide by zero and gets offset 0.
        const CGFloat offset = part_ < 1 ? start_ / (1 - part_) * (Length() - length) : 0;
        const CGFloat width = kScrollerWidth - 4;
        return IsVertical() ? NSMakeRect(2, offset, width, length)
                            : NSMakeRect(offset, 2, length, width);
    }

    // Flipped, so that offsets count from the top, as Arrange passes them.
    bool isFlipped() { return true; }
    void drawRect(NSRect) {
        const CGContextRef context = NSGraphicsContext::Current();
        look::FillRounded(context, CGRectInset(bounds(), 1, 1), look::kWindow, 5);
        look::FillRounded(context, Knob(), look::kEdge, 4);
    }

    CGFloat PlaceOf(NSEvent* event) {
        const NSPoint point = convertPointFromView(event->locationInWindow(), nullptr);
        return IsVertical() ? point.y : point.x;
    }

    void mouseDown(NSEvent* event) {
        const NSRect knob = Knob();
        const CGFloat start = IsVertical() ? knob.origin.y : knob.origin.x;
        const CGFloat length = IsVertical() ? knob.size.height : knob.size.width;
        grip_ = PlaceOf(event) - start;
        // The mouse is on the knob: it keeps its grip there, and nothing moves before the first
        // drag.
        if (grip_ >= 0 && grip_ < length) return;
        grip_ = length / 2; // beside the knob: it comes under the mouse
        mouseDragged(event);
    }

    void mouseDragged(NSEvent* event) {
        const NSRect knob = Knob();
        // The way the knob can move. When it fills the scroller this is 0, and the division below
        // must not happen.
        const CGFloat free = Length() - (IsVertical() ? knob.size.height : knob.size.width);
        auto* const pane = platform::Cast<NSScrollView>(superview());
        if (free <= 0 || !pane || !pane->documentView()) return;
        NSClipView* const clip = pane->contentView();
        const NSSize whole = pane->documentView()->frame().size;
        // The reverse of Knob: with 150 free, a mouse at 85 and a grip of 10, the share is 0.5.
        // Dragging past the ends gives shares below 0 or above 1, which scrollToPoint limits.
        const CGFloat share = (PlaceOf(event) - grip_) / free;
        NSPoint origin = clip->bounds().origin;
        if (!IsVertical()) {
            origin.x = share * (whole.width - clip->frame().size.width);
        } else {
            const CGFloat most = whole.height - clip->frame().size.height;
            // Without flipping, y grows upwards, so the top of the document, share 0, is at the
            // largest origin.
            origin.y = messages::isFlipped(clip) ? share * most : (1 - share) * most;
        }
        clip->scrollToPoint(origin);
    }

private:
    CGFloat start_ = 0;
    CGFloat part_ = 1;
    CGFloat grip_ = 0; // from the knob's start to where the mouse holds it
};

} // namespace

// The clip view

platform::MethodList NSClipView::Methods() {
    using platform::Method;
    return {
        Method<&NSClipView::isFlipped>("isFlipped"),
        Method<&NSClipView::DocumentChanged>("viewFrameChanged:"),
    };
}

NSClipView::~NSClipView() {
    // Ends the registration made in setDocumentView, so that no notice is sent to a clip view that
    // is gone.
    NSNotificationCenter::defaultCenter()->removeObserver(this, nullptr, nullptr);
}

NSView* NSClipView::documentView() const {
    // The document is the first subview; setDocumentView removes the old one before it adds the
    // new one to keep this true.
    return Subviews().empty() ? nullptr : Subviews().front().Get();
}

void NSClipView::setDocumentView(NSView* view) {
    if (view == documentView()) return;
    const Ref<NSClipView> self(this);
    // Moving the view here may take it out of another parent, whose reference could be the last.
    const Ref<NSView> held(view);
    NSNotificationCenter* const center = NSNotificationCenter::defaultCenter();
    // Stops listening to the old document before it is taken out.
    center->removeObserver(this, nullptr, nullptr);
    if (NSView* old = documentView()) old->removeFromSuperview();
    if (view) {
        // The view is placed before the observer is added, so this move causes no notice.
        view->setFrameOrigin({});
        addSubview(view);
        view->setPostsFrameChangedNotifications(true);
        center->addObserver(this, sel_registerName("viewFrameChanged:"),
                            platform::MakeString("NSViewFrameDidChangeNotification"), view);
    }
    setBoundsOrigin({});
    // Called by hand because none of the steps above is reported, and with a null view there is
    // nothing to observe.
    DocumentChanged(nullptr);
}

// Takes over the document's direction, so that the bounds origin is counted the same way as the
// document's own coordinates.
bool NSClipView::isFlipped() {
    return messages::isFlipped(documentView());
}

void NSClipView::DocumentChanged(NSNotification*) {
    // A clip view can also stand outside a scroll view; then there is nothing to arrange.
    if (auto* pane = platform::Cast<NSScrollView>(superview())) pane->Arrange();
}

void NSClipView::scrollToPoint(NSPoint origin) {
    const NSSize whole = documentView() ? documentView()->frame().size : NSSize();
    const NSSize seen = frame().size;
    // Keeps the view inside the document: 500 high with 200 seen allows 0 to 300. A document
    // smaller than the view stays at 0. Rounding keeps the position on whole units.
    const NSPoint allowed{
        std::round(std::clamp(origin.x, 0.0, std::max(whole.width - seen.width, 0.0))),
        std::round(std::clamp(origin.y, 0.0, std::max(whole.height - seen.height, 0.0)))};
    // Also ends the circle with Arrange, which calls this method again: the second time the
    // position is already allowed and nothing more happens.
    if (allowed == bounds().origin) return;
    setBoundsOrigin(allowed);
    DocumentChanged(nullptr);
}

void NSClipView::Reveal(NSView* view, NSRect part) {
    const NSRect wanted = view->ConvertToWindow(part);
    for (NSView* around = view->superview(); around; around = around->superview()) {
        auto* const clip = platform::Cast<NSClipView>(around);
        if (!clip) continue;
        const NSRect rect = clip->ConvertFromWindow(wanted);
        const NSRect seen = clip->bounds();
        // The start matters more when both ends don't fit.
        const auto follow = [](CGFloat from, CGFloat start, CGFloat end, CGFloat length) {
            // Moves no further than needed. With 200 seen from 100, a part from 150 to 200 changes
            // nothing, and one from 350 to 380 gives 180, so that its end just fits. One from 350
            // to 600 is too long: 400 would show its end, but the start limits it to 350.
            return std::min(std::max(from, end - length), start);
        };
        clip->scrollToPoint(
            {follow(seen.origin.x, CGRectGetMinX(rect), CGRectGetMaxX(rect), seen.size.width),
             follow(seen.origin.y, CGRectGetMinY(rect), CGRectGetMaxY(rect), seen.size.height)});
    }
}

// The scroll view

platform::MethodList NSScrollView::Methods() {
    using platform::Method;
    return {
        Method<&NSScrollView::contentView>("contentView"),
        Method<&NSScrollView::setContentView>("setContentView:"),
        Method<&NSScrollView::documentView>("documentView"),
        Method<&NSScrollView::setDocumentView>("setDocumentView:"),
        Method<&NSScrollView::setHasHorizontalScroller>("setHasHorizontalScroller:"),
        Method<&NSScrollView::setHasVerticalScroller>("setHasVerticalScroller:"),
        Method<&NSScrollView::setAutohidesScrollers>("setAutohidesScrollers:"),
        Method<&NSScrollView::setHorizontalLineScroll>("setHorizontalLineScroll:"),
        Method<&NSScrollView::setVerticalLineScroll>("setVerticalLineScroll:"),
        Method<&NSScrollView::isFlipped>("isFlipped"),
        Method<&NSScrollView::resizeSubviewsWithOldSize>("resizeSubviewsWithOldSize:"),
        Method<&NSScrollView::scrollWheel>("scrollWheel:"),
        Method<&NSScrollView::drawRect>("drawRect:"),
    };
}

NSScrollView::NSScrollView() {
    // The scrollers must exist before setContentView, which ends in Arrange and uses them. They
    // stay hidden until Arrange decides otherwise.
    for (Ref<NSView>& scroller : scrollers_) {
        scroller = Ref<NSView>::Adopt(platform::Create<Scroller>());
        scroller->setHidden(true);
        addSubview(scroller);
    }
    setContentView(Ref<NSClipView>::Adopt(platform::Create<NSClipView>()));
}

void NSScrollView::setContentView(NSClipView* clip) {
    // Ignoring null keeps clip_ set once the constructor is through, and the other methods use it
    // without asking.
    if (!clip || clip == clip_) return;
    const Ref<NSClipView> old = std::exchange(clip_, Ref<NSClipView>(clip));
    if (old) old->removeFromSuperview();
    // Below the other subviews, so that the scrollers are in front of it.
    addSubviewPositioned(clip, NSWindowBelow, nullptr);
    Arrange();
}

void NSScrollView::setHasHorizontalScroller(bool has) {
    // Index 0 is the horizontal scroller and 1 the vertical one, here as in scrollers_ and in
    // Arrange.
    has_[0] = has;
    Arrange();
}

void NSScrollView::setHasVerticalScroller(bool has) {
    has_[1] = has;
    Arrange();
}

void NSScrollView::setAutohidesScrollers(bool hides) {
    hides_ = hides;
    Arrange();
}

void NSScrollView::SetBordered(bool bordered) {
    bordered_ = bordered;
    Arrange();
}

void NSScrollView::drawRect(NSRect) {
    // Drawn in the edge of 1 that Arrange leaves free around the content.
    if (bordered_) look::Outline(NSGraphicsContext::Current(), bounds());
}

// Must run after every change of size, document, position or settings, as it derives the whole
// layout anew from the fields and keeps no result but the frames and what the scrollers show.
void NSScrollView::Arrange() {
    const CGFloat edge = bordered_ ? 1 : 0;
    const NSSize all = CGRectInset(bounds(), edge, edge).size;
    const NSSize whole = documentView() ? documentView()->frame().size : NSSize();
    bool shown[2];
    NSSize seen = all;
    const auto decide = [&] {
        shown[0] = has_[0] && (!hides_ || whole.width > seen.width);
        shown[1] = has_[1] && (!hides_ || whole.height > seen.height);
        seen.height = std::max(all.height - shown[0] * kScrollerWidth, 0.0);
        seen.width = std::max(all.width - shown[1] * kScrollerWidth, 0.0);
    };
    decide();
    // Example with hiding on, 100 by 100 of room and a document of 95 by 150: the first pass shows
    // only the vertical scroller, which leaves a width of 88. As 95 no longer fits, the second
    // pass adds the horizontal one, and 88 by 88 remain.
    decide(); // a scroller takes room, which may make the other one necessary

    clip_->setFrame({{edge, edge}, seen});
    // With a larger clip or a shorter document the old position may lie past the end. If this
    // corrects it, Arrange runs once more inside this call, and the steps below then repeat the
    // same values.
    clip_->scrollToPoint(clip_->bounds().origin);
    scrollers_[0]->setFrame(NSMakeRect(edge, edge + seen.height, seen.width, kScrollerWidth));
    scrollers_[1]->setFrame(NSMakeRect(edge + seen.width, edge, kScrollerWidth, seen.height));
    // Read only now, since the line above may have changed it.
    const NSPoint origin = clip_->bounds().origin;
    // Scrollers count from the top. Without flipping, a document 500 high with 200 seen at origin
    // 300 gives 500 - 200 - 300 = 0, its very top.
    const CGFloat top =
        messages::isFlipped(clip_) ? origin.y : whole.height - seen.height - origin.y;
    const auto show = [&](size_t index, CGFloat start, CGFloat part, CGFloat length) {
        scrollers_[index]->setHidden(!shown[index]);
        // Covers an empty document as well, whose length of 0 must not be divided by.
        const bool fits = length <= part;
        // The cast holds because the constructor fills both places with Scroller objects.
        static_cast<Scroller*>(scrollers_[index].Get())
            ->Show(fits ? 0 : start / length, fits ? 1 : part / length);
    };
    show(0, origin.x, seen.width, whole.width);
    show(1, top, seen.height, whole.height);
}

void NSScrollView::scrollWheel(NSEvent* event) {
    // A notch of the wheel should be felt, also where lines are low.
    constexpr CGFloat kLinesANotch = 3;
    constexpr CGFloat kLeast = 10;
    // With a line of 4, one notch moves by 3 * 10 = 30; with a line of 16, by 48.
    const CGFloat across = event->deltaX() * kLinesANotch * std::max(lineScroll_.width, kLeast);
    const CGFloat down = event->deltaY() * kLinesANotch * std::max(lineScroll_.height, kLeast);
    const NSPoint before = clip_->bounds().origin;
    clip_->scrollToPoint(
        {before.x - across, before.y + (messages::isFlipped(clip_) ? -down : down)});
    // Nothing moved, for instance because the end was reached, so the event goes on and a scroll
    // view further out can use it.
    if (clip_->bounds().origin == before) messages::scrollWheel(nextResponder(), event);
}
