/*
 * Lets one thread fire events or set values while another connects, disconnects or reads. The
 * listeners are lambdas that add to plain ints, so a right total needs their calls to come one at
 * a time.
 */
#include "foundation/System/threads/CMTEventProvider.h"

#include "foundation/Core/values/TValue.h"
#include "foundation/CoreUtilities/CCallbackHelper.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

#include <thread>

namespace Vantor::System {
namespace {

TEST(CMTEventProviderThreads, NotifiesWhileOthersConnectAndDisconnect) {
    CMTEventProvider event;
    int calls = 0;
    CLambda listener([&] { ++calls; });
    event.Connect(&listener);
    std::thread audio([&] {
        for (int i = 0; i < 2000; ++i)
            event.Notify();
    });
    for (int i = 0; i < 2000; ++i) {
        // The connection below is declared last and thus destroyed first, while the visitor and
        // this count still exist. The audio thread may call the visitor too, so the number of
        // visits is not fixed.
        int visits = 0;
        CLambda visitor([&] { ++visits; });
        // The visitor dies with this scope: no call may reach it once it is disconnected.
        const CoreUtilities::CCallbackHelper connection(event, &visitor);
        event.Notify();
    }
    audio.join();
    EXPECT_EQ(calls, 4000);
}

TEST(CMTEventProviderThreads, ValuesAreReadWhileTheyChange) {
    Core::TValue<double, CMTEventProvider> sampleRate(0);
    std::thread host([&] {
        for (int i = 1; i <= 2000; ++i)
            sampleRate.SetValue(i);
    });
    double last = 0;
    // The reader may skip values but must not see one fall back. The last value set is 2000, which
    // ends the loop.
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
