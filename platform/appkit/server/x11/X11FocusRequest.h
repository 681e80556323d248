#pragma once

#include "platform/appkit/server/x11/X11Connection.h"

namespace platform::appkit {

// The last request of any of our windows for the focus. The server tells of changes of the focus
// only afterwards, and what it tells may have been overtaken by this request.
//
//     None ──Postpone──> Postponed ──Send──> Sent
//       ^                    │
//       └──────Drop──────────┘         Postpone and Send replace a request in any state.
class X11FocusRequest {
public:
    // Only a window that is mapped can have the focus.
    void Postpone(xcb_window_t window);
    bool IsPostponedFor(xcb_window_t window) const;
    // When the user has pressed a key or button of ours, for window managers that let nobody take
    // the focus from the window that he has used later.
    void NoteInput(xcb_timestamp_t time) { lastInput_ = time; }
    // That window is not going to be mapped.
    void Drop(xcb_window_t window);
    void Send(X11Connection& connection, xcb_window_t window);

    // For the event that a window has gained or lost the focus.
    bool HasOvertaken(const XcbEvent& change) const;

private:
    enum class State { None, Postponed, Sent };

    State state_ = State::None;
    xcb_window_t window_ = XCB_WINDOW_NONE;
    uint32_t sequence_ = 0; // with which it was sent
    xcb_timestamp_t lastInput_ = XCB_CURRENT_TIME;
};

} // namespace platform::appkit
