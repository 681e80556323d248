/*
 * Provides no X11 server, so WindowServer::Get goes on to the offscreen one.
 */
#include "platform/appkit/WindowServer.h"

namespace platform::appkit {
std::unique_ptr<WindowServer> MakeX11Server() {
    return nullptr;
}
} // namespace platform::appkit
