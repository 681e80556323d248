#pragma once

#include "platform/appkit/views/NSWindow.h"

namespace platform::appkit {

// A view inside a window of another program or library, which is all that hosts on this system give
// a plug-in. The view is as large as that window, follows its size, and has its origin at the top
// left, so that what lies in it stays in sight.
class HostWindow {
public:
    // The number of the X11 window.
    explicit HostWindow(unsigned long window);
    // Before the host destroys its window, if possible; afterwards does no harm.
    ~HostWindow();
    HostWindow(const HostWindow&) = delete;
    HostWindow& operator=(const HostWindow&) = delete;

    NSView* View() const { return window_->contentView(); }

private:
    const Ref<NSWindow> window_;
};

// Does everything that waits: input, timers, calls from other threads, painting. Never waits
// itself. Nothing else drives our windows inside a host, so it has to be called some thirty times a
// second on the thread of the user interface.
void TurnEventLoop();

} // namespace platform::appkit
