#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Clipboard.h"
#include "platform/appkit/server/x11/X11Connection.h"
#include "platform/appkit/server/x11/X11FocusRequest.h"
#include "platform/appkit/server/x11/X11Keyboard.h"

#include <xcb/xcb_cursor.h>

#include <array>
#include <map>

namespace platform::appkit {

class X11Window;

// The screen that DISPLAY names. Hands what happens on it to the windows concerned.
class X11Server final : public WindowServer {
public:
    explicit X11Server(std::unique_ptr<X11Connection> connection);
    ~X11Server() override;

    std::unique_ptr<ServerWindow> CreateWindow(WindowKind kind, const PixelRect& frame,
                                               WindowListener& listener,
                                               unsigned long foreignWindow) override;
    std::unique_ptr<ServerChild> CreateChild() override;
    bool HasUser() const override { return connection_->IsUsable(); }
    bool IsLost() const override { return lost_; }
    PixelSize ScreenSize() const override;
    std::vector<PixelRect> Monitors() override;
    PixelRect DialogArea(unsigned long foreignWindow) override;
    PixelPoint PointerPosition() const override;
    bool HasKeyboard() override;
    void SetCursor(CursorShape shape) override;
    void SetClipboard(ClipboardContents contents) override;
    std::vector<std::string> ClipboardTypes() override;
    std::optional<ClipboardData> ReadClipboard(const std::string& type) override;
    void Flush() override;

    int Descriptor() const override;
    bool HasWork() override;
    void Work() override;

    void Add(xcb_window_t number, X11Window* window) { windows_[number] = window; }
    void Remove(xcb_window_t number) { windows_.erase(number); }

    // On the screen; nothing for a window that is gone.
    std::optional<PixelRect> FrameOf(xcb_window_t window);
    struct Host {
        xcb_window_t topLevel = XCB_WINDOW_NONE; // none when the foreign window is gone
        bool inSight = false;
    };
    // What lies around a foreign window. From now on our windows are told when that changes.
    Host WatchHost(xcb_window_t foreignWindow);

    // A Wayland desktop whose own programs have the keyboard gives the focus to no window here, or
    // to one of its own that nobody sees.
    bool HasLostTheUser();

    bool IsInSight(xcb_window_t window);
    bool IsHiddenByHost(xcb_window_t window);

    X11FocusRequest& FocusRequest() { return focusRequest_; }
    X11Connection& Connection() const { return *connection_; }
    X11Keyboard& Keyboard() { return keyboard_; }
    xcb_gcontext_t Graphics() const { return graphics_; }
    xcb_cursor_t Cursor();

private:
    static constexpr size_t kCursors = 9;

    void Handle(const XcbEvent& event);
    void LoseWindows();
    xcb_window_t Focus();
    // Null for a window that is gone.
    using WindowAttributes = XcbPointer<xcb_get_window_attributes_reply_t>;
    WindowAttributes AttributesOf(xcb_window_t window);
    xcb_window_t ParentInHost(xcb_window_t window);
    bool IsRepeatedRelease(const XcbEvent& event);

    const std::unique_ptr<X11Connection> connection_;
    X11Keyboard keyboard_;
    X11Clipboard sharedClipboard_;
    const xcb_gcontext_t graphics_;
    xcb_cursor_context_t* cursorContext_ = nullptr;
    std::array<xcb_cursor_t, kCursors> cursors_{};
    CursorShape shape_ = CursorShape::Arrow;
    std::map<xcb_window_t, X11Window*> windows_;
    X11FocusRequest focusRequest_;
    bool lost_ = false;
};

} // namespace platform::appkit
