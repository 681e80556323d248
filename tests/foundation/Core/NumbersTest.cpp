/*
 * Checks reading and writing of numbers while the process uses a decimal comma. The fixture holds
 * that locale during each test, so a conversion that followed it would stop at the point or write
 * a comma.
 */
#include "foundation/Core/CCharString.h"
#include "tests/foundation/CommaLocale.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace Vantor::Core {
namespace {

/// Hosts set the locale as they like; numbers must not care.
class Numbers : public testing::Test {
    CommaLocale locale_;
};

TEST_F(Numbers, ReadsWhatTheCLibraryReads) {
    double value = -1;
    // The result is the number of characters read. Null leaves the value alone, whereas text
    // without a number sets it to 0.
    EXPECT_EQ(StringToDouble(nullptr, value), 0);
    EXPECT_EQ(value, -1);
    // The leading space counts: one plus the five of "1.5e1" makes 6, and "dB" is left over.
    EXPECT_EQ(StringToDouble(" 1.5e1dB", value), 6);
    EXPECT_EQ(value, 15);
    EXPECT_EQ(StringToDouble("0x10", value), 4);
    EXPECT_EQ(value, 16);
    EXPECT_EQ(StringToDouble("-inf", value), 4);
    EXPECT_EQ(value, -HUGE_VAL);
    EXPECT_EQ(StringToDouble("px", value), 0);
    EXPECT_EQ(value, 0);

    int number = -1;
    EXPECT_EQ(StringToInt("-12px", number), 3);
    EXPECT_EQ(number, -12);
    EXPECT_TRUE(CCharString("FF8000").ToInt(number, 16));
    EXPECT_EQ(number, 0xFF8000);
    EXPECT_FALSE(CCharString("px").ToInt(number));
}

TEST_F(Numbers, WritesADecimalPoint) {
    char text[32];
    EXPECT_EQ(FormatText(text, sizeof text, "%.17g", 0.1), 19);
    EXPECT_STREQ(text, "0.10000000000000001");
    CCharString string;
    string.Format("%.2f %d", 1234.5, -1000000);
    EXPECT_STREQ(string, "1234.50 -1000000");
    // The smallest int has no positive counterpart, so simply negating it would overflow.
    IntToString(std::numeric_limits<int>::min(), string, false);
    EXPECT_STREQ(string, "-2147483648");
    IntToString(0, string, false);
    EXPECT_STREQ(string, "0");
}

} // namespace
} // namespace Vantor::Core
