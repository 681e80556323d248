#pragma once

#include "platform/corefoundation/RunLoop.h"

#include <Foundation/NSGeometry.h>

struct NSEvent;
struct NSWindow;

namespace platform::appkit {

// Shows the tool tip of the spot where the mouse came to rest, until anything else happens.
class ToolTips {
public:
    ~ToolTips();

    void Watch(NSEvent* event);
    void Forget(const NSWindow* window);

private:
    void StartTimer();
    void StopTimer();
    void Show();
    void Hide();

    NSWindow* window_ = nullptr; // the one with the mouse
    NSPoint location_;
    Ref<CFRunLoopTimer> timer_;
    Ref<CFRunLoop> runLoop_;
    Ref<NSWindow> shown_;
    NSInteger shownTag_ = 0;
};

} // namespace platform::appkit
