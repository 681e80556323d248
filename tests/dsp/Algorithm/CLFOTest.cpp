/*
 * Checks an oscillator that reads one period from a table: how the table is filled, how rate and
 * phase become an increment and an offset in table entries, and how the position wraps.
 */
#include "dsp/Algorithm/CLFO.h"

#include <gtest/gtest.h>

using Vantor::Audio::DSP::Algorithm::CLFO;

namespace {

TEST(CLFO, FillsItsTable) {
    CLFO triangle(4096);
    triangle.FillTriangle();
    CLFO sine(4096);
    sine.FillSine(-1, 1);
    // A quarter of the period is 1024 entries, so the triangle moves by 1/1024 per entry.
    for (const auto& [index, value] : {std::pair{0, 0.0f},
                                       {512, 0.5f},
                                       {1024, 1.0f},
                                       {2048, 0.0f},
                                       {3072, -1.0f},
                                       {4095, -1.0f / 1024}})
        EXPECT_EQ(triangle.table.data[index], value) << index;
    for (const auto& [index, value] :
         {std::pair{0, 0.0f}, {1024, 1.0f}, {2048, 0.0f}, {3072, -1.0f}})
        EXPECT_NEAR(sine.table.data[index], value, 1e-6) << index;

    CLFO tiny(2);
    tiny.FillTriangle();
    EXPECT_EQ(tiny.table.data[1], 0);
}

TEST(CLFO, MovesThroughItsTable) {
    CLFO lfo(4096);
    lfo.FillTriangle();
    lfo.SetRateAndPhase({1, 0.25f}, 48000);
    EXPECT_DOUBLE_EQ(lfo.increment, 4096 / 48000.0);
    // A quarter of a period is 0.25 * 4096 = 1024 entries.
    EXPECT_EQ(lfo.offset, 1024);
    lfo.SetRateAndPhase({2, 0}, 0);
    EXPECT_EQ(lfo.offset, 1024) << "no sample rate, no change";

    lfo.phase = 10000.5;
    lfo.Wrap();
    // Two whole tables come off: 10000.5 - 2 * 4096 = 1808.5.
    EXPECT_EQ(lfo.phase, 1808.5);
    // Skip() counts table entries, not samples, so a whole table plus 10 moves the phase by 10.
    lfo.Skip(4096 + 10);
    EXPECT_EQ(lfo.phase, 1818.5);

    // A position before the table's start is extrapolated from its first entries.
    lfo.phase = 0;
    lfo.offset = -0.25f;
    EXPECT_EQ(lfo.Read(), -0.25f / 1024);
}

} // namespace
