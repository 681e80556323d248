#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Connection.h"

namespace platform::appkit {

// Offers the clipboard's contents to other programs and fetches theirs.
//
// The program that owns the clipboard is asked for its contents. Another plug-in of the same host
// cannot answer while this one waits, because both run on one thread. So we also publish what we
// own as properties of our window: those lie on the X server, where such a plug-in reads them
// itself.
class X11Clipboard {
public:
    explicit X11Clipboard(X11Connection& connection);
    ~X11Clipboard();

    // True while nobody has put anything else there.
    bool IsOurs() const { return Owner() == window_; }
    void Claim(const ClipboardContents& contents);
    std::vector<std::string> Types();
    std::optional<ClipboardData> Read(const std::string& type);

    // False for events that are none of its business.
    bool Handle(const XcbEvent& event, const ClipboardContents& contents);

private:
    struct Property {
        xcb_atom_t type = XCB_ATOM_NONE; // none when there is no such property
        ClipboardData data;
    };

    xcb_window_t Owner() const;
    std::vector<xcb_atom_t> TargetsOf(const ClipboardContents& contents);
    xcb_atom_t Answer(const xcb_selection_request_event_t& request,
                      const ClipboardContents& contents);
    std::optional<ClipboardData> Fetch(const std::string& target);
    std::optional<ClipboardData> AskOwner(xcb_atom_t target);
    Property ReadProperty(xcb_window_t window, xcb_atom_t property, bool remove);

    xcb_atom_t PublishedName(const std::string& target);
    void Publish(const std::string& target, const void* bytes, size_t size);
    void Withdraw();

    X11Connection& connection_;
    const xcb_window_t window_; // never shown
    const xcb_atom_t clipboard_;
    const xcb_atom_t property_;
    std::vector<xcb_atom_t> published_;
};

} // namespace platform::appkit
