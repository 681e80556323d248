/*
 * Checks two kinds of event and a thread that runs a command. A CEvent stays set until Reset,
 * whereas a CWaitableEvent is used up by the wait it lets through. Plain variables are shared
 * between the threads, so each is read only after a wait or a join has put the writing behind it.
 */
#include "foundation/System/threads/Events.h"

#include "foundation/System/threads/CCommandThread.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

#include <thread>

namespace Vantor::System {
namespace {

TEST(EventsThreads, AnEventLetsEveryWaitingThreadGoUntilItIsReset) {
    CEvent go(false);
    int passed[2] = {};
    std::thread first([&] { passed[0] = go.Wait(kForever); });
    std::thread second([&] { passed[1] = go.Wait(kForever); });
    go.Set();
    first.join();
    second.join();
    EXPECT_EQ(passed[0] + passed[1], 2);
    EXPECT_TRUE(go.Wait(kForever));
    go.Reset();
    // The event is no longer set, yet the result is true, so it does not tell a timeout from a
    // signal.
    EXPECT_TRUE(go.Wait(1)); // the time is up
}

TEST(EventsThreads, AWaitableEventPassesTheBallBackAndForth) {
    CWaitableEvent ping(false);
    CWaitableEvent pong(false);
    int count = 0;
    std::thread other([&] {
        for (int i = 0; i < 100; ++i) {
            ping.Wait(kForever);
            // Needs no lock, because ping and pong let one thread at a time touch the count.
            ++count;
            pong.Set();
        }
    });
    for (int i = 1; i <= 100; ++i) {
        ping.Set();
        pong.Wait(kForever);
        ASSERT_EQ(count, i);
    }
    other.join();
}

TEST(EventsThreads, TheNextWaitTakesWhatWasSetBefore) {
    CWaitableEvent event(false);
    event.Set();
    event.Set();
    // Setting twice does not add up: this wait takes both, and the next one has to wait for the
    // other thread.
    event.Wait(0);
    bool isReached = false;
    std::thread other([&] {
        isReached = true;
        event.Set();
    });
    event.Wait(kForever);
    EXPECT_TRUE(isReached);
    other.join();
}

TEST(CThreadThreads, KnowsItselfAndIsJoinedByOthersOnly) {
    bool isItself = false;
    int steps = 0;
    // The command is built before the thread that owns it, so it finds the thread through this
    // pointer, which is filled in before Start.
    CCommandThread* self = nullptr;
    CCommandThread thread(new CLambda([&] {
                              isItself = self->IsCurrentThread();
                              self->Join(kForever); // would never end
                              ++steps;
                          }),
                          true, false);
    self = &thread;
    EXPECT_FALSE(thread.IsCurrentThread());
    for (int run = 1; run <= 2; ++run) {
        ASSERT_EQ(thread.Start(), 0);
        EXPECT_FALSE(thread.IsCurrentThread());
        thread.Join(kForever);
        // Joining a finished thread again returns as well, and the thread can then be started for
        // a second run.
        thread.Join(kForever);
        EXPECT_EQ(steps, run);
    }
    EXPECT_TRUE(isItself);
    // With no run left to cancel, the result is an error code other than 0.
    EXPECT_NE(thread.Cancel(), 0);
}

} // namespace
} // namespace Vantor::System
