#pragma once

#include "platform/corefoundation/RunLoop.h"

#include <bitset>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

// The narrow interface to whatever shows our windows, in pixels that count from the top left corner
// of the screen. Everything above it is the same with and without a screen.
namespace platform::appkit {

struct PixelPoint {
    int x = 0;
    int y = 0;
    bool operator==(const PixelPoint&) const = default;
};

struct PixelSize {
    int width = 0;
    int height = 0;
    bool operator==(const PixelSize&) const = default;
};

struct PixelRect {
    PixelPoint origin;
    PixelSize size;
    bool operator==(const PixelRect&) const = default;
};

enum class CursorShape {
    Arrow,
    PointingHand,
    Crosshair,
    ResizeUp,
    ResizeLeftRight,
    ResizeUpDown,
    NotAllowed,
    IBeam,
    OpenHand,
};

enum class MouseButton { Left, Right, Other };
using MouseButtons = std::bitset<3>; // in that order

// Positions are those in the window. Flags are those of NSEvent.
struct PointerInput {
    enum Kind { Press, Release, Move, Scroll, Leave };

    Kind kind;
    PixelPoint position{};
    MouseButton button = MouseButton::Left;
    double scrollX = 0; // lines, positive to the left
    double scrollY = 0; // lines, positive upwards
    unsigned long modifierFlags = 0;
    uint32_t milliseconds = 0; // when a button went down or up, by a clock that wraps round
    MouseButtons notHeld{};    // known to be up before this, or to be released unheard
};

struct KeyInput {
    enum Kind { Down, Up, Modifiers };

    Kind kind;
    std::string characters;                  // UTF-8
    std::string charactersIgnoringModifiers; // as if only shift were held, in Latin letters
    unsigned long modifierFlags = 0;
    uint32_t serverKey = 0; // for ServerWindow::HandOnKey; 0 when that has handed it on already
};

// The window behind a server's window: hears what the user does. It may destroy the server's window
// in any of these calls, which is therefore the last thing a server does with it.
class WindowListener {
public:
    virtual void OnPointer(const PointerInput& input) = 0;
    virtual void OnKey(const KeyInput& input) = 0;
    // What was shown there is lost.
    virtual void OnExposed(const PixelRect& area) = 0;
    // The user or the window manager moved or resized it.
    virtual void OnFrameChanged(const PixelRect& frame) = 0;
    virtual void OnFocusChanged(bool focused) = 0;
    // It has lost the focus, and the user has turned to a program whose input no grab sees.
    virtual void OnUserLeft() = 0;
    virtual void OnCloseRequested() = 0;
    // Somebody else has destroyed it, or our connection to the screen. It is of no use any more.
    virtual void OnLost() = 0;

protected:
    ~WindowListener() = default;
};

// What a panel stays above.
struct WindowOwner {
    // The one that its editor is embedded in. The panel hides and shows with it.
    unsigned long foreignWindow = 0;
    // The number of the modal window that has opened it, if one has.
    unsigned long dialog = 0;
    // Everything else waits for the panel's answer, so it never hides.
    bool waits = false;
};

// A rectangle on the screen, without decorations. Destroying it removes it.
class ServerWindow {
public:
    virtual ~ServerWindow() = default;

    // By which other programs and libraries know it; 0 without a screen.
    virtual unsigned long Number() const { return 0; }
    virtual void SetFrame(const PixelRect& frame) = 0;
    virtual void SetTitle(const std::string& title) = 0;
    virtual void SetAlpha(double alpha) = 0;
    // Keeps it above the windows of other programs.
    virtual void SetFloating(bool floating) = 0;
    virtual void SetOwner(const WindowOwner&) {}
    // Shows it in front of all others.
    virtual void Show() = 0;
    virtual void Hide() = 0;
    // Embedded ones only. Not while the window manager hides the host.
    virtual bool IsHiddenByHost() const { return false; }
    virtual void TakeFocus() = 0;
    // All that pointer and keyboard do comes to this window, whatever is under the one and has the
    // focus of the other, until it lets go.
    virtual void GrabInput(bool grab) = 0;
    // Nobody here has a use for the key: the program around an embedded window may have.
    virtual void HandOnKey(uint32_t /*serverKey*/, bool /*down*/) {}
    // Shows part of a picture of the whole window: premultiplied 0xAARRGGBB, rows from the top.
    virtual void Present(const uint32_t* pixels, const PixelSize& size, const PixelRect& area) = 0;
};

// A window inside one of ours that somebody else fills.
class ServerChild {
public:
    virtual ~ServerChild() = default;

    virtual unsigned long Number() const = 0;
    // In the pixels of the window with that number; in none it is hidden.
    virtual void Place(unsigned long parent, const PixelRect& frame, bool visible) = 0;
};

enum class WindowKind {
    Normal,
    PopUp,    // menus, tool tips: neither moved by window managers nor given the focus
    Embedded, // inside a foreign window, at its origin
};

// The type under which programs exchange plain text (UTF-8, without a terminating zero).
inline constexpr const char* kTextType = "NSStringPboardType";

using ClipboardData = std::vector<unsigned char>;
// In the order in which the types were given.
using ClipboardContents = std::vector<std::pair<std::string, ClipboardData>>;

class WindowServer : public RunLoopSource {
public:
    // The screen that DISPLAY names or, where there is none, one that nobody sees. One for the
    // whole module, until it is lost; for the thread that runs the user interface.
    static WindowServer& Get();
    // For tests: the one that nobody sees, before there is any other.
    static void UseOffscreen();

    // The foreign window is that of an embedded one.
    virtual std::unique_ptr<ServerWindow> CreateWindow(WindowKind kind, const PixelRect& frame,
                                                       WindowListener& listener,
                                                       unsigned long foreignWindow = 0) = 0;

    // Null without a screen.
    virtual std::unique_ptr<ServerChild> CreateChild() { return nullptr; }

    // False when nobody could answer a dialog.
    virtual bool HasUser() const = 0;
    // From the moment when it tells its windows that the connection is gone.
    virtual bool IsLost() const { return false; }
    // As it was at first, since coordinates count from its lower edge. Not for placing windows.
    virtual PixelSize ScreenSize() const = 0;
    // What the user sees of the screen now; at least one.
    virtual std::vector<PixelRect> Monitors() { return {{{}, ScreenSize()}}; }
    // Or else the nearest.
    PixelRect MonitorAt(const PixelPoint& point);
    // Where the user looks for a dialog: over the host's window around the foreign one while that
    // is in sight, or else on the monitor with the pointer.
    virtual PixelRect DialogArea(unsigned long foreignWindow);
    virtual PixelPoint PointerPosition() const { return lastPointer_; }
    // Whether one of our windows has the keyboard now. It may not have heard of a loss yet.
    virtual bool HasKeyboard() { return true; }
    // Where the last input took place.
    void NotePointer(const PixelPoint& position) { lastPointer_ = position; }
    virtual void SetCursor(CursorShape shape) = 0;

    // The clipboard, shared with other programs where there is a screen.
    virtual void SetClipboard(ClipboardContents contents) { clipboard_ = std::move(contents); }
    virtual std::vector<std::string> ClipboardTypes();
    virtual std::optional<ClipboardData> ReadClipboard(const std::string& type);

    // Sends what waits to be sent.
    virtual void Flush() {}

private:
    ClipboardContents clipboard_; // of a server that shares it with nobody
    PixelPoint lastPointer_;
};

// A test may take the place of the user.
std::unique_ptr<WindowServer> MakeOffscreenServer(bool hasUser);
// Null when there is no such screen.
std::unique_ptr<WindowServer> MakeX11Server();

} // namespace platform::appkit
