#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Connection.h"

namespace platform::appkit {

// The window in which a hosted editor makes its own, over a connection of its own.
class X11Child final : public ServerChild {
public:
    explicit X11Child(X11Connection& connection);
    ~X11Child() override;

    unsigned long Number() const override { return window_; }
    void Place(unsigned long parent, const PixelRect& frame, bool visible) override;

private:
    X11Connection& connection_;
    const xcb_window_t window_;
    unsigned long parent_ = 0;
    PixelRect frame_;
    bool visible_ = false;
};

} // namespace platform::appkit
