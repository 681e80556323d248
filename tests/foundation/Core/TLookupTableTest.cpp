/*
 * Checks two containers of numbers at their edges: a table that interpolates between evenly spaced
 * samples, and a ring buffer that overwrites its oldest values.
 */
#include "foundation/Core/TLookupTable.h"

#include "foundation/Core/TCircularBuffer.h"

#include <gtest/gtest.h>

#include <cmath>

namespace Vantor::Core {
namespace {

using Table = TLookupTable<double, TLinearInterpolator<double, double>>;

TEST(TLookupTable, InterpolatesBetweenSamplesAndClampsBeyondThem) {
    // Eleven samples from -5 to 5 lie 1 apart. So 2.25 is a quarter of the way from 4 to 9 and
    // gives 5.25, not the true square 5.0625.
    const Table squares(
        11, [](double x) { return x * x; }, -5, 5);
    EXPECT_DOUBLE_EQ(squares.Lookup(-3), 9);
    EXPECT_DOUBLE_EQ(squares.Lookup(2.25), 4 + 0.25 * 5);
    EXPECT_EQ(squares.Lookup(5), 25);
    EXPECT_EQ(squares.Lookup(HUGE_VAL), 25);
    EXPECT_EQ(squares.Lookup(-99), 25);
    // NaN fails every ordered comparison, yet the lookup must still end on a sample.
    EXPECT_EQ(squares.Lookup(std::nan("")), squares.Lookup(-5));
}

TEST(TLookupTable, ReadsOneSampleOfAnEmptyRange) {
    // Both limits are 2, so the range has no width to divide by.
    const Table table(
        4, [](double x) { return x; }, 2, 2);
    for (const double x : {0.0, 2.0, 9.0})
        EXPECT_EQ(table.Lookup(x), 2);
}

TEST(TCircularBuffer, HasAPowerOfTwoSize) {
    // Requests are rounded up to a power of two and held between 1 and 1 << 26. A request of 1
    // gives 2, although 1 is a power of two itself.
    const int cases[][2] = {{-1, 1}, {0x7fffffff, 1 << 26}, {0, 1}, {1, 2}, {2, 2}, {3, 4}, {4, 4},
                            {5, 8},  {1000, 1024}};
    for (const auto& [request, size] : cases)
        EXPECT_EQ(TCircularBuffer<float>(request).GetCount(), size) << request;
}

TEST(TCircularBuffer, KeepsTheNewestValues) {
    TCircularBuffer<float> buffer(2);
    buffer.SetCount(7);
    buffer.Fill(0);
    for (int i = 1; i <= 10; ++i)
        buffer.Write(static_cast<float>(i));
    // The 7 was already rounded up to 8, so this asks for the present size and must keep the
    // values. Ten writes into eight places leave 3 to 10, and index 0 is the newest.
    buffer.SetCount(8);
    EXPECT_EQ(buffer.Read(0), 10);
    EXPECT_EQ(buffer.Read(7), 3);
}

} // namespace
} // namespace Vantor::Core
