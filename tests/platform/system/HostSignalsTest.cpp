#include "platform/system/HostSignals.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

namespace {

std::atomic<int> heard;

TEST(HostSignals, AThreadHearsOnlyOfItsOwnFaults) {
    for (const auto& [signal, expected] : {std::pair{SIGFPE, SIGFPE}, {SIGUSR1, 0}}) {
        const auto previous = std::signal(signal, [](int caught) { heard = caught; });
        std::thread thread;
        {
            const platform::LeaveSignalsToHost signals;
            thread = std::thread([signal = signal] { std::raise(signal); });
        }
        thread.join();
        EXPECT_EQ(heard.exchange(0), expected);
        std::raise(signal);
        EXPECT_EQ(heard.exchange(0), signal) << "the host's thread is as it was";
        std::signal(signal, previous);
    }
}

} // namespace
