#pragma once

#include "platform/appkit/views/NSWindow.h"

namespace platform::appkit {

// What lies around the content of a window: its background and, on titled windows, the bar by which
// it is moved and closed.
struct FrameView : NSView {
    static constexpr const char* ClassName = "NSFrameView";
    using Super = NSView;
    static MethodList Methods();

    FrameView();

    // Zoom and miniaturize buttons do nothing here and show nothing.
    NSView* Button(NSWindowButton button) const { return buttons_[button]; }

    bool isOpaque() { return true; }
    void drawRect(NSRect dirty);
    void resizeSubviewsWithOldSize(NSSize oldSize);
    void mouseDown(NSEvent* event);
    void mouseDragged(NSEvent* event);

private:
    NSRect TitleBar() const;

    Ref<NSView> buttons_[3];
    NSPoint grip_; // from the frame's origin to where it is held
    bool moving_ = false;
};

} // namespace platform::appkit
