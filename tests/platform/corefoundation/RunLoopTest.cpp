/*
 * Turns run loops by hand to see when timers and calls to other threads run. Ticker puts one timer
 * into two modes of the current loop and counts its ticks; Perform wraps a lambda in a Receiver
 * and sends it to a thread. Turn runs the loop once without waiting, and SkipTime moves its clock,
 * so the timer tests need no real delay. Queued calls need a turn of the loop of their own thread.
 */
#include "platform/corefoundation/Thread.h"
#include "platform/objc/AutoreleasePool.h"

#include <gtest/gtest.h>

#include <future>
#include <thread>

namespace {

using TimerRef = platform::Ref<CFRunLoopTimer>;

struct Ticker {
    std::function<void()> onTick;
    int ticks = 0;

    TimerRef Start(double delay, double interval) {
        // The timer keeps a bare pointer to this Ticker, with no retain or release callbacks, so
        // the Ticker must outlive its last tick.
        CFRunLoopTimerContext context{0, this, nullptr, nullptr, nullptr};
        const TimerRef timer = TimerRef::Adopt(
            CFRunLoopTimerCreate(kCFAllocatorDefault, CFAbsoluteTimeGetCurrent() + delay, interval,
                                 0, 0, &Ticker::Tick, &context));
        for (CFStringRef mode : modes)
            CFRunLoopAddTimer(CFRunLoopGetCurrent(), timer, mode);
        return timer;
    }
    static void Stop(CFRunLoopTimer* timer) {
        // Works on the loop of the calling thread, so it has to run on the thread that called
        // Start.
        for (CFStringRef mode : modes)
            CFRunLoopRemoveTimer(CFRunLoopGetCurrent(), timer, mode);
    }

    static void Tick(CFRunLoopTimerRef, void* info) {
        auto* self = static_cast<Ticker*>(info);
        ++self->ticks;
        if (self->onTick) self->onTick();
    }

    static inline const CFStringRef modes[] = {kCFRunLoopDefaultMode, CFSTR("tracking")};
};

bool Turn(CFStringRef mode = kCFRunLoopDefaultMode) {
    return CFRunLoopGetCurrent()->RunOnce(mode, 0);
}

TEST(CFRunLoop, TicksOnceForEachPeriodInWhateverModeTurns) {
    Ticker ticker;
    const TimerRef timer = ticker.Start(10, 10);
    EXPECT_FALSE(Turn());
    platform::SkipTime(10);
    EXPECT_TRUE(Turn());
    EXPECT_FALSE(Turn(CFSTR("tracking")));
    EXPECT_FALSE(Turn(CFSTR("unheard of")));
    EXPECT_EQ(ticker.ticks, 1);
    platform::SkipTime(35); // three ticks are due, one comes
    // Ticks were due at 20, 30 and 40 and the clock stands at 45; the first turn makes one tick of
    // them and leaves none for the other mode.
    Turn(CFSTR("tracking"));
    Turn();
    EXPECT_EQ(ticker.ticks, 2);
    Ticker::Stop(timer);
    platform::SkipTime(10);
    EXPECT_FALSE(Turn());
}

TEST(CFRunLoop, FiresPastAndSingleTimersOnce) {
    Ticker ticker;
    ticker.Start(-5, 0);
    EXPECT_TRUE(Turn());
    platform::SkipTime(10);
    EXPECT_FALSE(Turn());
    EXPECT_EQ(ticker.ticks, 1);
}

TEST(CFRunLoop, LetsATickRemoveTimersAndTurnTheLoop) {
    Ticker first;
    Ticker second;
    TimerRef firstTimer = first.Start(1, 1);
    TimerRef secondTimer = second.Start(2, 1);
    first.onTick = [&] {
        Turn(); // fires the second, but not the first again
        Ticker::Stop(firstTimer);
        Ticker::Stop(secondTimer);
        // Drops the last references held here while the first timer is still in its callback.
        firstTimer = nullptr;
        secondTimer = nullptr;
    };
    // Both are due at 3, the first since 1 and the second since 2.
    platform::SkipTime(3);
    Turn();
    platform::SkipTime(3);
    EXPECT_FALSE(Turn());
    EXPECT_EQ(first.ticks, 1);
    EXPECT_EQ(second.ticks, 1);
}

struct Receiver : platform::Object {
    static constexpr const char* ClassName = "TestReceiver";
    using Super = platform::Object;
    static platform::MethodList Methods() { return {platform::Method<&Receiver::Run>("run")}; }

    explicit Receiver(std::function<void()> action) : action(std::move(action)) {}
    void Run() { action(); }

    const std::function<void()> action;
};

void Perform(NSThread* thread, bool wait, std::function<void()> action) {
    constexpr platform::Message<"performSelector:onThread:withObject:waitUntilDone:",
                                void(SEL, NSThread*, id, bool)>
        perform;
    // This reference ends with Perform, so a queued call has to keep the receiver alive by itself.
    const auto receiver =
        platform::Ref<Receiver>::Adopt(platform::Create<Receiver>(std::move(action)));
    perform(receiver, sel_registerName("run"), thread, nullptr, wait);
}

TEST(PerformSelectorThreads, RunsAtOnceOrInTheNextTurnOfTheSameThread) {
    int runs = 0;
    Perform(NSThread::currentThread(), true, [&] { ++runs; });
    EXPECT_EQ(runs, 1);
    Perform(NSThread::currentThread(), false, [&] { ++runs; });
    EXPECT_EQ(runs, 1);
    EXPECT_TRUE(Turn(CFSTR("tracking")));
    EXPECT_EQ(runs, 2);
}

TEST(PerformSelectorThreads, RunsTheNextCallInsideOneThatTurnsTheLoop) {
    int runs = 0;
    Perform(NSThread::currentThread(), false, [&] {
        // The running call has already left the queue, so this turn takes the second one.
        EXPECT_TRUE(Turn(CFSTR("modal")));
        EXPECT_EQ(runs, 1);
    });
    Perform(NSThread::currentThread(), false, [&] { ++runs; });
    Turn();
    EXPECT_EQ(runs, 1);
}

TEST(PerformSelectorThreads, WaitsForTheOtherThread) {
    NSThread* const here = NSThread::currentThread();
    int runs = 0; // only touched on this thread
    std::thread other([&] {
        for (int i = 0; i < 100; ++i) {
            // Odd calls wait for their run and even ones are only queued; the last, 99, waits.
            Perform(here, i % 2, [&] {
                EXPECT_EQ(NSThread::currentThread(), here);
                ++runs;
            });
        }
    });
    while (runs < 100)
        CFRunLoopGetCurrent()->RunOnce(kCFRunLoopDefaultMode, 60);
    other.join();
}

TEST(PerformSelectorThreads, StopsWaitingForAThreadThatEnds) {
    std::promise<platform::Ref<NSThread>> started;
    std::promise<void> mayEnd;
    std::thread other([&] {
        started.set_value(NSThread::currentThread());
        mayEnd.get_future().wait();
    });
    const platform::Ref<NSThread> thread = started.get_future().get();
    Perform(thread, false, [&] { ADD_FAILURE() << "nothing turned that loop"; });
    mayEnd.set_value();
    // Whether the thread has ended by now or ends during the wait, the call must return without
    // running the action.
    Perform(thread, true, [&] { ADD_FAILURE() << "nothing turned that loop"; });
    other.join();
}

} // namespace
