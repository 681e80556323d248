#pragma once

#include "platform/appkit/server/WindowServer.h"

namespace platform::appkit {

class X11Connection;

// As they are now. None when the server knows of no such thing.
std::vector<PixelRect> AskForMonitors(X11Connection& connection);

} // namespace platform::appkit
