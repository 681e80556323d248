#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Clipboard.h"
#include "platform/appkit/server/x11/X11Connection.h"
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
    PixelSize ScreenSize() const override;
    PixelRect DialogArea() override;
    PixelPoint PointerPosition() const override;
    void SetCursor(CursorShape shape) override;
    void SetClipboard(ClipboardContents contents) override;
    std::vector<std::string> ClipboardTypes() override;
    std::optional<ClipboardData> ReadClipboard(const std::string& type) override;
    void Flush() override;

    int Descriptor() const override;
    bool HasWork() override;
    void Work() override;

    // A window hears what is told of its own number and of that of a foreign window around it.
    void Add(xcb_window_t number, X11Window* window) { windows_[number] = window; }
    void Remove(xcb_window_t number, const X11Window* window);

    // On the screen; nothing for a window that is gone.
    std::optional<PixelRect> FrameOf(xcb_window_t window);
    // The main window of the program that ours are embedded in; none without one.
    xcb_window_t HostWindow();

    X11Connection& Connection() const { return *connection_; }
    X11Keyboard& Keyboard() { return keyboard_; }
    xcb_gcontext_t Graphics() const { return graphics_; }
    xcb_cursor_t Cursor();

private:
    static constexpr size_t kCursors = 9;

    void Handle(const XcbEvent& event);
    bool IsRepeatedRelease(const XcbEvent& event);

    const std::unique_ptr<X11Connection> connection_;
    X11Keyboard keyboard_;
    X11Clipboard sharedClipboard_;
    const xcb_gcontext_t graphics_;
    xcb_cursor_context_t* cursorContext_ = nullptr;
    std::array<xcb_cursor_t, kCursors> cursors_{};
    CursorShape shape_ = CursorShape::Arrow;
    std::map<xcb_window_t, X11Window*> windows_;
};

} // namespace platform::appkit
