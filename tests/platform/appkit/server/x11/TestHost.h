#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Connection.h"

#include <gtest/gtest.h>
#include <poll.h>

namespace platform::appkit {

// A host with a window of its own, in which lies the one that it gives a plug-in. Both hear keys.
struct Host {
    Host() { Show(true); }

    xcb_window_t MakeWindow(xcb_window_t parent, int x, int y) {
        const xcb_window_t window = xcb_generate_id(connection);
        const uint32_t events = XCB_EVENT_MASK_KEY_PRESS;
        xcb_create_window(connection, XCB_COPY_FROM_PARENT, window, parent, x, y, 100, 80, 0,
                          XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT, XCB_CW_EVENT_MASK,
                          &events);
        xcb_map_window(connection, window);
        return window;
    }
    void Show(bool show) {
        (show ? xcb_map_window : xcb_unmap_window)(connection, topLevel);
        connection.Settle();
    }
    void Configure(xcb_window_t window, uint16_t what, uint32_t value) {
        xcb_configure_window(connection, window, what, &value);
        connection.Settle();
    }
    void Focus(unsigned long window) {
        xcb_set_input_focus(connection, XCB_INPUT_FOCUS_PARENT, window, XCB_CURRENT_TIME);
        connection.Settle();
    }

    // Drops all events before it.
    XcbEvent Await(int type) {
        xcb_flush(connection);
        for (pollfd descriptor{xcb_get_file_descriptor(connection), POLLIN, 0};;) {
            XcbEvent event = connection.NextEvent();
            if (event ? TypeOf(event) == type : poll(&descriptor, 1, 10000) <= 0) return event;
        }
    }
    xcb_window_t AwaitKey() {
        const XcbEvent key = Await(XCB_KEY_PRESS);
        return key ? As<xcb_key_press_event_t>(key).event : 0;
    }

    PixelRect FrameOf(unsigned long window) {
        const XcbPointer<xcb_get_geometry_reply_t> reply(
            xcb_get_geometry_reply(connection, xcb_get_geometry(connection, window), nullptr));
        return {{reply->x, reply->y}, {reply->width, reply->height}};
    }
    bool Sees(unsigned long window) {
        const XcbPointer<xcb_get_window_attributes_reply_t> reply(xcb_get_window_attributes_reply(
            connection, xcb_get_window_attributes(connection, window), nullptr));
        return reply && reply->map_state == XCB_MAP_STATE_VIEWABLE;
    }
    std::vector<uint32_t> Items(unsigned long window, const char* name) {
        const auto cookie =
            xcb_get_property(connection, false, window, connection.Atom(name), XCB_ATOM_ANY, 0, 99);
        const XcbPointer<xcb_get_property_reply_t> reply(
            xcb_get_property_reply(connection, cookie, nullptr));
        if (!reply) return {};
        const auto* const items = static_cast<uint32_t*>(xcb_get_property_value(reply.get()));
        return {items, items + reply->length};
    }
    // Its first item.
    uint32_t Property(unsigned long window, const char* name) {
        const std::vector<uint32_t> items = Items(window, name);
        return items.empty() ? 0 : items.front();
    }
    uint32_t ColorAt(int x, int y) {
        const auto cookie = xcb_get_image(connection, XCB_IMAGE_FORMAT_Z_PIXMAP,
                                          connection.Screen().root, x, y, 1, 1, UINT32_MAX);
        const XcbPointer<xcb_get_image_reply_t> image(
            xcb_get_image_reply(connection, cookie, nullptr));
        return *reinterpret_cast<const uint32_t*>(xcb_get_image_data(image.get())) & 0xFFFFFF;
    }

    // For whoever asks next.
    void Serve(const char* type, int bits, const void* items, size_t count) {
        const XcbEvent event = Await(XCB_SELECTION_REQUEST);
        ASSERT_TRUE(event);
        const auto& request = As<xcb_selection_request_event_t>(event);
        xcb_change_property(connection, XCB_PROP_MODE_REPLACE, request.requestor, request.property,
                            connection.Atom(type), bits, count, items);
        const xcb_selection_notify_event_t answer{XCB_SELECTION_NOTIFY,
                                                  0,
                                                  0,
                                                  request.time,
                                                  request.requestor,
                                                  request.selection,
                                                  request.target,
                                                  request.property};
        connection.SendEvent(request.requestor, XCB_EVENT_MASK_NO_EVENT, answer);
        connection.Settle();
    }

    X11Connection connection;
    const xcb_window_t topLevel = MakeWindow(connection.Screen().root, 30, 30);
    const xcb_window_t foreign = MakeWindow(topLevel, 0, 10);
};

} // namespace platform::appkit
