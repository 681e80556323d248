#include "platform/appkit/server/x11/X11Connection.h"

namespace platform::appkit {

X11Connection::X11Connection() : connection_(xcb_connect(nullptr, &screenNumber_)) {
    if (xcb_connection_has_error(connection_)) return;
    auto screens = xcb_setup_roots_iterator(xcb_get_setup(connection_));
    for (int i = 0; i < screenNumber_; ++i)
        xcb_screen_next(&screens);
    screen_ = screens.data;
}

X11Connection::~X11Connection() {
    xcb_disconnect(connection_);
}

bool X11Connection::IsUsable() const {
    return screen_ && !xcb_connection_has_error(connection_) &&
           (screen_->root_depth == 24 || screen_->root_depth == 32) &&
           xcb_get_setup(connection_)->image_byte_order == XCB_IMAGE_ORDER_LSB_FIRST;
}

size_t X11Connection::MostBytes() const {
    constexpr size_t kRoomForRequest = 64;
    return size_t{xcb_get_maximum_request_length(connection_)} * 4 - kRoomForRequest;
}

xcb_atom_t X11Connection::Atom(const std::string& name) {
    const auto [place, added] = atoms_.try_emplace(name, XCB_ATOM_NONE);
    if (added) {
        const auto cookie = xcb_intern_atom(connection_, false, name.size(), name.data());
        const XcbPointer<xcb_intern_atom_reply_t> reply(
            xcb_intern_atom_reply(connection_, cookie, nullptr));
        if (reply) place->second = reply->atom;
    }
    return place->second;
}

std::string X11Connection::NameOf(xcb_atom_t atom) {
    const XcbPointer<xcb_get_atom_name_reply_t> reply(
        xcb_get_atom_name_reply(connection_, xcb_get_atom_name(connection_, atom), nullptr));
    if (!reply) return "";
    return {xcb_get_atom_name_name(reply.get()),
            static_cast<size_t>(xcb_get_atom_name_name_length(reply.get()))};
}

void X11Connection::SetProperty(xcb_window_t window, const char* name, xcb_atom_t type,
                                int bitsPerItem, const void* items, size_t count) {
    xcb_change_property(connection_, XCB_PROP_MODE_REPLACE, window, Atom(name), type, bitsPerItem,
                        count, items);
}

void X11Connection::Read() {
    while (XcbEvent event{xcb_poll_for_event(connection_)}) {
        if (event->response_type != 0) events_.push_back(std::move(event)); // 0: an error
    }
}

const xcb_generic_event_t* X11Connection::PeekEvent() {
    if (events_.empty()) Read();
    return events_.empty() ? nullptr : events_.front().get();
}

XcbEvent X11Connection::NextEvent() {
    if (!PeekEvent()) return nullptr;
    XcbEvent event = std::move(events_.front());
    events_.pop_front();
    return event;
}

void X11Connection::Settle() {
    std::free(xcb_get_input_focus_reply(connection_, xcb_get_input_focus(connection_), nullptr));
}

} // namespace platform::appkit
