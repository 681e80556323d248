/*
 * Checks how a dynamic array trades memory for copying: when Resize takes a new block, when it
 * gives capacity back, and whether the elements survive. The first two tests follow the capacity
 * from one Resize to the next, the last one follows the elements. The flag passed to Resize
 * permits it to release spare capacity.
 */
#include "foundation/Core/TDynamicVector.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace Vantor::Core {
namespace {

TEST(TDynamicVector, TextBuffersGrowByHalf) {
    TDynamicVector<char, CExpGrowthStrategy, TMemoryCopier> buffer;
    std::vector<int> capacities;
    for (int size = 1; size <= 73; ++size) {
        buffer.Resize(size, false);
        if (capacities.empty() || capacities.back() != buffer.GetCapacity())
            capacities.push_back(buffer.GetCapacity());
    }
    // Half as much again, rounded up to a multiple of four: 12 becomes 18 and so 20, 20 becomes 30
    // and so 32.
    EXPECT_EQ(capacities, (std::vector{4, 8, 12, 20, 32, 48, 72, 108}));
}

TEST(TDynamicVector, GivesMemoryBackOnlyWhenAskedAndWorthIt) {
    struct {
        int size;
        bool freeExtra;
        int capacity;
    } const cases[] = {
        {14, true, 20}, {10, false, 20}, {10, true, 12}, {0, false, 12}, {0, true, 0}};
    TDynamicVector<char, CExpGrowthStrategy, TMemoryCopier> buffer(20);
    // The rows share one buffer, so each starts from the capacity that the row before it left.
    // Their order matters.
    for (const auto& c : cases) {
        buffer.Resize(c.size, c.freeExtra);
        EXPECT_EQ(buffer.GetCapacity(), c.capacity) << c.size;
    }
    EXPECT_EQ(buffer.GetData(), nullptr);

    TDynamicVector<int> table(10);
    // One spare element is not worth giving back, two are.
    table.Resize(9, true);
    EXPECT_EQ(table.GetCapacity(), 10);
    table.Resize(8, true);
    EXPECT_EQ(table.GetCapacity(), 8);
}

TEST(TDynamicVector, KeepsItsContentsWhereTheBaseDoesNot) {
    TDynamicVector<std::string> kept(2);
    kept[0] = "a";
    kept[1] = "b";
    kept.Resize(5, true);
    EXPECT_EQ(kept[1], "b");
    EXPECT_EQ(kept[4], "");
    const TDynamicVector<std::string> copy(kept);
    kept.Resize(1, true);
    EXPECT_EQ(kept[0], "a");
    EXPECT_EQ(copy[1], "b");
    kept = copy;
    EXPECT_EQ(kept.GetSize(), 5);
    EXPECT_EQ(kept[1], "b");

    TNCDynamicVector<std::string> lost(2);
    lost[0] = "a";
    lost.Resize(1, true);
    // Shrinking by one leaves "a" in place, while growing to nine yields fresh, empty elements.
    EXPECT_EQ(lost[0], "a");
    lost.Resize(9, true);
    EXPECT_EQ(lost[0], "");
}

} // namespace
} // namespace Vantor::Core
