/*
 * Checks that random numbers stay within their range and come near both of its ends.
 */
#include "foundation/Core/CRandomGenerator.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Vantor::Core {
namespace {

TEST(CRandomGenerator, FillsItsRange) {
    CRandomGenerator random;
    random.Seed();
    EXPECT_EQ(random.Uniform(3, 3), 3);
    // Both start at the opposite end, so the draws must move them outwards.
    double least = 1, most = -1;
    for (int i = 0; i < 1000; ++i) {
        const double value = random.Uniform(-1, 1);
        least = std::min(least, value);
        most = std::max(most, value);
    }
    EXPECT_GE(least, -1);
    EXPECT_LT(least, -0.9);
    EXPECT_LE(most, 1);
    EXPECT_GT(most, 0.9);
}

} // namespace
} // namespace Vantor::Core
