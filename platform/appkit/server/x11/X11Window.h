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
    void SetOwner(unsigned long foreignWindow, bool modal) override;
    void Show() override;
    void Hide() override;
    void TakeFocus() override;
    void GrabInput(bool grab) override;
    void HandOnKey(uint32_t serverKey, bool down) override;
    void Present(const uint32_t* pixels, const PixelSize& size, const PixelRect& area) override;

    // The windows of a host have changed: a panel goes along.
    void FollowOwner();
    void SetCursor(xcb_cursor_t cursor);
    void Handle(const XcbEvent& event);

private:
    void Describe();
    void SetSizeHints();
    void Map();
    void Withdraw();
    void StayAboveAll(bool above);
    void HearKeys(bool hear);
    void HandleKey(const XcbEvent& event);
    void HandleButton(const xcb_button_press_event_t& event, bool down);
    void HandleConfigure(const XcbEvent& event);
    bool IsOvertaken(const XcbEvent& focusGain) const;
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
    xcb_window_t owner_ = XCB_WINDOW_NONE; // of a panel: the foreign window around its editor
    xcb_window_t transientFor_ = XCB_WINDOW_NONE;
    bool modal_ = false;
    bool wanted_ = false;  // between Show and Hide
    bool offered_ = false; // to the window manager
    bool mapped_ = false;
    bool wantsFocus_ = false; // as soon as it is mapped
    bool floating_ = false;
    bool aboveAll_ = false;
    bool reparented_ = false; // by a window manager: positions are those in its frame
    // What the server tells from before these requests is out of date.
    uint32_t lastConfigure_ = 0;
    uint32_t lastFocus_ = 0;
};

} // namespace platform::appkit
