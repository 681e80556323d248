#pragma once

#include "platform/appkit/views/NSResponder.h"
#include "platform/appkit/views/NSTrackingArea.h"
#include "platform/corefoundation/Array.h"

#include <span>

// A rectangle of a window that paints itself and answers mouse and keyboard. Only for the thread of
// the user interface.
//
// How a view or a control is written: derive from NSView (see Object.h for the pattern), override
// drawRect, mouseDown and whatever else it needs, and list each of them in the table again:
//
//     struct Dial : NSView {
//         static constexpr const char* ClassName = "Dial";
//         using Super = NSView;
//         static platform::MethodList Methods() {
//             return {platform::Method<&Dial::drawRect>("drawRect:"),
//                     platform::Method<&Dial::mouseDown>("mouseDown:")};
//         }
//         void drawRect(NSRect dirty);   // paints into NSGraphicsContext::Current()
//         void mouseDown(NSEvent* event);
//     };
//
// A control that follows the mouse until its button is released does so inside mouseDown, with
// NSApplication::NextEvent in NSEventTrackingRunLoopMode. Whatever sends a message to somebody
// else's object (an action, a notification) must expect the control to be gone afterwards.
//
// Coordinates: a view's origin is its bottom left corner, unless it is flipped: then its top left.
// A point names a pixel; frames are in the coordinates of the superview.
struct NSView : NSResponder {
    static constexpr const char* ClassName = "NSView";
    using Super = NSResponder;
    static platform::MethodList Methods();

    NSView() = default;
    ~NSView();
    NSView* initWithFrame(NSRect frame);

    // The tree
    NSView* superview() const { return superview_; }
    NSWindow* window() const { return window_; }
    NSArray* subviews() const { return platform::MakeArray(subviews_); }
    std::span<const platform::Ref<NSView>> Subviews() const { return subviews_; } // back to front
    void addSubview(NSView* view);
    void addSubviewPositioned(NSView* view, NSInteger place, NSView* relative);
    // Releases the view, which may be the end of it.
    void removeFromSuperview();
    bool IsDescendantOf(const NSView* view) const; // or that view itself
    // For the window: the view at the top of its tree.
    void SetWindow(NSWindow* window);

    // Geometry
    NSRect frame() const { return frame_; }
    NSRect bounds() const { return {boundsOrigin_, frame_.size}; }
    void setFrame(NSRect frame);
    void setFrameOrigin(NSPoint origin) { setFrame({origin, frame_.size}); }
    void setFrameSize(NSSize size) { setFrame({frame_.origin, size}); }
    // Scrolls what the view shows.
    void setBoundsOrigin(NSPoint origin);
    void setPostsFrameChangedNotifications(bool posts) { postsFrameChanged_ = posts; }
    void resizeSubviewsWithOldSize(NSSize) {}
    bool isFlipped() { return false; }
    // Null stands for the window.
    NSPoint convertPointFromView(NSPoint point, NSView* view);
    NSPoint convertPointToView(NSPoint point, NSView* view);
    NSRect ConvertToWindow(NSRect rect);
    NSRect ConvertFromWindow(NSRect rect);
    // What no ancestor cuts off, in the window's coordinates.
    NSRect VisibleRectInWindow();

    // Input
    NSView* hitTest(NSPoint point); // in the superview's coordinates
    bool acceptsFirstMouse(NSEvent*) { return false; }
    bool canBecomeKeyView();
    bool HasFocus() const; // keys come to it
    bool performKeyEquivalent(NSEvent* event);
    void addTrackingArea(NSTrackingArea* area);
    void removeTrackingArea(NSTrackingArea* area);
    const std::vector<platform::Ref<NSTrackingArea>>& TrackingAreas() const { return areas_; }

    struct ToolTip {
        NSInteger tag;
        NSRect rect;
        id owner; // not retained
        void* userData;
    };
    NSInteger addToolTipRect(NSRect rect, id owner, void* userData);
    void removeToolTip(NSInteger tag);
    const std::vector<ToolTip>& ToolTips() const { return toolTips_; }

    // Drawing
    void setHidden(bool hidden);
    bool isHidden() const { return hidden_; }
    bool isHiddenOrHasHiddenAncestor() const;
    void setAlphaValue(CGFloat alpha);
    CGFloat alphaValue() const { return alpha_; }
    bool isOpaque() { return false; }
    void setNeedsDisplay(bool needs);
    void setNeedsDisplayInRect(NSRect rect);
    void displayIfNeeded();
    void lockFocus();
    void unlockFocus();
    void drawRect(NSRect) {}
    // Valid during drawRect.
    void getRectsBeingDrawn(const NSRect** rects, NSInteger* count);
    // Paints the view and what lies in it; the areas are in the window's coordinates.
    void Display(std::span<const NSRect> areas);

    void viewDidHide() {}
    void viewDidUnhide() {}
    void viewDidMoveToWindow() {}

private:
    NSPoint ToSuperview(NSPoint point);
    NSPoint FromSuperview(NSPoint point);
    void TellOfVisibility(bool visible);
    void Draw(std::span<const NSRect> areas, NSRect dirty);
    bool IsCoveredBySubview(NSRect area);

    NSView* superview_ = nullptr;
    NSWindow* window_ = nullptr;
    std::vector<platform::Ref<NSView>> subviews_;
    NSRect frame_;
    NSPoint boundsOrigin_;
    CGFloat alpha_ = 1;
    bool hidden_ = false;
    bool postsFrameChanged_ = false;
    std::vector<platform::Ref<NSTrackingArea>> areas_;
    std::vector<ToolTip> toolTips_;
    std::vector<NSRect> rectsBeingDrawn_;
};
