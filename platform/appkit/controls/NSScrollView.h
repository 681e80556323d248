#pragma once

#include "platform/appkit/views/NSView.h"

struct NSNotification;

// The part of a scroll view through which its document is seen. It is flipped when the document is;
// it may be replaced by one of a subclass that is always flipped and so shows the document's top
// first.
struct NSClipView : NSView {
    static constexpr const char* ClassName = "NSClipView";
    using Super = NSView;
    static platform::MethodList Methods();

    ~NSClipView();

    void setDocumentView(NSView* view);
    NSView* documentView() const;
    // As far as there is something to see.
    void scrollToPoint(NSPoint origin);
    bool isFlipped();
    void DocumentChanged(NSNotification*);

    // Scrolls all that is around the view until the part of it can be seen.
    static void Reveal(NSView* view, NSRect part);
};

// A view over a document that is larger than itself, with scrollers at its edges.
struct NSScrollView : NSView {
    static constexpr const char* ClassName = "NSScrollView";
    using Super = NSView;
    static platform::MethodList Methods();

    NSScrollView();

    NSClipView* contentView() const { return clip_; }
    void setContentView(NSClipView* clip);
    NSView* documentView() const { return clip_->documentView(); }
    void setDocumentView(NSView* view) { clip_->setDocumentView(view); }
    void setHasHorizontalScroller(bool has);
    void setHasVerticalScroller(bool has);
    // Hides a scroller while there is nothing to scroll.
    void setAutohidesScrollers(bool hides);
    void setHorizontalLineScroll(CGFloat distance) { lineScroll_.width = distance; }
    void setVerticalLineScroll(CGFloat distance) { lineScroll_.height = distance; }

    // A line around everything.
    void SetBordered(bool bordered);

    // Puts everything in its place after a change of what is seen.
    void Arrange();

    bool isFlipped() { return true; }
    void resizeSubviewsWithOldSize(NSSize) { Arrange(); }
    void scrollWheel(NSEvent* event);
    void drawRect(NSRect dirty);

private:
    platform::Ref<NSClipView> clip_;
    platform::Ref<NSView> scrollers_[2]; // the horizontal one first
    bool has_[2] = {};
    bool hides_ = false;
    bool bordered_ = false;
    NSSize lineScroll_{10, 10};
};
