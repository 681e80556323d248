#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/views/NSEvent.h"

namespace platform::appkit {

// Makes events of what the user does to a window and queues them.
class WindowInput final : public WindowListener {
public:
    explicit WindowInput(NSWindow& window) : window_(window) {}

    void OnPointer(const PointerInput& input) override;
    void OnKey(const KeyInput& input) override;
    void OnExposed(const PixelRect& area) override;
    void OnFrameChanged(const PixelRect& frame) override;
    void OnFocusChanged(bool focused) override;
    void OnUserLeft() override;
    void OnCloseRequested() override;
    void OnLost() override;

    // The next press makes no double click of the last.
    void ForgetClick() { lastPress_.reset(); }
    // Nor does a release come here any more: a menu has taken those of all buttons.
    void ForgetPress();

private:
    void MakeUpForReleases(MouseButtons missed);
    int CountClick(const PointerInput& input);
    NSEventType TypeOfMove() const;
    void Post(NSEventType type, const PixelPoint& position, const NSEvent::Details& details);

    NSWindow& window_;
    MouseButtons down_;
    PixelPoint lastPosition_;
    std::optional<PointerInput> lastPress_;
    int clicks_ = 0;
};

} // namespace platform::appkit
