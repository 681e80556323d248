#include "platform/appkit/WindowServer.h"

namespace platform::appkit {
namespace {

// Destroyed after the globals that may still hold windows.
__attribute__((init_priority(102))) std::unique_ptr<WindowServer> server;

} // namespace

WindowServer& WindowServer::Get() {
    if (!server) server = MakeX11Server();
    if (!server) server = MakeOffscreenServer();
    return *server;
}

void WindowServer::UseOffscreen() {
    if (!server) server = MakeOffscreenServer();
}

} // namespace platform::appkit
