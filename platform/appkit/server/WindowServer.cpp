#include "platform/appkit/server/WindowServer.h"

#include <algorithm>
#include <cmath>

namespace platform::appkit {
namespace {

// Destroyed after the globals that may still hold windows.
__attribute__((init_priority(102))) std::unique_ptr<WindowServer> server;
// Whoever is inside a call of one, or holds a child of it, goes on with it to no effect.
__attribute__((init_priority(102))) std::vector<std::unique_ptr<WindowServer>> lostServers;

} // namespace

WindowServer& WindowServer::Get() {
    if (server && server->IsLost()) lostServers.push_back(std::move(server));
    if (!server) server = MakeX11Server();
    if (!server) server = MakeOffscreenServer(false);
    return *server;
}

PixelRect WindowServer::MonitorAt(const PixelPoint& point) {
    const auto gap = [](int at, int start, int length) {
        return std::max({start - at, at - (start + length - 1), 0});
    };
    return std::ranges::min(Monitors(), {}, [&](const PixelRect& monitor) {
        return std::hypot(gap(point.x, monitor.origin.x, monitor.size.width),
                          gap(point.y, monitor.origin.y, monitor.size.height));
    });
}

PixelRect WindowServer::DialogArea(unsigned long) {
    return MonitorAt(PointerPosition());
}

std::vector<std::string> WindowServer::ClipboardTypes() {
    std::vector<std::string> types;
    for (const auto& [type, data] : clipboard_)
        types.push_back(type);
    return types;
}

std::optional<ClipboardData> WindowServer::ReadClipboard(const std::string& type) {
    for (const auto& [own, data] : clipboard_) {
        if (own == type) return data;
    }
    return std::nullopt;
}

void WindowServer::UseOffscreen() {
    if (!server) server = MakeOffscreenServer(true);
}

} // namespace platform::appkit
