#pragma once

#include "platform/appkit/WindowServer.h"
#include "platform/appkit/X11Connection.h"

namespace platform::appkit {

// Offers the clipboard's contents to other programs and fetches theirs.
class X11Clipboard {
public:
    explicit X11Clipboard(X11Connection& connection);
    ~X11Clipboard();

    // True while nobody has put anything else there.
    bool IsOurs() const { return ours_; }
    void Claim();
    std::vector<std::string> Types();
    std::optional<ClipboardData> Read(const std::string& type);

    // False for events that are none of its business.
    bool Handle(const XcbEvent& event, const ClipboardContents& contents);

private:
    std::string TargetOf(const std::string& type) const;
    xcb_atom_t Answer(const xcb_selection_request_event_t& request,
                      const ClipboardContents& contents);
    std::optional<ClipboardData> Fetch(xcb_atom_t target);
    ClipboardData TakeProperty(xcb_atom_t& type);

    X11Connection& connection_;
    const xcb_window_t window_; // never shown
    const xcb_atom_t clipboard_;
    const xcb_atom_t property_;
    bool ours_ = false;
};

} // namespace platform::appkit
