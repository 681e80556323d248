/*
 * Puts an event provider under load from two threads. A steady listener is notified by both while
 * short-lived visitors come and go; then one thread sets a value while the other reads it. The
 * tests take no lock of their own, so their results hold only if the tested classes keep the
 * threads apart.
 */
#include "foundation/System/CMTEventProvider.h"

#include "foundation/Core/TCommand.h"
#include "foundation/Core/TValue.h"
#include "foundation/CoreUtilities/CCallbackHelper.h"

#include <gtest/gtest.h>

#include <thread>

namespace Vantor::System {
namespace {

struct Counter {
    void Count() { ++count; }
    int count = 0;
};

TEST(CMTEventProviderThreads, NotifiesWhileOthersConnectAndDisconnect) {
    CMTEventProvider event;
    Counter calls;
    Core::TCommand<Counter> listener(&calls, &Counter::Count);
    event.Connect(&listener);
    std::thread audio([&] {
        for (int i = 0; i < 2000; ++i)
            event.Notify();
    });
    for (int i = 0; i < 2000; ++i) {
        Counter visits;
        Core::TCommand<Counter> visitor(&visits, &Counter::Count);
        // The visitor dies with this scope: no call may reach it once it is disconnected.
        const CoreUtilities::CCallbackHelper connection(event, &visitor);
        event.Notify();
    }
    audio.join();
    // 2000 calls come from the audio thread and 2000 from this one. An increment lost because two
    // calls overlapped on the plain int would show here.
    EXPECT_EQ(calls.count, 4000);
}

TEST(CMTEventProviderThreads, ValuesAreReadWhileTheyChange) {
    Core::TValue<double, CMTEventProvider> sampleRate(0);
    std::thread host([&] {
        for (int i = 1; i <= 2000; ++i)
            sampleRate.SetValue(i);
    });
    double last = 0;
    while (last < 2000) {
        const double value = sampleRate.GetValue();
        ASSERT_GE(value, last);
        last = value;
        std::this_thread::yield();
    }
    host.join();
}

} // namespace
} // namespace Vantor::System
