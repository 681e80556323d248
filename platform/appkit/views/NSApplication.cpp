#include "platform/appkit/views/NSApplication.h"

#include "platform/appkit/views/ChildWindow.h"
#include "platform/appkit/views/NSCursor.h"
#include "platform/appkit/views/NSWindow.h"
#include "platform/appkit/views/NoModalRuns.h"
#include "platform/objc/AutoreleasePool.h"

#include <algorithm>
#include <mutex>

namespace messages = platform::appkit::messages;

using platform::Ref;
using platform::appkit::WindowKind;
using platform::appkit::WindowServer;

id NSApp = nullptr;

namespace {

const platform::Registered<NSApplication> registered;

// Destroyed after the globals that may still hold windows.
__attribute__((init_priority(103))) Ref<NSApplication> application;

bool Perform(id target, SEL action, id sender) {
    if (!target || !class_respondsToSelector(target->isa, action)) return false;
    const Ref<objc_object> held(target);
    const IMP method = class_getMethodImplementation(target->isa, action);
    reinterpret_cast<void (*)(id, SEL, id)>(method)(target, action, sender);
    return true;
}

bool IsMove(const NSEvent& event) {
    constexpr NSUInteger kMoves =
        NSEventMaskFromType(NSMouseMoved) | NSEventMaskFromType(NSLeftMouseDragged) |
        NSEventMaskFromType(NSRightMouseDragged) | NSEventMaskFromType(NSOtherMouseDragged);
    return kMoves & NSEventMaskFromType(event.type());
}

bool IsPopUp(const NSWindow* window) {
    return window->Kind() == WindowKind::PopUp;
}

bool IsPress(const NSEvent& event) {
    const NSEventType type = event.type();
    return type == NSLeftMouseDown || type == NSRightMouseDown || type == NSOtherMouseDown;
}

// The mouse has left, or a release was missed and made up for. Neither is a click.
bool IsEndOfPointing(const NSEvent& event) {
    const NSEventType type = event.type();
    const bool isRelease =
        type == NSLeftMouseUp || type == NSRightMouseUp || type == NSOtherMouseUp;
    return type == NSMouseExited || (isRelease && event.clickCount() == 0);
}

bool IsKey(const NSEvent& event) {
    constexpr NSUInteger kKeys = NSEventMaskFromType(NSKeyDown) | NSEventMaskFromType(NSKeyUp) |
                                 NSEventMaskFromType(NSFlagsChanged);
    return kKeys & NSEventMaskFromType(event.type());
}

// As a menu bar takes them: before any view hears of the key.
bool IsShortcut(const NSEvent& event) {
    constexpr NSUInteger kModifiers = NSCommandKeyMask | NSControlKeyMask | NSAlternateKeyMask;
    return event.type() == NSKeyDown && (event.modifierFlags() & kModifiers);
}

} // namespace

BOOL NSApplicationLoad() {
    static std::once_flag once;
    std::call_once(once, [] {
        application = Ref<NSApplication>::Adopt(platform::Create<NSApplication>());
        NSApp = application;
    });
    return YES;
}

platform::MethodList NSApplication::Methods() {
    using platform::Method;
    return {
        platform::ClassMethod<&NSApplication::sharedApplication>("sharedApplication"),
        Method<&NSApplication::run>("run"),
        Method<&NSApplication::stop>("stop:"),
        Method<&NSApplication::sendEvent>("sendEvent:"),
        Method<&NSApplication::sendAction>("sendAction:to:from:"),
        Method<&NSApplication::runModalForWindow>("runModalForWindow:"),
        Method<&NSApplication::stopModal>("stopModal"),
        Method<&NSApplication::stopModalWithCode>("stopModalWithCode:"),
        Method<&NSApplication::endSheet>("endSheet:returnCode:"),
        Method<&NSApplication::keyWindow>("keyWindow"),
        Method<&NSApplication::isActive>("isActive"),
    };
}

NSApplication::NSApplication() = default;

NSApplication::~NSApplication() {
    if (runLoop_) runLoop_->RemoveSource(&source_);
}

NSApplication* NSApplication::sharedApplication() {
    NSApplicationLoad();
    return application;
}

// The loop

int NSApplication::EventSource::Descriptor() const {
    return WindowServer::Get().Descriptor();
}

bool NSApplication::EventSource::HasWork() {
    const auto& windows = application_.windows_;
    return WindowServer::Get().HasWork() ||
           std::any_of(windows.begin(), windows.end(),
                       [](const NSWindow* window) { return window->NeedsDisplay(); });
}

void NSApplication::EventSource::Work() {
    WindowServer::Get().Work();
}

void NSApplication::UseCurrentRunLoop() {
    CFRunLoop* current = CFRunLoop::currentRunLoop();
    if (runLoop_ == current) return;
    if (runLoop_) runLoop_->RemoveSource(&source_);
    runLoop_ = current;
    runLoop_->AddSource(&source_);
}

void NSApplication::DisplayWindows() {
    for (NSWindow* window : std::vector(windows_)) {
        const bool living = std::count(windows_.begin(), windows_.end(), window);
        if (living && window->NeedsDisplay()) window->displayIfNeeded();
    }
    platform::appkit::ChildWindow::FollowViews();
    WindowServer::Get().Flush();
}

void NSApplication::Turn(CFTimeInterval seconds, CFStringRef mode) {
    const platform::AutoreleasePool pool;
    UseCurrentRunLoop();
    if (seconds <= 0) {
        // They were posted before the input that has come since.
        runLoop_->MakeCalls();
        // Hosts call seldom: what timers make of the input has to show in this very turn.
        WindowServer::Get().Work();
        SendWaitingEvents();
    }
    runLoop_->RunOnce(mode, events_.empty() ? seconds : 0);
    SendWaitingEvents();
    DisplayWindows();
}

void NSApplication::SendWaitingEvents() {
    for (size_t waiting = events_.size(); waiting > 0; --waiting) {
        if (const Ref<NSEvent> event = TakeEvent(NSAnyEventMask)) sendEvent(event);
    }
}

void NSApplication::SendWaitingKeys(const NSWindow* window) {
    const auto wasTyped = [&](const auto& event) {
        return event->window() == window && IsKey(*event);
    };
    for (;;) {
        const auto next = std::ranges::find_if(events_, wasTyped);
        if (next == events_.end()) return;
        const Ref<NSEvent> event = *next;
        events_.erase(next);
        sendEvent(event);
    }
}

void NSApplication::run() {
    running_ = true;
    while (running_)
        Turn(kForever);
}

void NSApplication::stop(id) {
    running_ = false;
}

// Events

void NSApplication::PostEvent(NSEvent* event) {
    // Only the last of several moves matters.
    if (!events_.empty() && IsMove(*event) && events_.back()->type() == event->type() &&
        events_.back()->window() == event->window()) {
        events_.pop_back();
    }
    events_.emplace_back(event);
}

Ref<NSEvent> NSApplication::TakeEvent(NSUInteger mask) {
    const auto found = std::find_if(events_.begin(), events_.end(), [&](const auto& event) {
        return mask & NSEventMaskFromType(event->type());
    });
    if (found == events_.end()) return nullptr;
    const Ref<NSEvent> event = *found;
    events_.erase(found);
    return event;
}

Ref<NSEvent> NSApplication::NextEvent(const NSWindow& window, NSUInteger mask,
                                      CFTimeInterval seconds) {
    UseCurrentRunLoop();
    const CFAbsoluteTime end = CFAbsoluteTimeGetCurrent() + seconds;
    for (bool late = false; window.isVisible();) {
        if (Ref<NSEvent> event = TakeEvent(mask); event || late) return event;
        const CFTimeInterval left = end - CFAbsoluteTimeGetCurrent();
        runLoop_->RunOnce(NSEventTrackingRunLoopMode, left);
        late = left <= 0;
    }
    return nullptr;
}

void NSApplication::sendEvent(NSEvent* event) {
    const platform::AutoreleasePool pool;
    const Ref<NSWindow> window(event->window());
    if (!window) return;
    // A blocked window, too, has to know that a drag is over.
    if (IsBlocked(window) && !IsEndOfPointing(*event)) {
        // Whoever clicks it is looking for what it waits for.
        const ModalRun* const run = InnermostVisibleRun();
        if (run && IsPress(*event)) run->window->makeKeyAndOrderFront(nullptr);
        return;
    }
    toolTips_.Watch(event);
    if (IsShortcut(*event) && messages::performKeyEquivalent(window, event)) return;
    window->sendEvent(event);
}

bool NSApplication::sendAction(SEL action, id target, id sender) {
    if (target) return Perform(target, action, sender);
    const Ref<NSWindow> window(keyWindow_);
    for (NSResponder* responder = window ? window->firstResponder() : nullptr; responder;
         responder = responder->nextResponder()) {
        if (Perform(responder, action, sender)) return true;
    }
    return Perform(this, action, sender);
}

// Modal runs

NSInteger NSApplication::runModalForWindow(NSWindow* window) {
    if (!window) return kStopped;
    const Ref<NSWindow> held(window);
    CancelMenus();
    WindowAppeared(window); // one that is visible already has to lie above the outer run's, too
    ModalRun run{window};
    modalRuns_.push_back(&run);
    window->makeKeyAndOrderFront(nullptr);
    if (!ModalRunStarts()) window->close();
    while (!run.stopped && window->isVisible())
        Turn(kForever, NSModalPanelRunLoopMode);
    std::erase(modalRuns_, &run);
    window->UpdateOwner();
    for (NSWindow* outliving : run.owned) {
        WindowAppeared(outliving);
        outliving->UpdateOwner();
    }
    return run.code;
}

bool NSApplication::ModalRunStarts() {
    if (platform::appkit::NoModalRuns::IsInForce()) return false;
    // Menus and dialogs don't care for the cursor, which is still that of the view under the mouse.
    NSCursor::arrowCursor()->set();
    if (answers_.empty()) return WindowServer::Get().HasUser();
    UseCurrentRunLoop();
    runLoop_->Post(std::move(answers_.front()));
    answers_.pop_front();
    return true;
}

void NSApplication::CancelMenus() {
    std::vector<Ref<NSWindow>> popUps;
    std::ranges::copy_if(windows_, std::back_inserter(popUps), IsPopUp);
    for (const Ref<NSWindow>& popUp : popUps)
        popUp->orderOut(nullptr);
}

void NSApplication::stopModalWithCode(NSInteger code) {
    if (!modalRuns_.empty()) endSheet(modalRuns_.back()->window, code);
}

void NSApplication::endSheet(NSWindow* window, NSInteger code) {
    const auto run = std::find_if(modalRuns_.rbegin(), modalRuns_.rend(), [&](const ModalRun* run) {
        return run->window == window && !run->stopped;
    });
    if (run == modalRuns_.rend()) return;
    (*run)->stopped = true;
    (*run)->code = code;
}

bool NSApplication::IsModal(const NSWindow* window) const {
    return std::any_of(modalRuns_.begin(), modalRuns_.end(),
                       [&](const ModalRun* run) { return run->window == window; });
}

bool NSApplication::isActive() const {
    return WindowServer::Get().HasKeyboard();
}

bool NSApplication::IsBlocked(const NSWindow* window) const {
    return !modalRuns_.empty() && modalRuns_.back()->Blocks(window);
}

NSWindow* NSApplication::DialogBelow(const NSWindow* window) const {
    for (const ModalRun* run : modalRuns_) {
        if (run->Owns(window) && run->window->isVisible()) return run->window;
    }
    return nullptr;
}

// The run of a window that has disappeared is over, though its loop may not have noticed yet.
NSApplication::ModalRun* NSApplication::InnermostVisibleRun() const {
    const auto run = std::find_if(modalRuns_.rbegin(), modalRuns_.rend(),
                                  [](const ModalRun* run) { return run->window->isVisible(); });
    return run != modalRuns_.rend() ? *run : nullptr;
}

void NSApplication::Disown(NSWindow* window) {
    for (ModalRun* run : modalRuns_)
        std::erase(run->owned, window);
}

bool NSApplication::ModalRun::Owns(const NSWindow* other) const {
    return std::ranges::count(owned, other) > 0;
}

bool NSApplication::ModalRun::Blocks(const NSWindow* other) const {
    if (IsPopUp(other)) return false;
    for (; other; other = other->parentWindow()) {
        if (other == window || Owns(other)) return false;
    }
    return true;
}

// Windows

void NSApplication::RemoveWindow(NSWindow* window) {
    std::erase(windows_, window);
    Disown(window);
    std::erase_if(events_, [&](const auto& event) { return event->window() == window; });
    toolTips_.Forget(window);
    if (keyWindow_ == window) keyWindow_ = nullptr;
}

void NSApplication::BringToFront(NSWindow* window) {
    UseCurrentRunLoop();
    const auto place = std::find(windows_.begin(), windows_.end(), window);
    std::rotate(windows_.begin(), place, place + 1);
}

void NSApplication::WindowAppeared(NSWindow* window) {
    ModalRun* const run = InnermostVisibleRun();
    if (!run || window->Kind() != WindowKind::Normal || IsModal(window)) return;
    Disown(window);
    run->owned.push_back(window);
}

void NSApplication::WindowDisappeared(NSWindow* window) {
    Disown(window);
    toolTips_.Forget(window);
    if (keyWindow_ != window) return;
    const ModalRun* const run = InnermostVisibleRun();
    const auto next = std::find_if(windows_.begin(), windows_.end(), [&](NSWindow* other) {
        return other->isVisible() && !(run && run->Blocks(other)) &&
               messages::canBecomeKeyWindow(other);
    });
    next != windows_.end() ? (*next)->makeKeyWindow() : SetKeyWindow(nullptr);
}

void NSApplication::SetKeyWindow(NSWindow* window) {
    if (window == keyWindow_) return;
    const Ref<NSWindow> oldKey(std::exchange(keyWindow_, window));
    const Ref<NSWindow> newKey(window);
    messages::resignKeyWindow(oldKey);
    if (keyWindow_ == newKey) messages::becomeKeyWindow(newKey);
}
