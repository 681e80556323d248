#pragma once

#include "platform/appkit/menus/NSMenu.h"
#include "platform/appkit/views/NSView.h"

#include <CoreGraphics/CGContext.h>

namespace platform::appkit {

// The lines of an open menu. One that is higher than the screen scrolls, with an arrow wherever
// there is more.
struct MenuView : NSView {
    static constexpr const char* ClassName = "NSMenuView";
    using Super = NSView;
    static MethodList Methods();

    void ShowMenu(NSMenu* menu);
    NSMenu* Menu() const { return menu_; }
    NSSize NeededSize() const;

    NSInteger Highlighted() const { return highlighted_; }
    NSMenuItem* HighlightedItem() const { return menu_->itemAtIndex(highlighted_); }
    void Highlight(NSInteger index); // -1 for none
    // The next item up or down that can be chosen.
    void HighlightNext(int step);

    NSInteger ItemAt(NSPoint point) const; // -1 without one
    NSRect RectOfItem(NSInteger index) const;
    void ScrollBy(CGFloat distance);
    // Whether the point is on an arrow that scrolls, and which way.
    int ScrollsAt(NSPoint point) const;

    bool isFlipped() { return true; }
    void drawRect(NSRect dirty);

private:
    CGFloat MostScroll() const;
    void DrawItem(CGContextRef context, const NSMenuItem& item, const NSRect& rect,
                  bool highlighted);

    Ref<NSMenu> menu_;
    std::vector<CGFloat> tops_; // of the items, and the end of the last
    NSInteger highlighted_ = -1;
    CGFloat scroll_ = 0;
};

} // namespace platform::appkit
