/*
 * Runs a thread's work in turns: RunOnce waits until a descriptor is readable, a source has work
 * or a timer is due, then makes posted calls, fires timers and works the sources, in this order.
 * Other threads hand in work through Post, which queues it under the mutex and wakes the wait;
 * timers and sources have no lock. Callbacks may turn the loop again or change its lists, so the
 * stages use copies or take entries out singly, and check that an entry is still there.
 */
#include "platform/corefoundation/RunLoop.h"

#include "platform/corefoundation/Thread.h"
#include "platform/objc/AutoreleasePool.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <limits>
#include <system_error>

namespace {

const platform::Registered<CFRunLoop> registered;

constexpr double kInfinite = std::numeric_limits<double>::infinity();

std::atomic<double> skippedTime = 0;

int MakeWakeUp() {
    // Non-blocking, because MakeCalls reads it even when nothing was posted.
    const int descriptor = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    if (descriptor < 0) throw std::system_error(errno, std::generic_category(), "eventfd");
    return descriptor;
}

} // namespace

platform::MethodList CFRunLoop::Methods() {
    return {
        platform::Method<&CFRunLoop::getCFRunLoop>("getCFRunLoop"),
        platform::Method<&CFRunLoop::currentMode>("currentMode"),
        platform::ClassMethod<&CFRunLoop::currentRunLoop>("currentRunLoop"),
    };
}

CFRunLoop::CFRunLoop() : wakeUp_(MakeWakeUp()) {}

CFRunLoop::~CFRunLoop() {
    close(wakeUp_);
}

CFRunLoop* CFRunLoop::currentRunLoop() {
    // A thread's first call creates its thread object and the loop with it.
    return NSThread::currentThread()->runLoop;
}

void CFRunLoop::Post(Call call) {
    const std::scoped_lock lock(mutex_);
    if (closed_) return;
    calls_.push_back(std::move(call));
    // The counter stays up until MakeCalls reads it, so a post between two turns still ends the
    // next wait at once.
    eventfd_write(wakeUp_, 1);
}

void CFRunLoop::Close() {
    std::deque<Call> dropped; // destroyed after the lock: a call's objects may post again
    const std::scoped_lock lock(mutex_);
    closed_ = true;
    dropped.swap(calls_);
}

bool CFRunLoop::Scheduled::IsIn(CFStringRef mode) const {
    return std::any_of(modes.begin(), modes.end(),
                       [&](const auto& own) { return CFEqual(own.Get(), mode); });
}

CFRunLoop::Scheduled* CFRunLoop::Find(const CFRunLoopTimer* timer) {
    const auto found = std::find_if(timers_.begin(), timers_.end(),
                                    [&](const auto& entry) { return entry.timer == timer; });
    return found != timers_.end() ? &*found : nullptr;
}

void CFRunLoop::AddTimer(CFRunLoopTimer* timer, CFStringRef mode) {
    Scheduled* entry = Find(timer);
    if (!entry) entry = &timers_.emplace_back(Scheduled{timer, {}});
    if (!entry->IsIn(mode)) entry->modes.emplace_back(mode);
}

void CFRunLoop::RemoveTimer(CFRunLoopTimer* timer, CFStringRef mode) {
    Scheduled* entry = Find(timer);
    if (!entry) return;
    std::erase_if(entry->modes, [&](const auto& own) { return CFEqual(own.Get(), mode); });
    // Find points into the vector, so the index is right only while nothing was added or erased
    // since.
    if (entry->modes.empty()) timers_.erase(timers_.begin() + (entry - timers_.data()));
}

void CFRunLoop::AddSource(RunLoopSource* source) {
    sources_.push_back(source);
}

void CFRunLoop::RemoveSource(RunLoopSource* source) {
    std::erase(sources_, source);
}

bool CFRunLoop::RunOnce(CFStringRef mode, CFTimeInterval seconds) {
    const platform::AutoreleasePool pool;
    // Zero seconds means a mere look for work and skips this. The list is copied since
    // BeforeWaiting may change it.
    for (RunLoopSource* source : seconds > 0 ? sources_ : std::vector<RunLoopSource*>()) {
        if (std::count(sources_.begin(), sources_.end(), source)) source->BeforeWaiting();
    }
    Wait(mode, seconds);
    const CFStringRef outerMode = std::exchange(mode_, mode);
    // Kept as separate statements: joined by ||, a success would skip the later stages.
    const bool called = MakeCalls();
    const bool fired = FireTimers(mode);
    const bool worked = WorkSources();
    mode_ = outerMode;
    return called || fired || worked;
}

CFAbsoluteTime CFRunLoop::NextFireDate(CFStringRef mode) const {
    CFAbsoluteTime next = kInfinite;
    for (const Scheduled& entry : timers_) {
        // A timer whose own call is running cannot fire, so a past date of it would end every
        // inner wait at once for nothing.
        if (!entry.timer->firing && entry.IsIn(mode)) next = std::min(next, entry.timer->fireDate);
    }
    return next;
}

void CFRunLoop::Wait(CFStringRef mode, CFTimeInterval seconds) {
    std::vector<pollfd> descriptors{{wakeUp_, POLLIN, 0}};
    for (RunLoopSource* source : sources_) {
        if (source->HasWork()) seconds = 0;
        if (source->Descriptor() >= 0) descriptors.push_back({source->Descriptor(), POLLIN, 0});
    }
    // With 5 seconds allowed, a timer due in 0.25 gives 0.25, an overdue one gives 0, and none
    // gives 5.
    seconds =
        std::clamp(NextFireDate(mode) - CFAbsoluteTimeGetCurrent(), 0.0, std::max(seconds, 0.0));
    // A wait of more than a day may as well end early.
    seconds = std::min(seconds, 86400.0);
    // The limit above also keeps infinity out of this cast. 1.25 seconds become 1 and 250000000
    // nanoseconds.
    const timespec limit{static_cast<time_t>(seconds),
                         static_cast<long>((seconds - std::floor(seconds)) * 1e9)};
    // The result is not needed, even when a signal ends the wait: the later stages find out
    // themselves what is there.
    ppoll(descriptors.data(), descriptors.size(), &limit, nullptr);
}

bool CFRunLoop::MakeCalls() {
    std::unique_lock lock(mutex_);
    eventfd_t posted;
    // Reset before the calls are made, so that whatever they post raises the counter anew.
    eventfd_read(wakeUp_, &posted);
    const size_t count = calls_.size(); // those that are posted meanwhile wait for the next turn
    for (size_t i = 0; i < count && !calls_.empty(); ++i) {
        // Taken out one by one: a call that turns the loop itself must find the others.
        Call call = std::move(calls_.front());
        calls_.pop_front();
        // The call may post, which would block for good on a mutex still held here.
        lock.unlock();
        call();
        call = nullptr; // may free objects that post again
        lock.lock();
    }
    if (!calls_.empty()) eventfd_write(wakeUp_, 1);
    return count > 0;
}

bool CFRunLoop::FireTimers(CFStringRef mode) {
    const CFAbsoluteTime now = CFAbsoluteTimeGetCurrent();
    // Holds references, because firing changes timers_ and may remove a timer that this list still
    // names.
    std::vector<platform::Ref<CFRunLoopTimer>> due;
    for (const Scheduled& entry : timers_) {
        const CFRunLoopTimer& timer = *entry.timer.Get();
        if (timer.fireDate <= now && !timer.firing && entry.IsIn(mode)) due.push_back(entry.timer);
    }
    std::sort(due.begin(), due.end(),
              [](const auto& a, const auto& b) { return a->fireDate < b->fireDate; });
    for (const auto& timer : due) {
        // One before it may have removed it, or have let it fire by turning the loop.
        if (Find(timer) && timer->fireDate <= now) Fire(*timer.Get());
    }
    return !due.empty();
}

void CFRunLoop::Fire(CFRunLoopTimer& timer) {
    if (timer.interval > 0) {
        // Ticks that were missed are not made up for.
        const double missed =
            std::floor((CFAbsoluteTimeGetCurrent() - timer.fireDate) / timer.interval);
        // Keeps to the timer's own beat: due at 10 with interval 2 and fired at 15, it missed 2
        // ticks and is next due at 16.
        timer.fireDate += (missed + 1) * timer.interval;
    } else {
        // Leaves before its call, which may therefore add it again; the reference in FireTimers
        // keeps it alive.
        std::erase_if(timers_, [&](const auto& entry) { return entry.timer == &timer; });
    }

    // The destructor clears the flag even if the callback throws; otherwise the timer could not
    // fire again.
    struct Firing {
        explicit Firing(bool& flag) : flag(flag) { flag = true; }
        ~Firing() { flag = false; }
        bool& flag;
    } const firing(timer.firing);
    timer.callBack(&timer, timer.info);
}

bool CFRunLoop::WorkSources() {
    bool worked = false;
    for (RunLoopSource* source : std::vector(sources_)) {
        // An earlier source may have removed this one, so its pointer must not be used before the
        // check.
        if (!std::count(sources_.begin(), sources_.end(), source) || !source->HasWork()) continue;
        source->Work();
        worked = true;
    }
    return worked;
}

void platform::SkipTime(CFTimeInterval seconds) {
    skippedTime = skippedTime + seconds;
}

CFAbsoluteTime CFAbsoluteTimeGetCurrent() {
    using Seconds = std::chrono::duration<double>;
    using std::chrono::steady_clock;
    using std::chrono::system_clock;
    constexpr double kFrom1970To2001 = 978307200;
    // Taken once, so later changes to the system clock do not move the timers.
    static const double offset = Seconds(system_clock::now().time_since_epoch()).count() -
                                 Seconds(steady_clock::now().time_since_epoch()).count() -
                                 kFrom1970To2001;
    return Seconds(steady_clock::now().time_since_epoch()).count() + offset + skippedTime;
}

CFRunLoopRef CFRunLoopGetCurrent() {
    return CFRunLoop::currentRunLoop();
}

CFRunLoopTimerRef CFRunLoopTimerCreate(CFAllocatorRef, CFAbsoluteTime fireDate,
                                       CFTimeInterval interval, CFOptionFlags, CFIndex,
                                       CFRunLoopTimerCallBack callBack,
                                       CFRunLoopTimerContext* context) {
    // Only the info pointer is taken from the context, so its target must stay valid while the
    // timer can fire.
    return platform::Create<CFRunLoopTimer>(fireDate, interval, callBack,
                                            context ? context->info : nullptr);
}

void CFRunLoopAddTimer(CFRunLoopRef runLoop, CFRunLoopTimerRef timer, CFStringRef mode) {
    if (runLoop && timer) runLoop->AddTimer(timer, mode);
}

void CFRunLoopRemoveTimer(CFRunLoopRef runLoop, CFRunLoopTimerRef timer, CFStringRef mode) {
    if (runLoop && timer) runLoop->RemoveTimer(timer, mode);
}
