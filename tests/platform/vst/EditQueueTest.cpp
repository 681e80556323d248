#include "platform/vst/EditQueue.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <ranges>
#include <thread>
#include <vector>

namespace {

TEST(EditQueueThreads, HandOverEveryEditInOrder) {
    platform::EditQueue queue;
    constexpr int kEdits = 10'000;
    std::thread editor([&] {
        for (int i = 0; i < kEdits; ++i)
            queue.Add({audioMasterAutomate, i});
    });
    std::vector<int> told;
    while (told.size() < kEdits)
        for (const auto& edit : queue.TakeAll())
            told.push_back(edit.index);
    editor.join();
    EXPECT_TRUE(std::ranges::equal(told, std::views::iota(0, kEdits)));
}

} // namespace
