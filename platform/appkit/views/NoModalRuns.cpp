#include "platform/appkit/views/NoModalRuns.h"

#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSWindow.h"

#include <atomic>

namespace platform::appkit {
namespace {

constinit std::atomic<int> count = 0;

void CancelModalRuns() {
    // The call may come late, to a dialog that is in nobody's way.
    if (!NoModalRuns::IsInForce()) return;
    NSApplication& application = *NSApplication::sharedApplication();
    application.CancelMenus();
    const std::vector<NSWindow*>& all = application.Windows();
    for (const Ref<NSWindow>& window : std::vector<Ref<NSWindow>>(all.begin(), all.end())) {
        if (application.IsModal(window)) window->close();
    }
}

} // namespace

NoModalRuns::NoModalRuns(CFRunLoop& loop) {
    ++count;
    loop.Post(CancelModalRuns);
}

NoModalRuns::~NoModalRuns() {
    --count;
}

bool NoModalRuns::IsInForce() {
    return count > 0;
}

} // namespace platform::appkit
