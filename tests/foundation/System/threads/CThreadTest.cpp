/*
 * Raises signals in a CThread and in the test's own thread and records what the handler hears:
 * SIGFPE gets through in both, but SIGUSR1 is not heard from inside the CThread.
 */
#include "foundation/System/threads/CThread.h"
#include "foundation/System/threads/Events.h"

#include <gtest/gtest.h>

#include <atomic>
#include <csignal>
#include <utility>

namespace Vantor::System {
namespace {

std::atomic<int> heard;

void Raise(void* signal) {
    std::raise(*static_cast<int*>(signal));
}

TEST(CThread, HearsOnlyOfItsOwnFaults) {
    for (auto [signal, expected] : {std::pair{SIGFPE, SIGFPE}, {SIGUSR1, 0}}) {
        const auto previous = std::signal(signal, [](int caught) { heard = caught; });
        CThread thread(Raise, &signal, true);
        thread.Join(kForever);
        // Reads and clears in one step, so the next check starts from 0.
        EXPECT_EQ(heard.exchange(0), expected);
        std::raise(signal);
        EXPECT_EQ(heard.exchange(0), signal) << "the host's thread is as it was";
        std::signal(signal, previous);
    }
}

} // namespace
} // namespace Vantor::System
