/*
 * Manages a tree of views: their order, geometry, input and painting. Changes to the tree or to a
 * frame mark areas of the window as invalid. Display takes areas in window coordinates, cuts them
 * to what is visible and paints the view, then its subviews from back to front; subviews_ is kept
 * in that order, and hitTest goes through it backwards. Steps that a subclass may override are
 * sent as messages. These can change the tree, which is why several loops run over a copy and some
 * methods hold a reference to their own view.
 */
#include "platform/appkit/views/NSView.h"

#include "platform/appkit/views/NSGraphicsContext.h"
#include "platform/appkit/views/NSWindow.h"
#include "platform/corefoundation/NotificationCenter.h"

#include <algorithm>

namespace messages = platform::appkit::messages;

namespace {

using ViewRef = platform::Ref<NSView>;

const platform::Registered<NSView> registered;

// Points name pixels: turned upside down, the pixel between 0 and 1 is the one between -1 and 0.
bool IsPixelInside(NSPoint point, NSRect rect, bool flipped) {
    // The two tests differ at the edges: for a rect from y 0 to 10 the unflipped one takes 0 and
    // refuses 10, the flipped one takes 10 and refuses 0.
    if (!flipped) return CGRectContainsPoint(rect, point);
    return point.x >= CGRectGetMinX(rect) && point.x < CGRectGetMaxX(rect) &&
           point.y > CGRectGetMinY(rect) && point.y <= CGRectGetMaxY(rect);
}

NSRect RectBetween(NSPoint a, NSPoint b) {
    return NSMakeRect(std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x),
                      std::abs(a.y - b.y));
}

NSPoint FarCorner(NSRect rect) {
    return NSMakePoint(CGRectGetMaxX(rect), CGRectGetMaxY(rect));
}

std::vector<NSRect> Intersections(std::span<const NSRect> areas, NSRect rect) {
    std::vector<NSRect> parts;
    for (const NSRect& area : areas) {
        const NSRect part = CGRectIntersection(area, rect);
        if (!CGRectIsEmpty(part)) parts.push_back(part);
    }
    return parts;
}

NSPoint WindowLocation(NSView* view, NSPoint point) {
    return view->convertPointToView(point, nullptr);
}

void TellOfSubview(NSView* view) {
    if (messages::subviewDidChange.IsAnsweredBy(view)) messages::subviewDidChange(view);
}

} // namespace

platform::MethodList NSView::Methods() {
    using platform::Method;
    return {
        Method<&NSView::initWithFrame>("initWithFrame:"),
        Method<&NSView::superview>("superview"),
        Method<&NSView::window>("window"),
        Method<&NSView::subviews>("subviews"),
        Method<&NSView::addSubview>("addSubview:"),
        Method<&NSView::addSubviewPositioned>("addSubview:positioned:relativeTo:"),
        Method<&NSView::removeFromSuperview>("removeFromSuperview"),
        Method<&NSView::frame>("frame"),
        Method<&NSView::bounds>("bounds"),
        Method<&NSView::setFrame>("setFrame:"),
        Method<&NSView::setFrameOrigin>("setFrameOrigin:"),
        Method<&NSView::setFrameSize>("setFrameSize:"),
        Method<&NSView::setBoundsOrigin>("setBoundsOrigin:"),
        Method<&NSView::setPostsFrameChangedNotifications>("setPostsFrameChangedNotifications:"),
        Method<&NSView::resizeSubviewsWithOldSize>("resizeSubviewsWithOldSize:"),
        Method<&NSView::isFlipped>("isFlipped"),
        Method<&NSView::convertPointFromView>("convertPoint:fromView:"),
        Method<&NSView::convertPointToView>("convertPoint:toView:"),
        Method<&NSView::hitTest>("hitTest:"),
        Method<&NSView::acceptsFirstMouse>("acceptsFirstMouse:"),
        Method<&NSView::canBecomeKeyView>("canBecomeKeyView"),
        Method<&NSView::performKeyEquivalent>("performKeyEquivalent:"),
        Method<&NSView::addTrackingArea>("addTrackingArea:"),
        Method<&NSView::removeTrackingArea>("removeTrackingArea:"),
        Method<&NSView::addToolTipRect>("addToolTipRect:owner:userData:"),
        Method<&NSView::removeToolTip>("removeToolTip:"),
        Method<&NSView::setHidden>("setHidden:"),
        Method<&NSView::isHidden>("isHidden"),
        Method<&NSView::isHiddenOrHasHiddenAncestor>("isHiddenOrHasHiddenAncestor"),
        Method<&NSView::setAlphaValue>("setAlphaValue:"),
        Method<&NSView::alphaValue>("alphaValue"),
        Method<&NSView::isOpaque>("isOpaque"),
        Method<&NSView::setNeedsDisplay>("setNeedsDisplay:"),
        Method<&NSView::setNeedsDisplayInRect>("setNeedsDisplayInRect:"),
        Method<&NSView::displayIfNeeded>("displayIfNeeded"),
        Method<&NSView::lockFocus>("lockFocus"),
        Method<&NSView::unlockFocus>("unlockFocus"),
        Method<&NSView::drawRect>("drawRect:"),
        Method<&NSView::getRectsBeingDrawn>("getRectsBeingDrawn:count:"),
        Method<&NSView::viewDidHide>("viewDidHide"),
        Method<&NSView::viewDidUnhide>("viewDidUnhide"),
        Method<&NSView::viewDidMoveToWindow>("viewDidMoveToWindow"),
    };
}

NSView::~NSView() {
    // Areas can outlive the view in other hands; with the flag cleared they can be added to
    // another view.
    for (const auto& area : areas_)
        area->installed = false;
    // The list is emptied first, so that messages sent from SetWindow do not meet a
    // half-dismantled tree. Subviews that live on must not point back here.
    for (const ViewRef& view : std::exchange(subviews_, {})) {
        view->superview_ = nullptr;
        view->setNextResponder(nullptr);
        view->SetWindow(nullptr);
    }
}

NSView* NSView::initWithFrame(NSRect frame) {
    frame_ = frame;
    // Sent directly, as setFrame would send nothing for a frame equal to the present one.
    messages::resizeSubviews(this, NSSize());
    return this;
}

// The tree

void NSView::addSubview(NSView* view) {
    addSubviewPositioned(view, NSWindowAbove, nullptr);
}

void NSView::addSubviewPositioned(NSView* view, NSInteger place, NSView* relative) {
    // Refuses a null view, this view itself and its ancestors, which would close the tree into a
    // ring.
    if (!view || IsDescendantOf(view)) return;
    // Leaving the old list may drop the last other reference before the insertion.
    const ViewRef held(view);
    if (view->superview_ == this) {
        // Only the order changes: the view keeps the focus and whatever it knows of its window.
        std::erase(subviews_, held);
    } else {
        view->removeFromSuperview();
    }

    // Looked up only now, since the removal above shifts the list. In A, B, C, above A gives A, V,
    // B, C and below C gives A, B, V, C. Without a relative in the list the view goes to the very
    // bottom or top.
    auto position = std::find(subviews_.begin(), subviews_.end(), ViewRef(relative));
    if (position == subviews_.end()) {
        position = place == NSWindowBelow ? subviews_.begin() : subviews_.end();
    } else if (place != NSWindowBelow) {
        ++position;
    }
    subviews_.insert(position, held);

    if (view->superview_ != this) {
        view->superview_ = this;
        view->setNextResponder(this);
        // Comes after the links are set, so that viewDidMoveToWindow finds the view in its place.
        view->SetWindow(window_);
    }
    view->setNeedsDisplay(true);
    TellOfSubview(this);
}

void NSView::removeFromSuperview() {
    if (!superview_) return;
    // The superview's reference may be the last one.
    const ViewRef self(this);
    if (window_) window_->TakeFocusFrom(this);
    if (!superview_) return; // whoever lost the focus has removed it already
    // Done while the link still stands: frame_ is in the superview's coordinates, and that spot
    // has to be repainted.
    superview_->setNeedsDisplayInRect(frame_);
    std::erase(superview_->subviews_, self);
    superview_ = nullptr;
    setNextResponder(nullptr);
    SetWindow(nullptr);
}

bool NSView::IsDescendantOf(const NSView* view) const {
    for (const NSView* ancestor = this; ancestor; ancestor = ancestor->superview_) {
        if (ancestor == view) return true;
    }
    return false;
}

void NSView::SetWindow(NSWindow* window) {
    if (window == window_) return;
    if (window_) window_->Forget(this);
    window_ = window;
    for (const auto& area : areas_)
        area->inside = false;
    // A subview taken away by an earlier message is skipped. Subviews are told before this view,
    // whose own message comes last.
    for (const ViewRef& view : std::vector(subviews_)) {
        if (view->superview_ == this) view->SetWindow(window);
    }
    messages::viewDidMoveToWindow(this);
}

// Geometry

void NSView::setFrame(NSRect frame) {
    if (frame == frame_) return;
    const ViewRef self(this);
    const NSSize oldSize = frame_.size;
    // The old place is marked before the change and the new one after it; otherwise a moved view
    // would leave its picture behind.
    if (superview_) superview_->setNeedsDisplayInRect(frame_);
    frame_ = frame;
    setNeedsDisplay(true);
    if (oldSize != frame.size) messages::resizeSubviews(this, oldSize);
    TellOfSubview(superview_);
    if (postsFrameChanged_) {
        NSNotificationCenter::defaultCenter()->postNotificationName(
            platform::MakeString("NSViewFrameDidChangeNotification"), this);
    }
}

void NSView::setBoundsOrigin(NSPoint origin) {
    if (origin == boundsOrigin_) return;
    boundsOrigin_ = origin;
    setNeedsDisplay(true);
}

// When the two views count y in opposite directions, y is mirrored in the frame's height: with no
// bounds origin and a frame at y 10 that is 100 high, 30 becomes 10 + 100 - 30 = 80. FromSuperview
// undoes it: 80 - 10 = 70, and 100 - 70 = 30.
NSPoint NSView::ToSuperview(NSPoint point) {
    const CGFloat y = point.y - boundsOrigin_.y;
    const bool sameWay = messages::isFlipped(this) == messages::isFlipped(superview_);
    return {frame_.origin.x + point.x - boundsOrigin_.x,
            frame_.origin.y + (sameWay ? y : frame_.size.height - y)};
}

NSPoint NSView::FromSuperview(NSPoint point) {
    const CGFloat y = point.y - frame_.origin.y;
    const bool sameWay = messages::isFlipped(this) == messages::isFlipped(superview_);
    return {point.x - frame_.origin.x + boundsOrigin_.x,
            (sameWay ? y : frame_.size.height - y) + boundsOrigin_.y};
}

// A null view stands for the window. The point goes from the given view up to the window and from
// there down through the superviews, outermost first, to this one.
NSPoint NSView::convertPointFromView(NSPoint point, NSView* view) {
    if (view == this) return point;
    if (view) point = view->convertPointToView(point, nullptr);
    if (superview_) point = superview_->convertPointFromView(point, nullptr);
    return FromSuperview(point);
}

NSPoint NSView::convertPointToView(NSPoint point, NSView* view) {
    if (view == this) return point;
    for (NSView* from = this; from; from = from->superview_)
        point = from->ToSuperview(point);
    return view ? view->convertPointFromView(point, nullptr) : point;
}

NSRect NSView::ConvertToWindow(NSRect rect) {
    // A flip swaps which corner is lower: in a flipped view 100 high at the window's bottom, y 10
    // and 30 become 90 and 70, from which RectBetween makes y 70 and height 20.
    return RectBetween(WindowLocation(this, rect.origin), WindowLocation(this, FarCorner(rect)));
}

NSRect NSView::ConvertFromWindow(NSRect rect) {
    return RectBetween(convertPointFromView(rect.origin, nullptr),
                       convertPointFromView(FarCorner(rect), nullptr));
}

NSRect NSView::VisibleRectInWindow() {
    const NSRect own = ConvertToWindow(bounds());
    if (hidden_) return {};
    // Cut by each superview in turn, so one hidden ancestor is enough to make the result empty.
    return superview_ ? CGRectIntersection(own, superview_->VisibleRectInWindow()) : own;
}

// Input

NSView* NSView::hitTest(NSPoint point) {
    // The point is in the superview's coordinates, like frame_.
    if (hidden_ || !IsPixelInside(point, frame_, messages::isFlipped(superview_))) return nullptr;
    const NSPoint own = FromSuperview(point);
    const std::vector<ViewRef> views = subviews_;
    // Backwards, so that the view painted last, which lies on top, is asked first.
    for (auto view = views.rbegin(); view != views.rend(); ++view) {
        if (NSView* hit = messages::hitTest(*view, own)) return hit;
    }
    return this;
}

bool NSView::canBecomeKeyView() {
    return messages::acceptsFirstResponder(this);
}

bool NSView::HasFocus() const {
    return window_ && window_->firstResponder() == this && window_->isKeyWindow();
}

bool NSView::performKeyEquivalent(NSEvent* event) {
    // Stops at the first subview that takes the event; a hidden one is not asked, nor are its own
    // subviews through it.
    const std::vector<ViewRef> views = subviews_;
    return std::any_of(views.begin(), views.end(), [&](const ViewRef& view) {
        return !view->hidden_ && messages::performKeyEquivalent(view, event);
    });
}

void NSView::addTrackingArea(NSTrackingArea* area) {
    // The flag keeps an area in one view at a time: adding it again does nothing until it is
    // removed.
    if (!area || area->installed) return;
    area->installed = true;
    area->inside = false;
    areas_.emplace_back(area);
}

void NSView::removeTrackingArea(NSTrackingArea* area) {
    const auto found = std::find(areas_.begin(), areas_.end(), platform::Ref(area));
    if (found == areas_.end()) return;
    area->installed = false;
    areas_.erase(found);
}

NSInteger NSView::addToolTipRect(NSRect rect, id owner, void* userData) {
    // Shared by all views, so that a tag names one tool tip in the program; the first is 1.
    static NSInteger lastTag = 0;
    toolTips_.push_back({++lastTag, rect, owner, userData});
    return lastTag;
}

void NSView::removeToolTip(NSInteger tag) {
    std::erase_if(toolTips_, [&](const ToolTip& toolTip) { return toolTip.tag == tag; });
}

// Drawing

void NSView::setHidden(bool hidden) {
    if (hidden == hidden_) return;
    const ViewRef self(this);
    // Hiding marks the area before hidden_ changes, because a hidden view's visible rectangle is
    // empty. For showing, the call after the change does the work.
    if (hidden) {
        setNeedsDisplay(true); // what lies under it shows now
        if (window_) window_->TakeFocusFrom(this);
    }
    hidden_ = hidden;
    setNeedsDisplay(true);
    TellOfVisibility(!hidden);
}

void NSView::TellOfVisibility(bool visible) {
    visible ? messages::viewDidUnhide(this) : messages::viewDidHide(this);
    for (const ViewRef& view : std::vector(subviews_)) {
        // Subviews hidden on their own account stay unseen either way, so they are not told.
        if (!view->hidden_) view->TellOfVisibility(visible);
    }
}

bool NSView::isHiddenOrHasHiddenAncestor() const {
    return hidden_ || (superview_ && superview_->isHiddenOrHasHiddenAncestor());
}

void NSView::setAlphaValue(CGFloat alpha) {
    if (alpha == alpha_) return;
    alpha_ = alpha;
    setNeedsDisplay(true);
}

void NSView::setNeedsDisplay(bool needs) {
    if (needs) setNeedsDisplayInRect(bounds());
}

void NSView::setNeedsDisplayInRect(NSRect rect) {
    if (window_)
        window_->Invalidate(CGRectIntersection(ConvertToWindow(rect), VisibleRectInWindow()));
}

void NSView::displayIfNeeded() {
    if (window_) window_->displayIfNeeded();
}

void NSView::lockFocus() {
    // Without a window the painting goes nowhere, but unlockFocus finds its match.
    NSGraphicsContext::Push(window_ ? window_->Context() : nullptr);
    CGContextRef context = NSGraphicsContext::Current();
    // The rectangle is in window coordinates, so clipping has to come before the origin moves to
    // the view.
    CGContextClipToRect(context, VisibleRectInWindow());
    const NSPoint origin = WindowLocation(this, {});
    CGContextTranslateCTM(context, origin.x, origin.y);
    // Measured through the whole tree and not taken from isFlipped: an unflipped view in a flipped
    // one is turned twice and stands upright. In a flipped view 100 high at the window's bottom, y
    // 0 lies at 100 and y 1 at 99, so y is reversed.
    const bool upsideDown = WindowLocation(this, {0, 1}).y < origin.y;
    if (upsideDown) CGContextScaleCTM(context, 1, -1);
    CGContextSetTextMatrix(context, {1, 0, 0, upsideDown ? -1.0 : 1.0, 0, 0}); // upright
}

void NSView::unlockFocus() {
    NSGraphicsContext::Pop();
}

void NSView::getRectsBeingDrawn(const NSRect** rects, NSInteger* count) {
    // Points into the view's own list, which Draw clears after drawRect; a caller that needs the
    // rectangles later has to copy them.
    if (rects) *rects = rectsBeingDrawn_.data();
    if (count) *count = static_cast<NSInteger>(rectsBeingDrawn_.size());
}

void NSView::Display(std::span<const NSRect> areas) {
    const std::vector<NSRect> own = Intersections(areas, VisibleRectInWindow());
    if (own.empty() || alpha_ <= 0) return;
    // The view must be in a window here. The context is held because painting may take the view
    // out of it, and the ending calls below still need it.
    const platform::Ref<CGContext> context = window_->Context();
    if (alpha_ < 1) {
        // The layer gathers the view and its subviews, so that alpha applies once to the whole: at
        // 0.5, overlapping subviews do not show through each other.
        CGContextSaveGState(context);
        CGContextSetAlpha(context, alpha_);
        CGContextBeginTransparencyLayer(context, nullptr);
    }
    NSRect dirty;
    for (const NSRect& area : own)
        dirty = CGRectUnion(dirty, ConvertFromWindow(area));
    if (!IsCoveredBySubview(dirty)) Draw(own, dirty);
    for (const ViewRef& view : std::vector(subviews_)) {
        // Painting may have taken it, or this view itself, out of the window.
        const bool stillThere = view->superview_ == this && view->window_;
        if (stillThere && CGRectIntersectsRect(view->frame_, dirty)) view->Display(own);
    }
    if (alpha_ < 1) {
        CGContextEndTransparencyLayer(context);
        CGContextRestoreGState(context);
    }
}

void NSView::Draw(std::span<const NSRect> areas, NSRect dirty) {
    rectsBeingDrawn_.clear();
    for (const NSRect& area : areas)
        rectsBeingDrawn_.push_back(ConvertFromWindow(area));
    messages::lockFocus(this);
    messages::drawRect(this, dirty);
    messages::unlockFocus(this);
    rectsBeingDrawn_.clear();
}

bool NSView::IsCoveredBySubview(NSRect area) {
    // One subview has to cover the area alone: two that fill a half each do not count. It must
    // also be shown, have full alpha and call itself opaque.
    return std::any_of(subviews_.begin(), subviews_.end(), [&](const ViewRef& view) {
        return CGRectIntersection(area, view->frame_) == area && !view->hidden_ &&
               view->alpha_ >= 1 && messages::isOpaque(view);
    });
}
