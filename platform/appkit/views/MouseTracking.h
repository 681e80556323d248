#pragma once

struct NSEvent;
struct NSView;

namespace platform::appkit {

// Tells the owners of the tracking areas in a view, and in those below it, where the mouse is now.
// The window of both outlives the call.
void TrackMouse(NSView* root, NSEvent* event);

} // namespace platform::appkit
