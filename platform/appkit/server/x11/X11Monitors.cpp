#include "platform/appkit/server/x11/X11Monitors.h"

#include "platform/appkit/server/x11/X11Connection.h"

#include <xcb/randr.h>

namespace platform::appkit {

std::vector<PixelRect> AskForMonitors(X11Connection& connection) {
    // A request to an extension that is not there would end the connection.
    const auto* extension = xcb_get_extension_data(connection, &xcb_randr_id);
    if (!extension || !extension->present) return {};
    xcb_discard_reply(connection, xcb_randr_query_version(connection, 1, 5).sequence);
    const XcbPointer<xcb_randr_get_monitors_reply_t> reply(xcb_randr_get_monitors_reply(
        connection, xcb_randr_get_monitors(connection, connection.Screen().root, true), nullptr));
    if (!reply) return {};

    std::vector<PixelRect> monitors;
    for (auto next = xcb_randr_get_monitors_monitors_iterator(reply.get()); next.rem > 0;
         xcb_randr_monitor_info_next(&next)) {
        monitors.push_back({{next.data->x, next.data->y}, {next.data->width, next.data->height}});
    }
    return monitors;
}

} // namespace platform::appkit
