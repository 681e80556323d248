#include "platform/appkit/views/ChildWindow.h"

#include "platform/appkit/views/NSWindow.h"

#include <vector>

namespace platform::appkit {
namespace {

// Never destroyed: hosts close editors from the destructors of their globals.
std::vector<ChildWindow*>& All() {
    static auto* const all = new std::vector<ChildWindow*>;
    return *all;
}

} // namespace

ChildWindow::ChildWindow(NSView* view) : view_(view), child_(WindowServer::Get().CreateChild()) {
    All().push_back(this);
    Follow();
}

ChildWindow::~ChildWindow() {
    std::erase(All(), this);
}

void ChildWindow::FollowViews() {
    for (ChildWindow* window : All())
        window->Follow();
}

void ChildWindow::Follow() {
    if (!child_) return;
    NSWindow* const window = view_ ? view_->window() : nullptr;
    if (!window) return child_->Place(0, {}, false);
    const NSRect area = view_->ConvertToWindow(view_->bounds());
    child_->Place(window->PutOnServer().Number(), window->Surface().ToPixels(area),
                  !view_->isHiddenOrHasHiddenAncestor());
}

} // namespace platform::appkit
