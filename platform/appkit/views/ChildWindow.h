#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/views/NSView.h"

namespace platform::appkit {

// A window of the screen's own kind over one of our views, for a library that can draw in nothing
// else. It follows the view's place, size and visibility. Destroy it before the view's window goes,
// which takes all windows in it along.
class ChildWindow {
public:
    explicit ChildWindow(NSView* view);
    ~ChildWindow();
    ChildWindow(const ChildWindow&) = delete;
    ChildWindow& operator=(const ChildWindow&) = delete;

    // 0 without a screen.
    unsigned long Number() const { return child_ ? child_->Number() : 0; }

    // Whenever the windows are painted.
    static void FollowViews();

private:
    void Follow();

    const Ref<NSView> view_;
    const std::unique_ptr<ServerChild> child_;
};

} // namespace platform::appkit
