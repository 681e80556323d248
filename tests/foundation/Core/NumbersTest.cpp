#include "foundation/Core/CCharString.h"

#include <gtest/gtest.h>

#include <clocale>
#include <cmath>
#include <string>

namespace Vantor::Core {
namespace {

/// Any installed locale that writes a decimal comma; hosts on such systems set one.
class Numbers : public testing::Test {
protected:
    void SetUp() override {
        for (const char* name : {"de_DE.UTF-8", "fr_FR.UTF-8", "de_DE.utf8", "fr_FR.utf8"})
            if (std::setlocale(LC_ALL, name)) return;
    }
    void TearDown() override { std::setlocale(LC_ALL, "C"); }
};

TEST_F(Numbers, ReadsWhatTheCLibraryReads) {
    double value = -1;
    EXPECT_EQ(StringToDouble(nullptr, value), 0);
    EXPECT_EQ(value, -1);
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
}

} // namespace
} // namespace Vantor::Core
