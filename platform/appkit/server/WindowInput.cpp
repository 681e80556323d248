#include "platform/appkit/server/WindowInput.h"

#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSWindow.h"

#include <cstdlib>

namespace platform::appkit {
namespace {

constexpr NSEventType kDown[] = {NSLeftMouseDown, NSRightMouseDown, NSOtherMouseDown};
constexpr NSEventType kUp[] = {NSLeftMouseUp, NSRightMouseUp, NSOtherMouseUp};
constexpr NSEventType kDragged[] = {NSLeftMouseDragged, NSRightMouseDragged, NSOtherMouseDragged};

constexpr uint32_t kDoubleClickMilliseconds = 500;

bool IsNear(const PixelPoint& a, const PixelPoint& b) {
    constexpr int kDoubleClickDistance = 4;
    return std::abs(a.x - b.x) <= kDoubleClickDistance &&
           std::abs(a.y - b.y) <= kDoubleClickDistance;
}

} // namespace

void WindowInput::OnPointer(const PointerInput& input) {
    const PixelPoint corner = ToScreenPixels(window_.frame()).origin;
    WindowServer::Get().NotePointer({corner.x + input.position.x, corner.y + input.position.y});
    MakeUpForReleases(down_ & input.notHeld);
    lastPosition_ = input.position;
    // Also on the way from one press to the next: two drags from one spot are no double click.
    if (lastPress_ && !IsNear(input.position, lastPress_->position)) ForgetClick();

    NSEvent::Details details;
    details.modifierFlags = input.modifierFlags;
    const size_t button = static_cast<size_t>(input.button);
    switch (input.kind) {
    case PointerInput::Press:
        details.clickCount = CountClick(input);
        down_[button] = true;
        return Post(kDown[button], input.position, details);
    case PointerInput::Release:
        details.clickCount = clicks_;
        down_[button] = false;
        return Post(kUp[button], input.position, details);
    case PointerInput::Move:
        return Post(TypeOfMove(), input.position, details);
    case PointerInput::Scroll:
        // The window that lay under the pointer may have gone, and the pointer not moved since.
        if (down_.none()) Post(NSMouseMoved, input.position, details);
        details.deltaX = input.scrollX;
        details.deltaY = input.scrollY;
        return Post(NSScrollWheel, input.position, details);
    case PointerInput::Leave:
        return Post(NSMouseExited, input.position, details);
    }
}

// Such a release ends a drag where it was seen last, and counts as one outside what was pressed:
// the mouse has left, and there is no count of clicks.
void WindowInput::MakeUpForReleases(MouseButtons missed) {
    if (missed.none()) return;
    ForgetClick();
    down_ &= ~missed;
    Post(NSMouseExited, lastPosition_, {});
    for (size_t button = 0; button < missed.size(); ++button) {
        if (missed[button]) Post(kUp[button], lastPosition_, {});
    }
}

// By the time of the presses themselves: a busy host hands us several at once, or one late.
int WindowInput::CountClick(const PointerInput& input) {
    const bool again = lastPress_ && input.button == lastPress_->button &&
                       input.milliseconds - lastPress_->milliseconds <= kDoubleClickMilliseconds;
    clicks_ = again ? clicks_ + 1 : 1;
    lastPress_ = input;
    return clicks_;
}

void WindowInput::ForgetPress() {
    ForgetClick();
    MakeUpForReleases(down_ | window_.HeldButtons());
}

NSEventType WindowInput::TypeOfMove() const {
    for (size_t button = 0; button < down_.size(); ++button) {
        if (down_[button]) return kDragged[button];
    }
    return NSMouseMoved;
}

void WindowInput::OnKey(const KeyInput& input) {
    NSEvent::Details details;
    details.modifierFlags = input.modifierFlags;
    details.characters = input.characters;
    details.charactersIgnoringModifiers = input.charactersIgnoringModifiers;
    details.serverKey = input.serverKey;
    constexpr NSEventType kTypes[] = {NSKeyDown, NSKeyUp, NSFlagsChanged};
    Post(kTypes[input.kind], {}, details);
}

void WindowInput::Post(NSEventType type, const PixelPoint& position,
                       const NSEvent::Details& details) {
    const NSPoint location = NSMakePoint(position.x, window_.frame().size.height - 1 - position.y);
    const auto event = Ref<NSEvent>::Adopt(Create<NSEvent>(type, &window_, location, details));
    NSApplication::sharedApplication()->PostEvent(event);
}

void WindowInput::OnExposed(const PixelRect& area) {
    const CGFloat height = window_.frame().size.height;
    window_.Invalidate(NSMakeRect(area.origin.x, height - area.origin.y - area.size.height,
                                  area.size.width, area.size.height));
}

void WindowInput::OnFrameChanged(const PixelRect& frame) {
    window_.FrameChanged(FromScreenPixels(frame));
}

void WindowInput::OnFocusChanged(bool focused) {
    const Ref<NSWindow> held(&window_);
    // A busy host lets us hear at once of the last keys and of the click elsewhere.
    if (!focused) NSApplication::sharedApplication()->SendWaitingKeys(&window_);
    window_.FocusChanged(focused);
}

void WindowInput::OnUserLeft() {
    NSApplication::sharedApplication()->CancelMenus(); // they wait for a click
    OnFocusChanged(false);
}

void WindowInput::OnCloseRequested() {
    if (!NSApplication::sharedApplication()->IsBlocked(&window_)) window_.performClose(nullptr);
}

void WindowInput::OnLost() {
    MakeUpForReleases(down_);
    window_.LostOnServer();
}

} // namespace platform::appkit
