#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Connection.h"

namespace platform::appkit {

class X11Server;

// A window on the X server: a dialog or menu of its own, or one inside the window of a host.
class X11Window final : public ServerWindow {
public:
    X11Window(X11Server& server, WindowKind kind, const PixelRect& frame, WindowListener& listener,
              xcb_window_t foreignWindow);
    ~X11Window() override;

    unsigned long Number() const override { return window_; }
    void SetFrame(const PixelRect& frame) override;
    void SetTitle(const std::string& title) override;
    void SetAlpha(double alpha) override;
    void SetFloating(bool floating) override;
    void SetOwner(const WindowOwner& owner) override;
    void Show() override;
    void Hide() override;
    bool IsHiddenByHost() const override;
    void TakeFocus() override;
    void GrabInput(bool grab) override;
    void HandOnKey(uint32_t serverKey, bool down) override;
    void Present(const uint32_t* pixels, const PixelSize& size, const PixelRect& area) override;

    // The windows of a host have changed: a panel goes along.
    void FollowOwner();
    void SetCursor(xcb_cursor_t cursor);
    void Handle(const XcbEvent& event);
    void Lose() { listener_.OnLost(); }

private:
    //             Show                       the server tells that it is mapped
    //   Hidden ─────────> Offered ─────────────────────────────────────────────> Mapped
    //                      │   ^  <─────────────────────────────────────────────   │
    //       the host goes  │   │     ... unmapped: iconified, another desktop      │
    //       out of sight   v   │ it is back                                        │
    //                  HiddenWithHost <────────── the host goes out of sight ──────┘
    //
    // Hide leads from each to Hidden.
    enum class Mapping {
        Hidden,
        HiddenWithHost, // only a panel for which nobody waits
        Offered,        // the window manager has it, or is about to, and decides when it appears
        Mapped,         // only now can it take the focus
    };

    bool IsOffered() const { return mapping_ == Mapping::Offered || mapping_ == Mapping::Mapped; }

    void Describe();
    void SetSizeHints();
    void PlaceWithOwner();
    void Offer();
    void Withdraw(Mapping next);
    void StayAbove(xcb_window_t window);
    void StayAboveAll(bool above);
    void AskForLayer();
    void HearKeys(bool hear);
    void HandleMapped();
    void HandleLeave(const xcb_leave_notify_event_t& leave);
    void HandleKey(const XcbEvent& event);
    void HandleButton(const xcb_button_press_event_t& event, bool down);
    void HandleConfigure(const XcbEvent& event);
    void HandleFocus(const XcbEvent& event);
    void HandleClientMessage(const xcb_client_message_event_t& message);
    void NoteOrigin(const PixelPoint& onScreen, const PixelPoint& inWindow);
    void ChangeFrame(const PixelRect& frame);

    X11Server& server_;
    X11Connection& connection_;
    const WindowKind kind_;
    const xcb_window_t foreignWindow_;
    const xcb_window_t window_;
    WindowListener& listener_;
    PixelRect frame_;
    uint32_t lastConfigure_ = 0; // what the server tells from before this request is out of date
    bool reparented_ = false;    // by a window manager: positions are those in its frame
    Mapping mapping_ = Mapping::Hidden;

    // What decides its place among the other windows,
    WindowOwner owner_;
    bool floating_ = false;
    // and what the window manager is told of that.
    xcb_window_t transientFor_ = XCB_WINDOW_NONE;
    bool aboveAll_ = false;
};

} // namespace platform::appkit
