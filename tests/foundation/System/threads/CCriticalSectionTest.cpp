/*
 * Checks from a second thread when a lock can be taken. One test nests locks within their owner;
 * the other polls a flag without the lock and takes the lock for the data that goes with it.
 */
#include "foundation/Core/CAutoLock.h"
#include "foundation/System/threads/CLockableBool.h"

#include <gtest/gtest.h>

#include <future>
#include <thread>

namespace Vantor::System {
namespace {

bool IsFreeForOthers(CCriticalSection& lock) {
    // Asks on another thread, because the lock lets its owner in again and TryLock would succeed
    // for the holder.
    return std::async(std::launch::async,
                      [&lock] {
                          if (!lock.TryLock()) return false;
                          lock.Unlock();
                          return true;
                      })
        .get();
}

TEST(CCriticalSectionThreads, ItsOwnerTakesItAgain) {
    CCriticalSection lock;
    {
        const Core::CAutoLock outer(lock);
        EXPECT_TRUE(lock.TryLock());
        EXPECT_FALSE(IsFreeForOthers(lock));
        // Two takes need two releases: after this one the outer lock still keeps others out.
        lock.Unlock();
        EXPECT_FALSE(IsFreeForOthers(lock));
    }
    EXPECT_TRUE(IsFreeForOthers(lock));
}

TEST(CLockableBoolThreads, ItsFlagIsReadWithoutTheLock) {
    CLockableBool isProcessing(true);
    int blocks = 0;
    std::thread audio([&] {
        for (int i = 0; i < 1000; ++i) {
            const Core::CAutoLock lock(isProcessing);
            ++blocks;
        }
        const Core::CAutoLock lock(isProcessing);
        isProcessing.SetValue(false);
    });
    while (isProcessing.GetValue())
        std::this_thread::yield();
    {
        // The flag is cleared under the lock, so taking the lock here waits until the writer has
        // let go of it.
        const Core::CAutoLock lock(isProcessing);
        EXPECT_EQ(blocks, 1000);
    }
    audio.join();
}

} // namespace
} // namespace Vantor::System
