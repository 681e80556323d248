/*
 * Checks that calls cross between threads through a run loop, that timers tick on it, and that
 * classes made at run time are reused. The invoker tests post commands, turn the loop and read
 * from the journal what ran and in which order. Commands made by the fixture share its token, so a
 * use count of 1 shows that they are gone, whether they ran, were cancelled or were refused.
 */
#include "gui/osx/runtime/COSXThreadInvoker.h"
#include "gui/osx/runtime/COSXTimerProvider.h"
#include "gui/osx/runtime/RuntimeClasses.h"
#include "tests/gui/GuiTest.h"
#include "tests/gui/osx/Journal.h"

#include <future>
#include <thread>

namespace Vantor::GUI {
namespace {

using platform::testing::Turn;
using platform::testing::TurnFor;

class ThreadInvokerThreads : public ::testing::Test {
protected:
    ThreadInvokerThreads() { platform::testing::UseNoScreen(); }

    /// Holds the token for as long as it lives.
    Core::ICommand* NewCommand(const char* word) {
        return new CFunctionCommand([this, word, held = token] { journal.Note(word); });
    }

    static bool IsReady(const std::future<bool>& answer) {
        return answer.wait_for(std::chrono::milliseconds(1)) == std::future_status::ready;
    }

    CJournal journal;
    const std::shared_ptr<int> token = std::make_shared<int>();
    // Declared after the journal and the token, so it is destroyed before them; commands still
    // pending then can yet refer to both.
    std::unique_ptr<COSXThreadInvoker> invoker =
        std::make_unique<COSXThreadInvoker>(GetCurrentNativeThread());
};

TEST_F(ThreadInvokerThreads, RunsPostedCallsLaterAndInOrder) {
    EXPECT_TRUE(invoker->InvokeAsync(NewCommand("first"), true));
    EXPECT_TRUE(invoker->InvokeAsync(nullptr, false));
    EXPECT_TRUE(invoker->InvokeAsync(NewCommand("second"), true));
    // A synchronous call on the bound thread runs at once, so "now" comes ahead of the two calls
    // that were posted earlier. The null command is accepted and leaves no word.
    EXPECT_TRUE(invoker->InvokeSync(NewCommand("now"), true));
    Turn();
    EXPECT_EQ(journal.Take(), "now first second");
    EXPECT_EQ(token.use_count(), 1);
}

TEST_F(ThreadInvokerThreads, DropsWhatIsCancelledOrRefused) {
    invoker->InvokeAsync(NewCommand("cancelled"), true);
    invoker->SetThread(nullptr);
    invoker->CancelPending();
    EXPECT_FALSE(invoker->InvokeAsync(NewCommand("refused"), true));
    EXPECT_FALSE(invoker->InvokeSync(NewCommand("refused"), true));
    EXPECT_EQ(token.use_count(), 1);
    Turn();
    EXPECT_EQ(journal.Take(), "");
}

TEST_F(ThreadInvokerThreads, MayBeDeletedByItsOwnCommand) {
    // The running command destroys the invoker that started it, and the call queued behind it must
    // be dropped with it.
    invoker->InvokeAsync(new CFunctionCommand([&] { invoker.reset(); }), true);
    invoker->InvokeAsync(NewCommand("too late"), true);
    Turn();
    EXPECT_EQ(journal.Take(), "");
}

TEST_F(ThreadInvokerThreads, WakesAWaitingThreadWhenItsCallIsCancelled) {
    auto answer = std::async([&] { return invoker->InvokeSync(NewCommand("ran"), true); });
    // A single cancellation could come before the other thread has queued its call and leave it
    // waiting for good, so this repeats until the answer arrives.
    while (!IsReady(answer))
        invoker->CancelPending();
    EXPECT_FALSE(answer.get());
}

TEST_F(ThreadInvokerThreads, WakesAWaitingThreadWhenItsOwnEnds) {
    std::promise<void> bound;
    const std::jthread owner([&] {
        invoker->SetThread(GetCurrentNativeThread());
        bound.set_value();
        // Keeps the bound thread alive for a while without a run loop, so the call below can be
        // queued but is not run. It must return false when that thread ends.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    });
    bound.get_future().wait();
    EXPECT_FALSE(invoker->InvokeSync(NewCommand("ran"), true));
}

TEST_F(ThreadInvokerThreads, AnswersTrulyWhileItIsBoundAndUnbound) {
    int runs = 0;
    int confirmed = 0;
    auto sender = std::async([&] {
        // Borrowed by the calls below, hence false, and reused by each of them; it stays alive
        // because the sender waits for each answer.
        CFunctionCommand count([&] { ++runs; });
        while (confirmed < 50) {
            invoker->InvokeAsync(NewCommand("posted"), true);
            confirmed += invoker->InvokeSync(&count, false);
        }
        return true;
    });
    // Binding, turning, unbinding and cancelling hit the sender at changing moments. A synchronous
    // call must answer true exactly when its command ran, or the two counts drift apart.
    do {
        invoker->SetThread(GetCurrentNativeThread());
        std::this_thread::sleep_for(std::chrono::microseconds(200));
        Turn();
        invoker->SetThread(nullptr);
        invoker->CancelPending();
    } while (!IsReady(sender));
    EXPECT_EQ(runs, confirmed);
    EXPECT_EQ(token.use_count(), 1);
}

using TimerProvider = GuiTest;

TEST_F(TimerProvider, TicksOnceAPeriodForAsLongAsItHasARunLoop) {
    int ticks = 0;
    CFunctionCommand tick([&] { ++ticks; });
    COSXTimerProvider timers;
    timers.AddTimer(10'000, &tick);
    // Adding the same command again replaces its period: 350 holds three whole periods of 100,
    // while the first, ten times shorter, would give far more ticks.
    timers.AddTimer(100'000, &tick);
    timers.SetRunLoop(GetCurrentNativeRunLoop());
    TurnFor(350);
    EXPECT_EQ(ticks, 3);
    timers.SetRunLoop(nullptr);
    TurnFor(350);
    EXPECT_EQ(ticks, 3);
}

TEST_F(TimerProvider, TicksInAModalRunAndMayRemoveItself) {
    System::ITimerProvider& timers = *content.GetTimerProvider();
    CFunctionCommand close([&] {
        EXPECT_TRUE(IsWaitingForUser());
        // The command takes itself off the provider while it ticks, then destroys the window,
        // which lets RunModal return. It lives on the stack, so it is not handed over.
        timers.RemoveTimer(&close, false);
        window.DestroyNative();
    });
    timers.AddTimer(1, &close);
    window.RunModal();
    EXPECT_FALSE(window.IsCreated());
    EXPECT_FALSE(IsWaitingForUser());
}

TEST(RuntimeClasses, AreBuiltOnceUnderTheModulesPrefix) {
    const Class flipped = GetFlippedViewClass(objc_getClass("NSView"));
    EXPECT_EQ(class_getName(flipped), GetObjCClassNamePrefix() + "OSXGUIUtils_Flipped_NSView");
    // Asking twice for the same base class gives the same class, and another base class gives
    // another one.
    EXPECT_EQ(GetFlippedViewClass(objc_getClass("NSView")), flipped);
    EXPECT_NE(GetFlippedViewClass(objc_getClass("NSClipView")), flipped);
}

} // namespace
} // namespace Vantor::GUI
