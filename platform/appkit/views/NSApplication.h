#pragma once

#include "platform/appkit/views/NSEvent.h"
#include "platform/appkit/views/NSResponder.h"
#include "platform/appkit/views/ToolTips.h"

#include <AppKit/NSApplication.h>

#include <deque>
#include <functional>
#include <limits>

inline constexpr CFTimeInterval kForever = std::numeric_limits<CFTimeInterval>::infinity();

// Hands events to the windows, from the thread of the user interface. In a program of our own it
// runs the loop; inside somebody else's, Turn is called whenever that program has time.
struct NSApplication : NSResponder {
    static constexpr const char* ClassName = "NSApplication";
    using Super = NSResponder;
    static platform::MethodList Methods();

    static constexpr NSInteger kStopped = -1000; // the answer of a modal run that was just stopped

    NSApplication();
    ~NSApplication();
    static NSApplication* sharedApplication();

    // Waits for work, the given time at most, does what is there, and shows what that changed.
    void Turn(CFTimeInterval seconds = 0, CFStringRef mode = kCFRunLoopDefaultMode);
    void run();
    void stop(id sender);

    // For controls and menus that follow the mouse in a window: the next event of these kinds, none
    // when the time is over or the window has disappeared. The others stay in the queue; timers and
    // calls from elsewhere go on.
    platform::Ref<NSEvent> NextEvent(const NSWindow& window, NSUInteger mask,
                                     CFTimeInterval seconds);
    void PostEvent(NSEvent* event);
    void sendEvent(NSEvent* event);
    // Those that were typed into the window.
    void SendWaitingKeys(const NSWindow* window);
    // Without a target: to the first one that answers, from the first responder upwards.
    bool sendAction(SEL action, id target, id sender);

    // Until it is stopped or the window disappears. Meanwhile only it and the windows that appear
    // during its run get input. Without a screen the window is closed at once.
    NSInteger runModalForWindow(NSWindow* window);
    void stopModal() { stopModalWithCode(kStopped); }
    void stopModalWithCode(NSInteger code);
    void endSheet(NSWindow* window, NSInteger code);
    bool IsModal(const NSWindow* window) const;
    bool IsBlocked(const NSWindow* window) const;
    // The modal window in whose run it has appeared, while that is visible.
    NSWindow* DialogBelow(const NSWindow* window) const;
    // For tests: is called inside the next modal run, or the next menu that opens.
    void AnswerNextModalRun(std::function<void()> answer) { answers_.push_back(std::move(answer)); }
    // Whatever waits for the user's answer in a loop of its own says so here first. False when
    // no answer can ever come.
    bool ModalRunStarts();
    // Open menus disappear and let go of pointer and keyboard at once. Their loops end with nothing
    // chosen as soon as it is their turn again.
    void CancelMenus();

    // Windows report here.
    void AddWindow(NSWindow* window) { windows_.push_back(window); }
    void RemoveWindow(NSWindow* window);
    void BringToFront(NSWindow* window);
    void WindowAppeared(NSWindow* window);
    void WindowDisappeared(NSWindow* window);
    const std::vector<NSWindow*>& Windows() const { return windows_; } // front to back
    NSWindow* keyWindow() const { return keyWindow_; }
    bool isActive() const;
    void SetKeyWindow(NSWindow* window);

private:
    struct ModalRun {
        bool Owns(const NSWindow* other) const;
        bool Blocks(const NSWindow* other) const;

        NSWindow* window;
        std::vector<NSWindow*> owned{}; // have appeared while this was the innermost run
        bool stopped = false;
        NSInteger code = kStopped;
    };

    // What the run loop sees of the screen.
    class EventSource final : public RunLoopSource {
    public:
        explicit EventSource(NSApplication& application) : application_(application) {}
        int Descriptor() const override;
        bool HasWork() override;
        void Work() override;
        void BeforeWaiting() override { application_.DisplayWindows(); }

    private:
        NSApplication& application_;
    };

    ModalRun* InnermostVisibleRun() const;
    void Disown(NSWindow* window);
    void UseCurrentRunLoop();
    void SendWaitingEvents();
    void DisplayWindows();
    platform::Ref<NSEvent> TakeEvent(NSUInteger mask);

    std::vector<NSWindow*> windows_;
    NSWindow* keyWindow_ = nullptr;
    std::deque<platform::Ref<NSEvent>> events_;
    std::vector<ModalRun*> modalRuns_; // the last is the innermost
    std::deque<std::function<void()>> answers_;
    bool running_ = false;
    platform::appkit::ToolTips toolTips_;
    EventSource source_{*this};
    platform::Ref<CFRunLoop> runLoop_;
};
