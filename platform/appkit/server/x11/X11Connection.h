#pragma once

#include <xcb/xcb.h>

#include <cstdlib>
#include <cstring>
#include <deque>
#include <map>
#include <memory>
#include <string>

namespace platform::appkit {

struct Freed {
    void operator()(void* memory) const { std::free(memory); }
};
// What the X library gives away to be freed.
template <class T>
using XcbPointer = std::unique_ptr<T, Freed>;
using XcbEvent = XcbPointer<xcb_generic_event_t>;

template <class T>
const T& As(const XcbEvent& event) {
    return *reinterpret_cast<const T*>(event.get());
}

inline int TypeOf(const XcbEvent& event) {
    return event->response_type & 0x7F;
}

// Whether it happened before the server came to the request with that sequence number.
inline bool IsBefore(const XcbEvent& event, uint32_t request) {
    return static_cast<int32_t>(event->full_sequence - request) < 0;
}

// A connection of our own to the X server. Its errors arrive as events and are ignored: a host may
// destroy the window that ours lies in at any time, and must not be taken down for it.
class X11Connection {
public:
    X11Connection();
    ~X11Connection();
    X11Connection(const X11Connection&) = delete;
    X11Connection& operator=(const X11Connection&) = delete;

    // False when there is no such screen, when it went, or when its pixels are of an unusual kind.
    bool IsUsable() const;
    operator xcb_connection_t*() const { return connection_; }
    const xcb_screen_t& Screen() const { return *screen_; }
    // As many bytes of pixels or properties as one request can carry.
    size_t MostBytes() const;

    xcb_atom_t Atom(const std::string& name);
    std::string NameOf(xcb_atom_t atom);
    void SetProperty(xcb_window_t window, const char* name, xcb_atom_t type, int bitsPerItem,
                     const void* items, size_t count);

    template <class T>
    void SendEvent(xcb_window_t window, uint32_t mask, const T& event, bool propagate = false) {
        char bytes[32] = {}; // as long as any event, whatever its kind
        static_assert(sizeof event <= sizeof bytes);
        std::memcpy(bytes, &event, sizeof event);
        xcb_send_event(connection_, propagate, window, mask, bytes);
    }

    // Without waiting; null when there is none.
    XcbEvent NextEvent();
    // The next event, which NextEvent will give as well, or null.
    const xcb_generic_event_t* PeekEvent();
    // Returns when the server has done all that it was asked for.
    void Settle();

private:
    void Read();

    int screenNumber_ = 0;
    xcb_connection_t* const connection_;
    xcb_screen_t* screen_ = nullptr;
    std::map<std::string, xcb_atom_t> atoms_;
    std::deque<XcbEvent> events_;
};

} // namespace platform::appkit
