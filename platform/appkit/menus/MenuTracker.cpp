#include "platform/appkit/menus/MenuTracker.h"

#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/views/NSApplication.h"

#include <algorithm>
#include <cmath>

namespace platform::appkit {
namespace {

// What others must still hear of when the menu is closed stays in the queue.
constexpr NSUInteger kEvents =
    NSAnyEventMask & ~(NSEventMaskFromType(NSMouseExited) | NSEventMaskFromType(NSFlagsChanged));

constexpr CFTimeInterval kScrollInterval = 0.03;
// An item on the way to an open submenu is highlighted only when the pointer stays this long.
constexpr CFTimeInterval kRestingTime = 0.2;
constexpr CGFloat kScrollStep = 11;
// A press that opened the menu chooses nothing when its release comes here.
constexpr CGFloat kStartingArea = 4;

} // namespace

MenuTracker::MenuTracker(NSMenu* menu, const NSRect& anchor, NSInteger start)
    : pointer_(NSEvent::mouseLocation()), start_(pointer_) {
    NSApplication::sharedApplication()->CancelMenus(); // only one can have the input
    Open(menu, anchor, Side::Below);
    levels_.front().view->Highlight(start);
    if (ServerWindow* server = levels_.front().window->OnServer()) server->GrabInput(true);
}

MenuTracker::~MenuTracker() {
    if (ServerWindow* server = levels_.front().window->OnServer()) server->GrabInput(false);
    CloseFrom(0);
}

void MenuTracker::Open(NSMenu* menu, const NSRect& anchor, Side side) {
    const auto view = Ref<MenuView>::Adopt(Create<MenuView>());
    view->ShowMenu(menu);
    NSSize size = view->NeededSize();
    const auto [left, bottom] = anchor.origin;
    const CGFloat top = CGRectGetMaxY(anchor);
    NSPoint wanted{CGRectGetMaxX(anchor), top - size.height};
    NSPoint other{left - size.width, wanted.y};
    if (side == Side::Below) {
        size.width = std::max(size.width, anchor.size.width);
        wanted = {left, bottom - size.height};
        other = {left, top};
    }
    const NSRect frame = PlaceOnMonitor(anchor, {wanted, size}, other);
    levels_.push_back({NSWindow::OpenPopUp(frame, view), view});
}

void MenuTracker::CloseFrom(size_t level) {
    while (levels_.size() > level) {
        levels_.back().window->close();
        levels_.pop_back();
    }
}

void MenuTracker::OpenSubmenu() {
    const Level last = levels_.back();
    const NSMenuItem* item = last.view->HighlightedItem();
    if (!item || !item->submenu()) return;
    const NSRect line = last.view->ConvertToWindow(last.view->RectOfItem(last.view->Highlighted()));
    Open(item->submenu(), {last.window->convertBaseToScreen(line.origin), line.size}, Side::Beside);
}

Ref<NSMenuItem> MenuTracker::Run() {
    NSApplication* const application = NSApplication::sharedApplication();
    if (!application->ModalRunStarts()) return nullptr;
    const Ref<NSWindow> window = levels_.front().window;
    while (!done_) {
        const CFTimeInterval patience = ScrollsAt(pointer_) ? kScrollInterval
                                        : waits_            ? kRestingTime
                                                            : kForever;
        const Ref<NSEvent> event = application->NextEvent(*window.Get(), kEvents, patience);
        if (!window->isVisible()) return nullptr;
        event ? Handle(event) : FollowPointer();
    }
    return chosen_;
}

void MenuTracker::Handle(NSEvent* event) {
    if (event->type() == NSKeyDown) return HandleKey(*event);
    if (event->type() == NSKeyUp) return;
    const NSPoint pointer = event->window()->convertBaseToScreen(event->locationInWindow());
    switch (event->type()) {
    case NSLeftMouseDown:
    case NSRightMouseDown:
    case NSOtherMouseDown:
        return HandlePress(pointer);
    case NSLeftMouseUp:
    case NSRightMouseUp:
    case NSOtherMouseUp:
        return HandleRelease(pointer);
    case NSScrollWheel:
        if (const size_t level = LevelAt(pointer); level < levels_.size()) {
            levels_[level].view->ScrollBy(-event->deltaY() * 3 * kScrollStep);
            FollowPointer();
        }
        return;
    default:
        // Some servers tell again where the pointer rests when a submenu appears.
        if (pointer != pointer_) HandleMove(pointer);
    }
}

// Keyboard

void MenuTracker::HandleKey(const NSEvent& event) {
    MenuView& view = *levels_.back().view;
    switch (event.Key()) {
    case NSUpArrowFunctionKey:
        return view.HighlightNext(-1);
    case NSDownArrowFunctionKey:
        return view.HighlightNext(1);
    case NSRightArrowFunctionKey:
        return EnterSubmenu();
    case NSLeftArrowFunctionKey:
        return CloseFrom(std::max<size_t>(levels_.size() - 1, 1));
    case '\r':
    case ' ':
        return Choose();
    case '\x1B':
        done_ = true;
        return;
    default:
        return;
    }
}

void MenuTracker::EnterSubmenu() {
    const size_t open = levels_.size();
    OpenSubmenu();
    if (levels_.size() > open) levels_.back().view->HighlightNext(1);
}

// Mouse

size_t MenuTracker::LevelAt(NSPoint pointer) const {
    for (size_t level = levels_.size(); level-- > 0;) {
        if (CGRectContainsPoint(levels_[level].window->frame(), pointer)) return level;
    }
    return levels_.size();
}

int MenuTracker::ScrollsAt(NSPoint pointer) const {
    const size_t level = LevelAt(pointer);
    if (level == levels_.size()) return 0;
    const auto& [window, view] = levels_[level];
    return view->ScrollsAt(
        view->convertPointFromView(window->convertScreenToBase(pointer), nullptr));
}

// On the way to an open submenu the pointer crosses other items, which are not meant.
bool MenuTracker::HeadsForSubmenu(size_t level, NSPoint pointer) const {
    if (level + 1 >= levels_.size()) return false;
    const bool atRight = levels_[level + 1].window->frame().origin.x > pointer.x;
    const CGFloat closer = atRight ? pointer.x - pointer_.x : pointer_.x - pointer.x;
    return closer > 0;
}

void MenuTracker::HandleMove(NSPoint pointer) {
    releaseChooses_ |= std::hypot(pointer.x - start_.x, pointer.y - start_.y) > kStartingArea;
    waits_ = HeadsForSubmenu(LevelAt(pointer), pointer);
    pointer_ = pointer;
    if (!waits_) FollowPointer();
}

void MenuTracker::FollowPointer() {
    waits_ = false;
    const size_t level = LevelAt(pointer_);
    if (level == levels_.size()) return levels_.back().view->Highlight(-1);

    const auto [window, view] = levels_[level];
    const NSPoint point =
        view->convertPointFromView(window->convertScreenToBase(pointer_), nullptr);
    const NSInteger item = view->ItemAt(point);
    if (item >= 0 && item == view->Highlighted() && levels_.size() > level + 1) return;
    CloseFrom(level + 1);
    view->Highlight(item);
    view->ScrollBy(view->ScrollsAt(point) * kScrollStep);
    OpenSubmenu();
}

void MenuTracker::HandlePress(NSPoint pointer) {
    releaseChooses_ = true;
    done_ = LevelAt(pointer) == levels_.size();
    if (!done_) HandleMove(pointer);
}

void MenuTracker::HandleRelease(NSPoint pointer) {
    const size_t level = LevelAt(pointer);
    if (!releaseChooses_ || level == levels_.size()) return;
    pointer_ = pointer;
    FollowPointer();
    if (levels_.size() == level + 1) Choose();
}

void MenuTracker::Choose() {
    NSMenuItem* const item = levels_.back().view->HighlightedItem();
    if (!item) return;
    if (item->submenu()) return EnterSubmenu();
    chosen_ = item;
    done_ = true;
}

} // namespace platform::appkit
