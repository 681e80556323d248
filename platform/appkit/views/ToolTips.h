#pragma once

#include "platform/corefoundation/RunLoop.h"

#include <Foundation/NSGeometry.h>

#include <vector>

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
    std::vector<NSInteger> shownTags_; // of all at the spot for which it is shown
};

} // namespace platform::appkit
