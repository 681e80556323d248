#pragma once

#include "platform/appkit/views/NSWindow.h"

namespace platform::appkit {

// A view inside a window of another program or library, which is all that hosts on this system give
// a plug-in. The view has its origin at the top left and is as large as what is put into it,
// whatever the size of that window.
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

// Does everything that waits: all input, then timers and calls from other threads, then painting,
// once. Never waits itself. Nothing else drives our windows inside a host, which calls it ten to
// thirty times a second on the thread of the user interface.
void TurnEventLoop();

} // namespace platform::appkit
