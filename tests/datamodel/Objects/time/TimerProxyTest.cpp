/*
 * Checks a proxy that passes a source parameter's changes on to its listeners when a timer fires,
 * while its own writes reach the source at once. The fixture moves simulated time forward and
 * reads back the events as words such as "begin value end". Two further tests change the source
 * from a second thread, during ticks and in the middle of a write, and expect the order of events
 * and the latest value to survive.
 */
#include "datamodel/Objects/time/CCaptureParamTimerProxy.h"
#include "tests/datamodel/ClockedTimers.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

#include <thread>

namespace Vantor::DataModel::Objects {
namespace {

struct TimerProxyTest : testing::Test {
    // The body runs after the members are built, so the log can already connect here. Being
    // declared last, it is also destroyed before the proxy it listens to.
    TimerProxyTest() { log.ListenTo(proxy); }

    std::string Tick() {
        timers.Advance(50);
        return log.Take();
    }

    CClockedTimers timers;
    CRangedParam source{0, 10, 5};
    CCaptureParamTimerProxy proxy{&source, &timers};
    CEventLog log;
};

TEST_F(TimerProxyTest, ShowsAGestureAroundItsValues) {
    source.BeginCapture();
    source.SetValue(6);
    source.SetValue(7);
    EXPECT_EQ(log.Take(), "");
    EXPECT_EQ(proxy.GetValue(), 5);
    EXPECT_EQ(Tick(), "begin value");
    EXPECT_EQ(proxy.GetValue(), 7);
    EXPECT_EQ(Tick(), "");

    source.SetValue(8);
    source.EndCapture();
    EXPECT_EQ(Tick(), "value end");

    // Begin and end cancel out when no tick lies between them, but the new value must still be
    // reported.
    source.BeginCapture();
    source.SetValue(9);
    source.EndCapture();
    EXPECT_EQ(Tick(), "value") << "the gesture fell between two ticks";
}

TEST_F(TimerProxyTest, CatchesUpAfterAPause) {
    proxy.SetPaused(true);
    source.BeginCapture();
    source.SetValue(6);
    EXPECT_EQ(Tick(), "");
    proxy.SetPaused(false);
    EXPECT_EQ(Tick(), "begin value");

    // Switching refreshes off holds back the value but not the end of a gesture that listeners
    // already saw begin. Refresh() then delivers the value without waiting for a tick.
    proxy.SetRefreshEnabled(false);
    source.SetValue(7);
    source.EndCapture();
    EXPECT_EQ(Tick(), "end");
    proxy.SetRefreshEnabled(true);
    proxy.Refresh();
    EXPECT_EQ(log.Take(), "value");
}

TEST_F(TimerProxyTest, WritesAtOnce) {
    proxy.BeginCapture();
    proxy.SetValue(6);
    proxy.SetValue(6);
    proxy.EndCapture();
    EXPECT_EQ(log.Take(), "begin value end");
    EXPECT_EQ(source.GetValue(), 6);
    EXPECT_EQ(Tick(), "") << "its own changes are no news";

    source.SetValue(7);
    proxy.SetValue(6);
    EXPECT_EQ(log.Take(), "value") << "a listener may have seen the 7";

    proxy.SetValue(12);
    EXPECT_EQ(Tick(), "value");
    EXPECT_EQ(proxy.GetValue(), 12) << "what was written, until the source changes";
    EXPECT_EQ(source.GetValue(), 10);
}

TEST_F(TimerProxyTest, KeepsItsGestureWhenAListenerBeginsOne) {
    // This tick has a value and an end to report. The listener begins a gesture on the proxy
    // during the value event, so the end of the source's old gesture must not close the new one.
    System::CLambda capture([this] { proxy.BeginCapture(); });
    source.BeginCapture();
    Tick();
    proxy.GetValueChangedEvent().Connect(&capture);
    source.SetValue(6);
    source.EndCapture();
    EXPECT_EQ(Tick(), "value");
    EXPECT_TRUE(proxy.IsCaptured());
    EXPECT_TRUE(source.IsCaptured());
}

TEST_F(TimerProxyTest, TicksAtItsRefreshTime) {
    proxy.SetRefreshTime(200);
    source.SetValue(6);
    timers.Advance(199);
    EXPECT_EQ(log.Take(), "");
    timers.Advance(1);
    EXPECT_EQ(log.Take(), "value");
    // Changing the refresh time must not leave a second timer behind.
    EXPECT_EQ(timers.GetCount(), 1);
}

TEST(TimerProxyThreads, FollowASourceOnAnotherThread) {
    constexpr int kLast = 20000;
    CClockedTimers timers;
    CMTCaptureParam source;
    source.GetInfo().SetMax(kLast);
    CConstCaptureParamTimerProxy proxy(&source, &timers);
    CEventLog log;
    log.ListenTo(proxy);

    std::thread audio([&] {
        for (int i = 1; i <= kLast; ++i) {
            // Gestures span 100 values each, 1 to 100, 101 to 200 and so on. As 20000 is a
            // multiple of 100, the last one is closed too.
            if (i % 100 == 1) source.BeginCapture();
            source.SetValue(i);
            if (i % 100 == 0) source.EndCapture();
        }
    });
    double previous = 0;
    while (proxy.GetValue() < kLast) {
        // Connects and disconnects a second proxy in each round while the other thread is changing
        // the source.
        CConstCaptureParamTimerProxy shortLived(&source, &timers);
        timers.Advance(50);
        EXPECT_GE(proxy.GetValue(), previous);
        previous = proxy.GetValue();
    }
    // The loop can stop at the last value before its gesture has ended, hence one more tick after
    // the join.
    audio.join();
    timers.Advance(50);
    EXPECT_FALSE(proxy.IsCaptured());

    const std::string events = log.Take();
    // For the last "begin" the second search yields npos, so the check also demands that an "end"
    // follows it.
    for (size_t at = 0; (at = events.find("begin", at)) != std::string::npos; ++at)
        EXPECT_LT(events.find("end", at), events.find("begin", at + 1)) << "a gesture never nests";
}

// Another thread changes the source while the proxy still writes it.
TEST(TimerProxyThreads, MissNoChangeThatCrossesAWrite) {
    struct CAutomation : Core::ICommand {
        void Execute() override {
            // Joining here puts the change to 7 inside the proxy's write of 3. The nested call
            // sees 7 and starts no further thread.
            if (source.GetValue() == 3) std::thread([this] { source.SetValue(7); }).join();
        }
        CRangedParam source{0, 10, 5};
    } automation;
    automation.source.GetValueChangedEvent().Connect(&automation);

    CClockedTimers timers;
    CCaptureParamTimerProxy proxy(&automation.source, &timers);
    proxy.SetValue(3);
    EXPECT_EQ(proxy.GetValue(), 3);
    timers.Advance(50);
    EXPECT_EQ(proxy.GetValue(), 7);
}

} // namespace
} // namespace Vantor::DataModel::Objects
