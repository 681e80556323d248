#include "platform/appkit/server/WindowServer.h"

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
