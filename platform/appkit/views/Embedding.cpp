#include "platform/appkit/views/Embedding.h"

#include "platform/appkit/controls/NSTextField.h"
#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/objc/AutoreleasePool.h"

#include <algorithm>

namespace platform::appkit {
namespace {

constexpr NSSize kLeastSize{1, 1};

struct HostView : NSView {
    static constexpr const char* ClassName = "NSHostView";
    using Super = NSView;
    static MethodList Methods() {
        return {Method<&HostView::isFlipped>("isFlipped"),
                Method<&HostView::subviewDidChange>("subviewDidChange")};
    }

    bool isFlipped() { return true; }

    void subviewDidChange() {
        if (!window()) return;
        NSSize size = kLeastSize;
        for (const Ref<NSView>& view : Subviews()) {
            size.width = std::max(size.width, CGRectGetMaxX(view->frame()));
            size.height = std::max(size.height, CGRectGetMaxY(view->frame()));
        }
        const NSRect old = window()->frame();
        if (size == old.size) return;
        const NSRect frame{{old.origin.x, CGRectGetMaxY(old) - size.height}, size};
        window()->OnServer()->SetFrame(ToScreenPixels(frame));
        window()->FrameChanged(frame);
    }
};

struct EmbeddedWindow : NSWindow {
    static constexpr const char* ClassName = "NSEmbeddedWindow";
    using Super = NSWindow;
    static MethodList Methods() {
        return {Method<&EmbeddedWindow::isVisible>("isVisible"),
                Method<&EmbeddedWindow::canBecomeKeyWindow>("canBecomeKeyWindow"),
                Method<&EmbeddedWindow::performKeyEquivalent>("performKeyEquivalent:"),
                Method<&EmbeddedWindow::keyDown>("keyDown:"),
                Method<&EmbeddedWindow::keyUp>("keyUp:")};
    }

    // To its views it is the host's window, which the host may only hide when the user closes it.
    bool isVisible() { return NSWindow::isVisible() && !OnServer()->IsHiddenByHost(); }

    bool canBecomeKeyWindow() { return true; }

    // The host's shortcuts are those of the menu bar here. It gets the whole stroke at once, since
    // the release may have to end what a view began with that key.
    bool performKeyEquivalent(NSEvent* event) {
        if (NSWindow::performKeyEquivalent(event)) return true;
        return HandOn(event, true) && HandOn(event, false);
    }

    void keyDown(NSEvent* event) {
        if (event->Key() == '\t') return NSWindow::keyDown(event);
        HandOn(event, true);
    }
    void keyUp(NSEvent* event) { HandOn(event, false); }

private:
    // Keys that no view wants are the host's: the space bar starts and stops it. Not so while
    // somebody writes, and ends that with Return or Escape.
    bool HandOn(NSEvent* event, bool down) {
        if (Cast<NSTextField>(firstResponder())) return false;
        OnServer()->HandOnKey(event->ServerKey(), down);
        return true;
    }
};

} // namespace

HostWindow::HostWindow(unsigned long window)
    : window_(Ref<NSWindow>::Adopt(Create<EmbeddedWindow>())) {
    const AutoreleasePool pool; // hosts have none, and their thread may last for days
    WindowServer::Get().Work(); // finds out if the connection was lost while no editor was open
    window_->SetKind(WindowKind::Embedded, window);
    window_->setReleasedWhenClosed(false);
    window_->initWithContentRect({FromScreenPixel({}), kLeastSize}, NSBorderlessWindowMask,
                                 NSBackingStoreBuffered, true);
    window_->setContentView(Ref<HostView>::Adopt(Create<HostView>()));
    window_->orderFront(nullptr);
}

HostWindow::~HostWindow() {
    const AutoreleasePool pool;
    window_->close();
}

void TurnEventLoop() {
    NSApplication::sharedApplication()->Turn();
}

} // namespace platform::appkit
