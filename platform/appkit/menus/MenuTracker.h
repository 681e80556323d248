#pragma once

#include "platform/appkit/menus/MenuView.h"
#include "platform/appkit/views/NSWindow.h"

namespace platform::appkit {

// Opens a menu and follows mouse and keyboard until the user has chosen one of its items or shown
// that he wants none, or until the application cancels its menus. Lives for one choice.
class MenuTracker {
public:
    // The menu opens below the rectangle of the screen, or above where there is no room, and is no
    // narrower. Its keys start from the item of that index, -1 for none.
    MenuTracker(NSMenu* menu, const NSRect& anchor, NSInteger start = -1);
    ~MenuTracker();
    MenuTracker(const MenuTracker&) = delete;
    MenuTracker& operator=(const MenuTracker&) = delete;

    // Null when nothing was chosen. The item's action is not sent yet.
    Ref<NSMenuItem> Run();

private:
    struct Level {
        Ref<NSWindow> window;
        Ref<MenuView> view;
    };
    enum class Side { Below, Beside };

    void Open(NSMenu* menu, const NSRect& anchor, Side side);
    void CloseFrom(size_t level);
    // That of the highlighted item, if it has one.
    void OpenSubmenu();
    void EnterSubmenu();

    void Handle(NSEvent* event);
    void HandleKey(const NSEvent& event);
    void HandleMove(NSPoint pointer);
    // Highlights the item under the pointer and opens its submenu, if it has one.
    void FollowPointer();
    void HandlePress(NSPoint pointer);
    void HandleRelease(NSPoint pointer);
    void Choose();

    // The innermost menu at the point of the screen; past the last without one.
    size_t LevelAt(NSPoint pointer) const;
    int ScrollsAt(NSPoint pointer) const;
    bool HeadsForSubmenu(size_t level, NSPoint pointer) const;

    std::vector<Level> levels_;
    NSPoint pointer_;
    const NSPoint start_;
    bool waits_ = false; // to see whether the pointer stays
    bool releaseChooses_ = false;
    bool done_ = false;
    Ref<NSMenuItem> chosen_;
};

} // namespace platform::appkit
