#pragma once

#include "platform/corefoundation/RunLoop.h"

namespace platform::appkit {

// For whoever cannot wait for the user, on any thread: while one exists, menus and dialogs end as
// cancelled, those that are open and those that would follow them.
class NoModalRuns {
public:
    // The loop of the thread that may be in one.
    explicit NoModalRuns(CFRunLoop& loop);
    ~NoModalRuns();
    NoModalRuns(const NoModalRuns&) = delete;
    NoModalRuns& operator=(const NoModalRuns&) = delete;

    static bool IsInForce();
};

} // namespace platform::appkit
