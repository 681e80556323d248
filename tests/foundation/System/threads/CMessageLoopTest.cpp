/*
 * Drives a message loop from several threads and checks which calls wait, in what order commands
 * run, and what becomes of commands and timers when the loop stops. The fixture starts the loop
 * for each test; Sync and Post hand it owned lambdas, and Note makes lambdas that write to a
 * shared vector. Tests read that vector after Finish, Stop or another call that waits for the
 * loop's work. Events bring the threads together at chosen moments. The last two tests do without
 * the fixture and cover a threaded timer and a shared loop.
 */
#include "foundation/System/threads/CMessageLoop.h"

#include "foundation/Core/TSingletonInstance.h"
#include "foundation/System/timers/CPreciseCPUWatch.h"
#include "foundation/System/timers/CThreadedTimer.h"
#include "platform/system/ManualClock.h"
#include "tests/foundation/System/Fixtures.h"

#include <gmock/gmock.h>

#include <future>
#include <thread>
#include <vector>

namespace Vantor::System {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class MessageLoopThreads : public testing::Test {
protected:
    MessageLoopThreads() { loop_.Start(); }

    void Sync(std::function<void()> function) {
        EXPECT_TRUE(loop_.InvokeSync(new CLambda(std::move(function)), true));
    }
    void Post(std::function<void()> function) {
        EXPECT_TRUE(loop_.InvokeAsync(new CLambda(std::move(function)), true));
    }
    std::function<void()> Note(int value) {
        return [this, value] { notes_.push_back(value); };
    }
    /// Lets the loop run out of commands.
    void Finish() {
        CEvent done(false);
        // The inner command is queued only when the outer one runs, so it also comes after what
        // earlier commands have posted by then. If a running command posts 3 and 4, done is set
        // after both.
        Post([&] { Post([&] { done.Set(); }); });
        done.Wait(kForever);
        loop_.Stop();
    }

    std::vector<int> notes_; // without a lock: only the loop's order of things protects it
    // Declared after the notes and therefore destroyed before them, so a command that is still
    // running then can write its note.
    CMessageLoop loop_;
};

TEST_F(MessageLoopThreads, EverybodyWhoEndsATickWaitsForIt) {
    using CEnding = std::function<void(Core::ICommand*)>;
    // Each of these may return only when a running tick is over.
    const CEnding endings[] = {[&](Core::ICommand* tick) { loop_.RemoveTimer(tick, false); },
                               [&](Core::ICommand*) { loop_.DiscardAll(); },
                               [&](Core::ICommand*) { loop_.Stop(); }};
    for (const CEnding& end : endings) {
        CEvent hasBegun(false);
        std::atomic<bool> isTicking = false;
        CLambda tick([&] {
            isTicking = true;
            hasBegun.Set();
            // Leaves time for both threads to arrive during the tick. One that did not wait would
            // find isTicking still true.
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            isTicking = false;
        });
        loop_.AddTimer(1, &tick);
        hasBegun.Wait(kForever);
        const auto endAndLook = [&] {
            end(&tick);
            EXPECT_FALSE(isTicking);
        };
        std::jthread other(endAndLook);
        endAndLook();
        other.join();
        // The tick lives on this stack, so its timer must be gone before the round ends, whichever
        // ending was tried.
        loop_.RemoveTimer(&tick, false);
    }
}

TEST_F(MessageLoopThreads, CommandsRunInTheirOrder) {
    Post([&] {
        // These two stay in the queue until this command returns, so 1 and 2 are noted ahead of
        // them.
        Post(Note(3));
        Post(Note(4));
        Sync(Note(1)); // on the loop's own thread: at once
        notes_.push_back(2);
    });
    Finish();
    EXPECT_THAT(notes_, ElementsAre(1, 2, 3, 4));
}

TEST_F(MessageLoopThreads, AnOwnedCommandIsGoneWhenItsCallerGoesOn) {
    // Writes a plain bool when it is deleted, so reading it after InvokeSync is in order only if
    // the deletion comes before the return.
    struct CLeavesANote : Core::ICommand {
        explicit CLeavesANote(bool& note) : isGone(note) {}
        ~CLeavesANote() override { isGone = true; }
        void Execute() override {}
        bool& isGone;
    };
    bool isGone = false; // the thread sanitizer objects when it is read too early
    loop_.InvokeSync(new CLeavesANote(isGone), true);
    EXPECT_TRUE(isGone);
}

TEST_F(MessageLoopThreads, ALoopThatStopsItselfIsStillWaitedFor) {
    for (int run = 1; run <= 3; ++run) {
        CEvent stopped(false);
        // The run is copied because the third command may still be busy when the loop variable is
        // gone.
        Post([&, run] {
            loop_.Stop();
            // From here the test goes on while the command is still busy. A second Stop in run 1
            // and the new Start in run 2 must wait for the note that follows.
            stopped.Set();
            notes_.push_back(run);
        });
        stopped.Wait(kForever);
        if (run == 1) loop_.Stop();
        if (run == 3) break; // left to the destructor
        loop_.Start();
        EXPECT_EQ(notes_.size(), static_cast<size_t>(run));
    }
}

TEST_F(MessageLoopThreads, ACommandGoesOnUndisturbedWhileItsLoopIsStopped) {
    CEvent runs(false);
    std::atomic<bool> isStopping = false;
    Post([&] {
        runs.Set();
        // Holds the command until the test is about to call Stop, so that the calls below can
        // overlap with it.
        while (!isStopping)
            std::this_thread::yield();
        for (int i = 0; i < 1000; ++i)
            Sync(Note(i)); // must not queue up behind itself
    });
    runs.Wait(kForever);
    isStopping = true;
    loop_.Stop();
    EXPECT_EQ(notes_.size(), 1000u);
}

TEST_F(MessageLoopThreads, CommandsOutliveAStop) {
    loop_.Stop();
    // A stopped loop still accepts commands and keeps them for the next Start.
    Post(Note(1));
    Post(Note(2));
    EXPECT_THAT(notes_, IsEmpty());
    loop_.Start();
    Finish();
    EXPECT_THAT(notes_, ElementsAre(1, 2));
}

TEST_F(MessageLoopThreads, StartReturnsAlsoWhenTheLoopHasEndedByThen) {
    for (int run = 0; run < 300; ++run) {
        loop_.Stop();
        // Waits in the queue and ends the loop as soon as it starts, possibly before Start has
        // returned. Many rounds give that timing its chance.
        Post([&] { loop_.Stop(); });
        EXPECT_TRUE(loop_.Start());
    }
}

TEST_F(MessageLoopThreads, NobodyWaitsForACommandThatWillNeverRun) {
    loop_.Stop();
    auto waiter = std::async(std::launch::async,
                             [&] { return loop_.InvokeSync(new CLambda(Note(1)), true); });
    // The waiter may queue its command at any moment, so a single DiscardAll could come too early.
    // Dropping the command has to wake the waiter with false.
    while (waiter.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        loop_.DiscardAll();
    EXPECT_FALSE(waiter.get());
    EXPECT_THAT(notes_, IsEmpty());
}

TEST_F(MessageLoopThreads, ALateTimerRunsOnceAndCountsFromThere) {
    loop_.Stop();
    platform::CManualClock clock({125, 3});
    const CPreciseCPUWatch watch;
    const uint64_t start = clock.GetTicks();
    CEvent done(false);
    CLambda timer([&] {
        // The cast cuts off, so 0.5 is added to round to the nearest millisecond.
        notes_.push_back(static_cast<int>(watch.ToMilliseconds(clock.GetTicks() - start) + 0.5));
        if (notes_.size() == 1) clock.AdvanceMilliseconds(180);
        // Time enough for a run that is owed, before the next one is due.
        if (notes_.size() == 2) Post([&] { Post([&] { clock.AdvanceMilliseconds(50); }); });
        if (notes_.size() == 3) done.Set();
    });
    // Due at 50, the timer first runs at 51. That run moves the clock to 231, past several
    // periods, yet only one run follows. The next is due 50 after that one, at 281, and not at a
    // multiple of the period.
    loop_.AddTimer(50, &timer);
    clock.AdvanceMilliseconds(51);
    loop_.Start();
    done.Wait(kForever);
    loop_.Stop();
    EXPECT_THAT(notes_, ElementsAre(51, 231, 281));
}

TEST_F(MessageLoopThreads, ACommandHasOneTimer) {
    platform::CManualClock clock;
    CEvent done(false);
    CLambda timer(Note(1));
    CLambda other([&] { done.Set(); });
    loop_.AddTimer(10, &timer);
    // Replaces the period of 10 instead of adding a second timer. At 30 the old one would be due
    // ahead of the timer of 20 that ends the wait, so empty notes show that it is gone.
    loop_.AddTimer(1000, &timer);
    loop_.AddTimer(20, &other);
    clock.AdvanceMilliseconds(30);
    // An empty command gives a waiting loop a reason to look at the clock that was moved by hand.
    Post([] {});
    done.Wait(kForever);
    loop_.RemoveTimer(&timer, false);
    loop_.RemoveTimer(&other, false);
    loop_.Stop();
    EXPECT_THAT(notes_, IsEmpty());
    loop_.RemoveTimer(new CLambda([] {}), true); // never had one, and is deleted all the same
}

TEST_F(MessageLoopThreads, RemovingATimerWaitsForItsRunButBlocksNoOther) {
    CEvent runs(false);
    std::atomic<bool> isBeingRemoved = false;
    CLambda other([] {});
    auto* timer = new CLambda([&] {
        runs.Set();
        while (!isBeingRemoved)
            std::this_thread::yield();
        for (int i = 0; i < 1000; ++i) {
            // Runs while the test thread waits in RemoveTimer. If that wait held a lock these
            // calls need, neither thread could go on.
            loop_.AddTimer(1000, &other);
            loop_.RemoveTimer(&other, false);
        }
        notes_.push_back(1);
    });
    loop_.AddTimer(0, timer);
    runs.Wait(kForever);
    isBeingRemoved = true;
    loop_.RemoveTimer(timer, true);
    // The number of notes is left open, since with a period of 0 the timer may run again before it
    // is removed.
    EXPECT_FALSE(notes_.empty());
}

TEST_F(MessageLoopThreads, ATimerMayDeleteItself) {
    CEvent done(false);
    Core::ICommand* timer = new CLambda([&] {
        // Has to come first: RemoveTimer deletes the command, and with it the captures that this
        // lambda would need afterwards.
        Post([&] { done.Set(); });
        loop_.RemoveTimer(timer, true);
    });
    loop_.AddTimer(0, timer);
    done.Wait(kForever);
}

TEST(ThreadedTimerThreads, TicksReachTheTargetUntilTheTimerIsGone) {
    CMessageLoop target;
    target.Start();
    CEvent ticked(false);
    CLambda command([&] { ticked.Set(); });
    std::unique_ptr<CThreadedTimer> timer;
    // The timer is made, started and destroyed on the target's own thread, so its destruction
    // cannot fall into the middle of a command there.
    const auto onTarget = [&](std::function<void()> function) {
        target.InvokeSync(new CLambda(std::move(function)), true);
    };
    onTarget([&] {
        timer = std::make_unique<CThreadedTimer>(&target, false);
        timer->AddTimer(1, &command);
        timer->SetEnabled(true);
    });
    ticked.Wait(kForever);
    onTarget([&] { timer.reset(); }); // a tick may be waiting behind this command
    target.Stop();
}

TEST(SingletonThreads, OneLoopServesAllHoldersAndGoesWithTheLast) {
    using CHolder = Core::TSingletonInstance<CMessageLoopThread, CCriticalSection>;
    // Needs no lock as long as one loop at a time runs the commands. Two threads with 50 rounds
    // each make 100.
    int runs = 0;
    const auto use = [&] {
        for (int i = 0; i < 50; ++i) {
            CHolder holder;
            EXPECT_EQ(holder.GetInstance(), holder.GetInstance());
            holder.GetInstance()->InvokeSync(new CLambda([&] { ++runs; }), true);
        }
    };
    std::thread other(use);
    use();
    other.join();
    EXPECT_EQ(runs, 100);

    // Never asks for the loop, and must not disturb how the other two share it. Once second is
    // gone, first alone keeps the loop running.
    CHolder unused;
    CHolder first;
    auto second = std::make_unique<CHolder>();
    EXPECT_EQ(first.GetInstance(), second->GetInstance());
    second.reset();
    EXPECT_TRUE(first.GetInstance()->IsStarted());
}

} // namespace
} // namespace Vantor::System
