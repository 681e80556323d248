/*
 * Drives the timer classes by hand: CManualTimers maps each command to its period and fires when
 * Tick is called, and CManualInvoker keeps queued commands until RunAll, so the tests need no
 * waiting. Commands append numbers to notes_, whose order tells what ran and when. Two derived
 * fixtures add a queue emptied by timer ticks and a timer that passes its ticks on through an
 * invoker. Adding or removing a timer shows at once in periods; its commands run during Tick, or
 * during RunAll where an invoker lies between.
 */
#include "foundation/System/threads/CThreadInvokerSerializer.h"
#include "foundation/System/threads/TAsyncCommand.h"
#include "foundation/System/timers/CTimerCommandAdapter.h"
#include "foundation/System/timers/CTimerSerializer.h"
#include "foundation/System/timers/CTimerWithThreadSynchronization.h"
#include "tests/foundation/System/Fixtures.h"

#include <gmock/gmock.h>

#include <limits>
#include <map>
#include <memory>
#include <vector>

namespace Vantor::System {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class CTimerSerializerTest : public testing::Test {
protected:
    std::function<void()> Note(int value) {
        return [this, value] { notes_.push_back(value); };
    }

    std::vector<int> notes_;
    CManualTimers timers_;
    // Members are destroyed in reverse order, so serializer_ goes while timers_, whose address it
    // holds, still exists.
    CTimerSerializer serializer_{&timers_};
    CLambda first_{Note(1)};
    CLambda second_{Note(2)};
};

TEST_F(CTimerSerializerTest, OneTimerServesAll) {
    serializer_.AddTimer(25, &first_);
    EXPECT_THAT(timers_.periods, ElementsAre(Pair(&serializer_, 30)));
    serializer_.AddTimer(40, &second_);
    // 25 was rounded up to 30, and 10 is the greatest common divisor of 30 and 40.
    EXPECT_THAT(timers_.periods, ElementsAre(Pair(&serializer_, 10)));
    // At 10 ms a tick, first_ is due at ticks 3, 6, 9 and 12 and second_ at 4, 8 and 12. Due
    // together, they run in the order in which they were added.
    timers_.Tick(12);
    EXPECT_THAT(notes_, ElementsAre(1, 2, 1, 2, 1, 1, 2));

    serializer_.RemoveTimer(&second_, false);
    EXPECT_THAT(timers_.periods, ElementsAre(Pair(&serializer_, 30)));
    serializer_.RemoveTimer(&first_, false);
    EXPECT_THAT(timers_.periods, IsEmpty());
}

TEST_F(CTimerSerializerTest, PeriodsAreMultiplesOfTenMilliseconds) {
    // Periods are rounded up, with 10 as the least. Above the largest int no multiple of ten fits,
    // so 2147483647 goes down to 2147483640.
    constexpr int kMost = std::numeric_limits<int>::max();
    for (const auto& [asked, given] : std::map<int, int>{
             {-kMost, 10}, {0, 10}, {7, 10}, {10, 10}, {11, 20}, {kMost, kMost - 7}}) {
        serializer_.AddTimer(asked, &first_);
        EXPECT_THAT(timers_.periods, ElementsAre(Pair(&serializer_, given))) << asked;
        serializer_.RemoveTimer(&first_, false);
    }
}

TEST_F(CTimerSerializerTest, ACommandHasOneTimer) {
    serializer_.AddTimer(50, &first_);
    // Replaces the period of 50. With both kept, the common period would be 10.
    serializer_.AddTimer(20, &first_);
    EXPECT_THAT(timers_.periods, ElementsAre(Pair(&serializer_, 20)));
    serializer_.RemoveTimer(&first_, false);
    EXPECT_THAT(timers_.periods, IsEmpty());
}

TEST_F(CTimerSerializerTest, ATickMayAddAndRemoveTimers) {
    CLambda added(Note(3));
    // Runs second of three commands due in one tick: first_ has run by then, second_ must be
    // skipped although it is due, and added has to wait for the next tick.
    CLambda removes([&] {
        serializer_.RemoveTimer(&first_, false);
        serializer_.RemoveTimer(&second_, false);
        serializer_.AddTimer(10, &added);
    });
    serializer_.AddTimer(10, &first_);
    serializer_.AddTimer(10, &removes);
    serializer_.AddTimer(10, &second_);
    timers_.Tick();
    EXPECT_THAT(notes_, ElementsAre(1));
    serializer_.RemoveTimer(&removes, false);
    timers_.Tick();
    EXPECT_THAT(notes_, ElementsAre(1, 3));
}

TEST_F(CTimerSerializerTest, ACommandThatSetsItsOwnPeriodRunsOnceATick) {
    CLambda restarts([&] {
        notes_.push_back(0);
        // The limit ends the test if the command added again were to run in the same tick. Adding
        // it also moves it behind first_, so the second tick notes 1 before 0.
        if (notes_.size() < 10) serializer_.AddTimer(10, &restarts);
    });
    serializer_.AddTimer(10, &restarts);
    serializer_.AddTimer(10, &first_);
    timers_.Tick(2);
    EXPECT_THAT(notes_, ElementsAre(0, 1, 1, 0));
}

TEST_F(CTimerSerializerTest, ATickMayDestroyIt) {
    auto* const doomed = new CTimerSerializer(&timers_);
    // Deletes the serializer while its own tick is still on the stack. After that the tick may not
    // touch it, so first_ is not run although it is due.
    CLambda destroys([&] {
        doomed->SetEnabled(false);
        delete doomed;
    });
    doomed->AddTimer(10, &destroys);
    doomed->AddTimer(10, &first_);
    timers_.Tick();
    EXPECT_THAT(notes_, IsEmpty());
}

TEST_F(CTimerSerializerTest, MovesToAnotherProviderAndIsEnabledThere) {
    CManualTimers others;
    serializer_.AddTimer(20, &first_);
    serializer_.SetEnabled(false);
    EXPECT_THAT(timers_.periods, IsEmpty());
    // The new provider gets the period of 20 without first_ being added again.
    serializer_.SetTimerProvider(&others);
    EXPECT_TRUE(serializer_.IsEnabled());
    EXPECT_THAT(timers_.periods, IsEmpty());
    EXPECT_THAT(others.periods, ElementsAre(Pair(&serializer_, 20)));
}

class CThreadInvokerSerializerTest : public CTimerSerializerTest {
protected:
    void Post(std::function<void()> function) {
        // The true hands the new command over to the queue; nothing here deletes it.
        queue_->InvokeAsync(new CLambda(std::move(function)), true);
    }

    CManualInvoker invoker_;
    std::unique_ptr<CThreadInvokerSerializer> queue_ =
        std::make_unique<CThreadInvokerSerializer>(&invoker_, &timers_, 50);
};

TEST_F(CThreadInvokerSerializerTest, RunsWhatWasPostedAtTheNextTick) {
    queue_->Start();
    // 3 is posted while the tick empties the queue and still runs in that tick, behind 2.
    // InvokeSync does not wait for a tick, so 0 comes first.
    Post([&] {
        notes_.push_back(1);
        Post(Note(3));
    });
    Post(Note(2));
    queue_->InvokeSync(new CLambda(Note(0)), true);
    EXPECT_THAT(notes_, ElementsAre(0));
    timers_.Tick();
    EXPECT_THAT(notes_, ElementsAre(0, 1, 2, 3));
}

TEST_F(CThreadInvokerSerializerTest, CommandsThatKeepComingDoNotKeepTheThread) {
    constexpr std::size_t kRuns = 100;
    // Posts itself until there are 100 runs; one tick has to stop before that and leave the rest
    // to later ticks. It captures itself by reference, so it must outlive the queued copies.
    const std::function<void()> again = [&] {
        notes_.push_back(0);
        if (notes_.size() < kRuns) Post(again);
    };
    queue_->Start();
    Post(again);
    timers_.Tick();
    EXPECT_LT(notes_.size(), kRuns);
    timers_.Tick(kRuns);
    EXPECT_EQ(notes_.size(), kRuns);
}

TEST_F(CThreadInvokerSerializerTest, ACommandMayStopAndDestroyIt) {
    queue_->Start();
    Post([&] {
        queue_->Stop();
        queue_.reset();
    });
    Post(Note(1));
    timers_.Tick(2);
    EXPECT_THAT(notes_, IsEmpty());
}

TEST_F(CThreadInvokerSerializerTest, ChangesItsPaceWhileItRuns) {
    queue_->SetRefreshTime(30);
    EXPECT_THAT(timers_.periods, IsEmpty());
    queue_->Start();
    // Before Start the time is merely stored; from then on a change reaches the provider at once.
    queue_->SetRefreshTime(20);
    EXPECT_THAT(timers_.periods, ElementsAre(Pair(queue_.get(), 20)));
    queue_->Stop();
    EXPECT_THAT(timers_.periods, IsEmpty());
}

TEST_F(CTimerSerializerTest, ManyExecutionsBecomeOneRun) {
    CTimerCommandAdapter adapter(&timers_, new CLambda(Note(1)), true);
    timers_.Tick();
    EXPECT_THAT(notes_, IsEmpty());
    for (int i = 0; i < 5; ++i)
        adapter.Execute();
    // Five executions share one timer, and the new time alters that timer instead of adding
    // another. The second tick runs nothing, as a further run needs a further Execute.
    adapter.SetRefreshTime(20);
    ASSERT_EQ(timers_.periods.size(), 1u);
    EXPECT_EQ(timers_.periods.begin()->second, 20);
    timers_.Tick(2);
    EXPECT_THAT(notes_, ElementsAre(1));
}

class CTimerWithThreadSynchronizationTest : public CTimerSerializerTest {
protected:
    CManualInvoker target_;
    std::unique_ptr<CTimerWithThreadSynchronization> timer_ =
        std::make_unique<CTimerWithThreadSynchronization>(&timers_, &target_);
};

TEST_F(CTimerWithThreadSynchronizationTest, ASlowTargetGetsEverySeventeenthTick) {
    timer_->AddTimer(10, &first_);
    // Tick 1 queues a command, and while it waits, ticks 2 to 17 are dropped. Tick 18 queues
    // another and 19 to 34 are dropped again, so a stalled target does not collect a command for
    // every tick.
    timers_.Tick(17);
    EXPECT_EQ(target_.queue.size(), 1u);
    timers_.Tick();
    EXPECT_EQ(target_.queue.size(), 2u);
    timers_.Tick(16);
    EXPECT_EQ(target_.queue.size(), 2u);
    target_.RunAll();
    timers_.Tick();
    EXPECT_EQ(target_.queue.size(), 1u);
}

TEST_F(CTimerWithThreadSynchronizationTest, ATickThatArrivesTooLateDoesNothing) {
    timer_->AddTimer(10, &first_);
    timer_->AddTimer(10, &second_);
    timers_.Tick();
    // What is queued belongs to the removed timer. The new timer for the same command must not
    // revive it, so second_ alone runs.
    timer_->RemoveTimer(&first_, false);
    timer_->AddTimer(10, &first_);
    target_.RunAll();
    EXPECT_THAT(notes_, ElementsAre(2));

    timers_.Tick();
    // The queued tick outlives its sender and has to notice that instead of calling into freed
    // memory.
    timer_.reset();
    EXPECT_THAT(timers_.periods, IsEmpty());
    target_.RunAll();
    EXPECT_THAT(notes_, ElementsAre(2));
}

TEST(TAsyncCommand, RunsOnceForEachExecutionWhileItExists) {
    struct CTarget {
        void Run() { ++runs; }
        int runs = 0;
    } target;
    CManualInvoker invoker;
    TAsyncCommand<CTarget> stays(&target, &CTarget::Run, &invoker);
    stays.Execute();
    stays.Execute();
    // The temporary dies at the end of this statement with its execution still queued, so that one
    // is dropped: 2 runs, not 3.
    TAsyncCommand<CTarget>(&target, &CTarget::Run, &invoker).Execute();
    EXPECT_EQ(target.runs, 0);
    invoker.RunAll();
    EXPECT_EQ(target.runs, 2);
}

} // namespace
} // namespace Vantor::System
