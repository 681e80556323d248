#include "platform/appkit/server/x11/X11Child.h"

#include <algorithm>

namespace platform::appkit {

X11Child::X11Child(X11Connection& connection)
    : connection_(connection), window_(xcb_generate_id(connection)) {
    const uint32_t background = connection_.Screen().black_pixel;
    xcb_create_window(connection_, XCB_COPY_FROM_PARENT, window_, connection_.Screen().root, 0, 0,
                      1, 1, 0, XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                      XCB_CW_BACK_PIXEL, &background);
    connection_.Settle();
}

X11Child::~X11Child() {
    xcb_destroy_window(connection_, window_);
    xcb_flush(connection_);
}

void X11Child::Place(unsigned long parent, const PixelRect& frame, bool visible) {
    if (parent == parent_ && frame == frame_ && visible == visible_) return;
    if (!visible) xcb_unmap_window(connection_, window_);
    if (parent != parent_)
        xcb_reparent_window(connection_, window_, parent ? parent : connection_.Screen().root, 0,
                            0);
    const int32_t values[] = {frame.origin.x, frame.origin.y, std::max(frame.size.width, 1),
                              std::max(frame.size.height, 1)};
    xcb_configure_window(connection_, window_,
                         XCB_CONFIG_WINDOW_X | XCB_CONFIG_WINDOW_Y | XCB_CONFIG_WINDOW_WIDTH |
                             XCB_CONFIG_WINDOW_HEIGHT,
                         values);
    if (visible) xcb_map_window(connection_, window_);
    // The editor's next request must not overtake ours.
    connection_.Settle();
    parent_ = parent;
    frame_ = frame;
    visible_ = visible;
}

} // namespace platform::appkit
