#include "platform/appkit/server/x11/X11FocusRequest.h"

namespace platform::appkit {

void X11FocusRequest::Postpone(xcb_window_t window) {
    state_ = State::Postponed;
    window_ = window;
}

bool X11FocusRequest::IsPostponedFor(xcb_window_t window) const {
    return state_ == State::Postponed && window_ == window;
}

void X11FocusRequest::Drop(xcb_window_t window) {
    if (IsPostponedFor(window)) state_ = State::None;
}

void X11FocusRequest::Send(X11Connection& connection, xcb_window_t window) {
    state_ = State::Sent;
    window_ = window;
    if (lastInput_ != XCB_CURRENT_TIME)
        connection.SetProperty(window, "_NET_WM_USER_TIME", XCB_ATOM_CARDINAL, 32, &lastInput_, 1);
    sequence_ =
        xcb_set_input_focus(connection, XCB_INPUT_FOCUS_PARENT, window, XCB_CURRENT_TIME).sequence;
}

bool X11FocusRequest::HasOvertaken(const XcbEvent& change) const {
    const bool asker = As<xcb_focus_in_event_t>(change).event == window_;
    const bool older = state_ == State::Sent && IsBefore(change, sequence_);
    if (TypeOf(change) == XCB_FOCUS_OUT) return asker && older;
    // A click takes the focus for the editor and opens a dialog, which takes it in turn and must
    // not take the editor's gain for its own loss. An older gain of the asker counts: when the
    // window manager was first, no second one comes.
    return !asker && (older || state_ == State::Postponed);
}

} // namespace platform::appkit
