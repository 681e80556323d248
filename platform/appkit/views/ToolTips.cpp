#include "platform/appkit/views/ToolTips.h"

#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/dialogs/DialogPanel.h"
#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSGraphicsContext.h"
#include "platform/appkit/views/NSWindow.h"

#include <algorithm>
#include <ranges>

namespace platform::appkit {
namespace {

constexpr CFTimeInterval kDelay = 0.7;
constexpr CGFloat kBelowPointer = 20;
constexpr CGFloat kMargin = 4;
constexpr CGFloat kWidest = 400;

const CFStringRef kModes[] = {kCFRunLoopDefaultMode, NSModalPanelRunLoopMode};

struct ToolTipView : NSView {
    static constexpr const char* ClassName = "NSToolTipView";
    using Super = NSView;
    static MethodList Methods() { return {Method<&ToolTipView::drawRect>("drawRect:")}; }

    void drawRect(NSRect) {
        const CGContextRef context = NSGraphicsContext::Current();
        look::Fill(context, bounds(), look::kToolTip);
        look::Outline(context, bounds());
    }
};

struct Found {
    NSView* view = nullptr;
    NSView::ToolTip toolTip{};
};

CGFloat AreaOf(const Found& found) {
    return found.toolTip.rect.size.width * found.toolTip.rect.size.height;
}

// The smallest comes first: it stands for something that lies on top of the others.
void CollectOwn(NSView* view, NSPoint location, std::vector<Found>& found) {
    const size_t first = found.size();
    for (const NSView::ToolTip& toolTip : view->ToolTips()) {
        if (CGRectContainsPoint(view->ConvertToWindow(toolTip.rect), location))
            found.push_back({view, toolTip});
    }
    std::ranges::stable_sort(found.begin() + first, found.end(), {}, AreaOf);
}

// From front to back, also those of views through which the mouse passes. The one that it hits
// hides what is behind it, but not the views around it. Returns whether that has been reached.
bool Collect(NSView* view, const NSView* hit, NSPoint location, std::vector<Found>& found) {
    const NSRect area = view->ConvertToWindow(view->bounds());
    if (view->isHidden() || !CGRectContainsPoint(area, location)) return false;
    const bool isReached =
        std::ranges::any_of(std::views::reverse(view->Subviews()),
                            [&](NSView* child) { return Collect(child, hit, location, found); });
    CollectOwn(view, location, found);
    return isReached || view == hit;
}

std::vector<Found> Find(NSWindow* window, NSPoint location) {
    std::vector<Found> found;
    NSView* const root = window->RootView();
    Collect(root, messages::hitTest(root, location), location, found);
    return found;
}

std::vector<NSInteger> TagsOf(const std::vector<Found>& all) {
    std::vector<NSInteger> tags;
    for (const Found& found : all)
        tags.push_back(found.toolTip.tag);
    return tags;
}

// An owner that has nothing to say at that spot leaves it to the next.
std::string AskForText(const std::vector<Found>& all, NSPoint location) {
    for (const auto& [view, toolTip] : all) {
        const Ref<objc_object> owner(toolTip.owner);
        std::string text = TextOf(messages::stringForToolTip(
            owner, view, toolTip.tag, view->convertPointFromView(location, nullptr),
            toolTip.userData));
        if (!text.empty()) return text;
    }
    return {};
}

} // namespace

ToolTips::~ToolTips() {
    StopTimer();
}

void ToolTips::Watch(NSEvent* event) {
    StopTimer();
    if (event->type() != NSMouseMoved) return Hide();
    window_ = event->window();
    location_ = event->locationInWindow();
    const std::vector<Found> found = Find(window_, location_);
    if (TagsOf(found) == shownTags_) return;
    Hide();
    if (!found.empty()) StartTimer();
}

void ToolTips::Forget(const NSWindow* window) {
    if (window != window_) return;
    window_ = nullptr;
    StopTimer();
    Hide();
}

void ToolTips::StartTimer() {
    CFRunLoopTimerContext context{0, this, nullptr, nullptr, nullptr};
    const auto show = [](CFRunLoopTimerRef, void* self) { static_cast<ToolTips*>(self)->Show(); };
    timer_ = Ref<CFRunLoopTimer>::Adopt(CFRunLoopTimerCreate(
        kCFAllocatorDefault, CFAbsoluteTimeGetCurrent() + kDelay, 0, 0, 0, show, &context));
    runLoop_ = CFRunLoopGetCurrent();
    for (CFStringRef mode : kModes)
        CFRunLoopAddTimer(runLoop_, timer_, mode);
}

void ToolTips::StopTimer() {
    if (!timer_) return;
    for (CFStringRef mode : kModes)
        CFRunLoopRemoveTimer(runLoop_, timer_, mode);
    timer_ = nullptr;
}

void ToolTips::Show() {
    timer_ = nullptr;
    if (!window_) return;
    const std::vector<Found> found = Find(window_, location_);
    const std::string text = AskForText(found, location_);
    if (text.empty() || !window_) return;

    const auto label = Label::Make(look::Wrap(text, kWidest));
    NSSize size = label->NeededSize();
    label->setFrame({{kMargin, kMargin / 2}, size});
    const auto view = Ref<ToolTipView>::Adopt(Create<ToolTipView>());
    view->addSubview(label);
    size.width += 2 * kMargin;
    size.height += kMargin;
    const NSPoint pointer = window_->convertBaseToScreen(location_);
    const NSPoint below{pointer.x, pointer.y - kBelowPointer - size.height};
    const NSPoint above{pointer.x, pointer.y + kBelowPointer / 2};
    shownTags_ = TagsOf(found);
    shown_ = NSWindow::OpenPopUp(PlaceOnMonitor({pointer, {1, 1}}, {below, size}, above), view);
}

void ToolTips::Hide() {
    shownTags_.clear();
    if (const Ref<NSWindow> shown = std::exchange(shown_, nullptr)) shown->close();
}

} // namespace platform::appkit
