#pragma once

#include "platform/corefoundation/String.h"

#include <CoreFoundation/CFRunLoop.h>

#include <deque>
#include <functional>
#include <mutex>

struct CFRunLoopTimer : platform::Object {
    static constexpr const char* ClassName = "NSTimer";
    using Super = platform::Object;

    CFRunLoopTimer(CFAbsoluteTime fireDate, CFTimeInterval interval,
                   CFRunLoopTimerCallBack callBack, void* info)
        : fireDate(fireDate), interval(interval), callBack(callBack), info(info) {}

    CFAbsoluteTime fireDate;
    const CFTimeInterval interval;
    const CFRunLoopTimerCallBack callBack;
    void* const info;
    bool firing = false; // a loop turned by its own call does not fire it again
};

// Something that brings work from outside, such as the connection to a screen. It works in every
// mode.
class RunLoopSource {
public:
    virtual ~RunLoopSource() = default;

    // Becomes readable when there is work; -1 without one.
    virtual int Descriptor() const { return -1; }
    // Work that came in already and makes no descriptor readable any more.
    virtual bool HasWork() = 0;
    virtual void Work() = 0;
    // The loop has nothing left to do: time to show what the last turn changed.
    virtual void BeforeWaiting() {}
};

// The one loop of a thread. All but Post is for that thread.
struct CFRunLoop : platform::Object {
    static constexpr const char* ClassName = "NSRunLoop";
    using Super = platform::Object;
    using Call = std::function<void()>;
    static platform::MethodList Methods();

    CFRunLoop();
    ~CFRunLoop();

    static CFRunLoop* currentRunLoop();
    CFRunLoop* getCFRunLoop() { return this; }
    // That of the innermost turn; null outside of all.
    CFStringRef currentMode() const { return mode_; }

    // Lets the thread make the call in its next turn, whatever the mode. The call is dropped,
    // unmade, when the thread ends before.
    void Post(Call call);
    // The thread ends.
    void Close();

    void AddTimer(CFRunLoopTimer* timer, CFStringRef mode);
    void RemoveTimer(CFRunLoopTimer* timer, CFStringRef mode);
    void AddSource(RunLoopSource* source);
    void RemoveSource(RunLoopSource* source);

    // Those that were posted so far.
    bool MakeCalls();
    // Waits for work, the given time at most, and does what is there. False when there was none.
    bool RunOnce(CFStringRef mode, CFTimeInterval seconds);
    // Infinite when no timer is waiting.
    CFAbsoluteTime NextFireDate(CFStringRef mode) const;

private:
    struct Scheduled {
        platform::Ref<CFRunLoopTimer> timer;
        std::vector<platform::Ref<const CFString>> modes;

        bool IsIn(CFStringRef mode) const;
    };

    Scheduled* Find(const CFRunLoopTimer* timer);
    void Wait(CFStringRef mode, CFTimeInterval seconds);
    bool FireTimers(CFStringRef mode);
    void Fire(CFRunLoopTimer& timer);
    bool WorkSources();

    std::vector<Scheduled> timers_;
    std::vector<RunLoopSource*> sources_;
    CFStringRef mode_ = nullptr;
    const int wakeUp_;

    std::mutex mutex_; // guards what follows
    std::deque<Call> calls_;
    bool closed_ = false;
};

namespace platform {

// Lets the time of all timers jump forward, so that tests need not wait.
void SkipTime(CFTimeInterval seconds);

} // namespace platform
