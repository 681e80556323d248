#pragma once

#include "platform/appkit/views/NSView.h"

#include <functional>

// A knob that is turned by dragging it up and down, and has a menu under the right mouse button.
struct Dial : NSView {
    static constexpr const char* ClassName = "DemoDial";
    using Super = NSView;
    static platform::MethodList Methods();

    void mouseDown(NSEvent* event);
    void mouseDragged(NSEvent* event);
    void mouseUp(NSEvent* event);
    void rightMouseDown(NSEvent* event);
    void drawRect(NSRect dirty);

    int percent = 50;
    std::function<void()> onTurned;
    std::function<void(NSPoint)> onMenu;

private:
    CGFloat lastHeight_ = 0;
};
