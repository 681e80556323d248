/*
 * Checks that the ring buffer rounds its size up to a power of two, which lets a mask wrap
 * positions, and that skipping writes zeros as it moves on.
 */
#include "dsp/Algorithm/CCircularAudioBuffer.h"

#include <gtest/gtest.h>

#include <numeric>

using Vantor::Audio::DSP::Algorithm::CCircularAudioBuffer;

namespace {

TEST(CCircularAudioBuffer, HasASizeOfAPowerOfTwo) {
    for (const auto& [count, size] : {std::pair{0, 0}, {1, 2}, {2, 2}, {1765, 2048}, {2048, 2048}})
        EXPECT_EQ(CCircularAudioBuffer(count).size, size) << count;

    CCircularAudioBuffer buffer(2048);
    // A smaller request keeps the 2048 entries, while 3000 grows them to 4096 with a mask of 4095.
    EXPECT_FALSE(buffer.Resize(1000));
    EXPECT_EQ(buffer.size, 2048);
    EXPECT_FALSE(buffer.Resize(3000));
    EXPECT_EQ(buffer.size, 4096);
    EXPECT_EQ(buffer.mask, 4095);
}

TEST(CCircularAudioBuffer, SkipsOverSilence) {
    struct {
        int count;
        float expected[4];
        int position;
    } const cases[] = {
        {0, {1, 2, 3, 4}, 3}, {2, {0, 2, 3, 0}, 1}, {4, {0, 0, 0, 0}, 3}, {5, {0, 0, 0, 0}, 0}};
    // From position 3, skipping 2 clears entries 3 and 0 and stops at (3 + 2) & 3 = 1. Skipping 5
    // clears everything.
    for (const auto& [count, expected, position] : cases) {
        SCOPED_TRACE(count);
        CCircularAudioBuffer buffer(4);
        std::iota(buffer.data.get(), buffer.data.get() + 4, 1.0f);
        buffer.position = 3;
        buffer.Skip(count);
        EXPECT_TRUE(std::equal(expected, expected + 4, buffer.data.get()));
        EXPECT_EQ(buffer.position, position);
    }
    CCircularAudioBuffer empty;
    empty.Skip(3);
    empty.Clear();
}

} // namespace
