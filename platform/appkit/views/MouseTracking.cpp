#include "platform/appkit/views/MouseTracking.h"

#include "platform/appkit/views/NSEvent.h"
#include "platform/appkit/views/NSTrackingArea.h"
#include "platform/appkit/views/NSView.h"

#include <algorithm>
#include <vector>

namespace platform::appkit {
namespace {

struct Tracked {
    Ref<NSTrackingArea> area;
    NSEventType type;
};

// What the owners have to hear, now that the mouse is there.
void CollectTracked(NSView* view, NSEvent* event, std::vector<Tracked>& found) {
    const bool gone = event->type() == NSMouseExited;
    for (const auto& area : view->TrackingAreas()) {
        const bool wasInside = area->inside;
        NSRect rect = view->VisibleRectInWindow();
        if (!(area->options & NSTrackingInVisibleRect)) {
            rect = CGRectIntersection(rect, view->ConvertToWindow(area->rect));
        }
        area->inside = !gone && CGRectContainsPoint(rect, event->locationInWindow());
        if (area->inside != wasInside && (area->options & NSTrackingMouseEnteredAndExited)) {
            found.push_back({area, area->inside ? NSMouseEntered : NSMouseExited});
        }
        if (area->inside && event->type() == NSMouseMoved &&
            (area->options & NSTrackingMouseMoved)) {
            found.push_back({area, NSMouseMoved});
        }
    }
    for (const Ref<NSView>& child : view->Subviews())
        CollectTracked(child, event, found);
}

} // namespace

void TrackMouse(NSView* root, NSEvent* event) {
    std::vector<Tracked> tracked;
    CollectTracked(root, event, tracked);
    std::stable_partition(tracked.begin(), tracked.end(),
                          [](const Tracked& one) { return one.type == NSMouseExited; });
    for (const auto& [area, type] : tracked) {
        if (!area->installed) continue;
        const Ref<objc_object> owner(area->owner);
        NSEvent::Details details;
        details.modifierFlags = event->modifierFlags();
        const auto told = Ref<NSEvent>::Adopt(
            Create<NSEvent>(type, event->window(), event->locationInWindow(), details));
        if (type == NSMouseEntered) messages::mouseEntered(owner, told);
        if (type == NSMouseExited) messages::mouseExited(owner, told);
        if (type == NSMouseMoved) messages::mouseMoved(owner, told);
    }
}

} // namespace platform::appkit
