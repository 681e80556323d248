#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Connection.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace platform::appkit {

// Offers the clipboard's contents to other programs and fetches theirs.
//
// The program that owns the clipboard is asked for its contents, and a host shares its thread with
// us: neither could answer while the other waits. So a thread with a connection of its own answers
// for us, and fetches types and text of what the host copies at once, while that is still free to
// answer. What the user copies in any other program is none of our business until it is pasted.
class X11Clipboard {
public:
    X11Clipboard();
    ~X11Clipboard();

    void Claim(ClipboardContents contents);
    std::vector<std::string> Types();
    std::optional<ClipboardData> Read(const std::string& type);

private:
    using Clock = std::chrono::steady_clock;
    using Lock = std::unique_lock<std::mutex>;

    // Of one target, from the present owner. It arrives in the property of the same name.
    struct Transfer {
        enum State { Asked, InParts, Done, Refused };

        State state = Asked;
        ClipboardData data;
        Clock::time_point lastHeard = Clock::now();
    };

    bool WatchOwner();
    xcb_window_t Owner();
    bool IsOurs() { return Owner() == window_; }
    uint32_t ProcessOf(xcb_window_t window);
    bool IsInOurProcess(xcb_window_t window);
    xcb_atom_t TargetOf(const std::string& type);
    void CatchUp(Lock& lock);
    std::optional<ClipboardData> Fetch(Lock& lock, xcb_atom_t target);
    Transfer& Ask(xcb_atom_t target);

    void Serve();
    void Handle(const XcbEvent& event);
    void OwnerChanged(xcb_window_t owner);
    void Receive(xcb_atom_t target, Transfer::State expected, bool granted);
    void Answer(const xcb_selection_request_event_t& request);
    bool Deliver(xcb_atom_t target, xcb_window_t window, xcb_atom_t property);

    std::mutex mutex_; // guards all that follows, but for the thread's wait for events
    std::condition_variable handled_;
    X11Connection connection_;
    xcb_window_t window_ = XCB_WINDOW_NONE; // never shown; none without a connection
    int ownerEvent_ = -1;                   // on a server that tells of new owners
    bool ownerIsHost_ = false;              // or another plug-in in it
    ClipboardContents contents_;            // what we put there last
    std::map<xcb_atom_t, Transfer> transfers_;
    uint32_t marksSent_ = 0;
    uint32_t marksSeen_ = 0;
    bool closing_ = false;
    std::thread thread_;
};

} // namespace platform::appkit
