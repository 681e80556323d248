#pragma once

#include <chrono>
#include <thread>

/// Waits for what another thread brings about; false when it has not come after half a minute.
template <typename Condition>
bool Eventually(Condition condition) {
    for (int i = 0; i < 6000; ++i) {
        if (condition()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    return false;
}
