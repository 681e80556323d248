#include "platform/appkit/views/ToolTips.h"

#include "platform/appkit/dialogs/DialogPanel.h"
#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSGraphicsContext.h"
#include "platform/appkit/views/NSWindow.h"

#include <algorithm>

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

// The one of the view under the mouse, or of the innermost view around it.
Found Find(NSWindow* window, NSPoint location) {
    NSView* view = messages::hitTest(window->RootView(), location);
    for (; view; view = view->superview()) {
        for (const NSView::ToolTip& toolTip : view->ToolTips()) {
            if (CGRectContainsPoint(view->ConvertToWindow(toolTip.rect), location)) {
                return {view, toolTip};
            }
        }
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
    const Found found = Find(window_, location_);
    if (found.toolTip.tag == shownTag_) return;
    Hide();
    if (found.view) StartTimer();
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
    const Found found = Find(window_, location_);
    if (!found.view) return;
    const NSPoint point = found.view->convertPointFromView(location_, nullptr);
    const Ref<objc_object> owner(found.toolTip.owner);
    const std::string text = TextOf(messages::stringForToolTip(owner, found.view, found.toolTip.tag,
                                                               point, found.toolTip.userData));
    if (text.empty() || !window_) return;

    const auto label = Label::Make(look::Wrap(text, kWidest));
    NSSize size = label->NeededSize();
    label->setFrame({{kMargin, kMargin / 2}, size});
    const auto view = Ref<ToolTipView>::Adopt(Create<ToolTipView>());
    view->addSubview(label);
    size.width += 2 * kMargin;
    size.height += kMargin;
    const PixelSize screen = WindowServer::Get().ScreenSize();
    NSPoint corner = window_->convertBaseToScreen(location_);
    corner.x = std::max(std::min(corner.x, screen.width - size.width), 0.0);
    corner.y -= kBelowPointer + size.height;
    if (corner.y < 0) corner.y += 1.5 * kBelowPointer + size.height; // above it instead
    shownTag_ = found.toolTip.tag;
    shown_ = NSWindow::OpenPopUp({corner, size}, view);
}

void ToolTips::Hide() {
    shownTag_ = 0;
    if (const Ref<NSWindow> shown = std::exchange(shown_, nullptr)) shown->close();
}

} // namespace platform::appkit
