/*
 * Checks the scalar math functions against tables of arguments and expected results. Each row
 * carries a name for the failure message, a pointer to the function, its arguments and the result,
 * and a loop calls through the pointer and passes the outcome to Same, which compares bits.
 * Results that cannot be exact are compared with a small tolerance in separate tests.
 */
#include "math/FunctionsLibrary.h"

#include <gtest/gtest.h>

#include <bit>
#include <cstdint>
#include <limits>

using namespace Vantor::Math::FunctionsLibrary;

namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();

// Tells the zeros apart and takes every NaN for the same.
bool Same(double a, double b) {
    // Plain == would not do here: it calls 0.0 and -0.0 equal and no NaN equal to itself. NaNs
    // need the first clause because their bits may differ in sign and payload.
    return (std::isnan(a) && std::isnan(b)) ||
           std::bit_cast<std::uint64_t>(a) == std::bit_cast<std::uint64_t>(b);
}

struct UnaryCase {
    const char* name;
    double (*function)(double);
    double x;
    double result;
};

struct BinaryCase {
    const char* name;
    double (*function)(double, double);
    double x;
    double y;
    double result;
};

} // namespace

TEST(FunctionsLibrary, FunctionsOfOneVariableGiveExactResults) {
    // Some rows fix edge behaviour. SquareRoot gives 0 for negative input instead of NaN. Round
    // takes halves away from zero, so -2.5 gives -3, and returns a positive zero for -0.3.
    // 0.49999999999999994 gives 1 because adding 0.5 already rounds to 1.0 in a double. At 0x1p52
    // + 1 doubles are 1 apart, so adding 0.5 would end on the next even number; the row demands
    // the argument back unchanged.
    const UnaryCase cases[] = {
        {"Identity", Identity, -0.0, -0.0},
        {"Negate", Negate, 0, -0.0},
        {"Not", Not, -0.0, 1},
        {"Not", Not, 0.001, 0},
        {"Not", Not, -5, 0},
        {"Abs", Abs, -0.0, 0},
        {"Abs", Abs, -3.5, 3.5},
        {"Square", Square, -3, 9},
        {"SquareRoot", SquareRoot, 4, 2},
        {"SquareRoot", SquareRoot, -4, 0},
        {"SquareRoot", SquareRoot, -0.0, 0},
        {"Log", Log, 0, -kInfinity},
        {"Log", Log, -1, kNaN},
        {"Floor", Floor, -1.5, -2},
        {"Ceil", Ceil, 1.25, 2},
        {"TodB", TodB, 1, 0},
        {"TodB", TodB, 10, 20},
        {"TodB", TodB, 0, -kInfinity},
        {"FromdB", FromdB, 0, 1},
        {"FromdB", FromdB, 20, 10},
        {"NormLog", NormLog, -1, -kInfinity},
        {"NormLog", NormLog, -2, kNaN},
        {"NormExp", NormExp, 0, 0},
        {"NormExp1", NormExp1, 0, 0},
        {"NormExp2", NormExp2, 0, 0},
        {"NormExp3", NormExp3, 0, 0},
        {"NormLog", NormLog, 0, 0},
        {"NormLog1", NormLog1, 0, 0},
        {"NormLog2", NormLog2, 0, 0},
        {"NormLog3", NormLog3, 0, 0},
        {"Round", Round, 2.5, 3},
        {"Round", Round, -2.5, -3},
        {"Round", Round, 0.5, 1},
        {"Round", Round, -0.3, 0},
        {"Round", Round, 0.49999999999999994, 1},
        {"Round", Round, 2147483646.5, 2147483647},
        {"Round", Round, -1e10 - 0.5, -1e10 - 1},
        {"Round", Round, 0x1p52 + 1, 0x1p52 + 1},
        {"Round", Round, 1e300, 1e300},
        {"Round", Round, -kInfinity, -kInfinity},
        {"Round", Round, kNaN, kNaN},
    };
    for (const UnaryCase& c : cases)
        EXPECT_TRUE(Same(c.function(c.x), c.result))
            << c.name << "(" << c.x << ") = " << c.function(c.x);
}

TEST(FunctionsLibrary, CurvesPassThroughTheirKnownPoints) {
    // The tolerance is a few units in the last place of a double near 6. EXPECT_DOUBLE_EQ below
    // allows four such units.
    EXPECT_NEAR(TodB(0.5), -6.02059991327962, 5e-15);
    EXPECT_DOUBLE_EQ(FromdB(-6), 0.501187233627272);
    EXPECT_DOUBLE_EQ(NormExp2(0.5), 0.0904987562112089);
    EXPECT_DOUBLE_EQ(NormLog2(0.5), 0.851944303160992);

    double (*const pairs[][2])(double) = {
        {NormExp, NormLog}, {NormExp1, NormLog1}, {NormExp2, NormLog2}, {NormExp3, NormLog3}};
    // With the zero rows of the table above, this pins both ends of each curve: 0 stays 0 and 1
    // stays 1. The last check shows that the logarithm undoes its exponential in between.
    for (const auto& [exponential, logarithm] : pairs) {
        EXPECT_DOUBLE_EQ(exponential(1), 1);
        EXPECT_DOUBLE_EQ(logarithm(1), 1);
        EXPECT_DOUBLE_EQ(logarithm(exponential(0.5)), 0.5);
    }
}

TEST(FunctionsLibrary, FunctionsOfTwoVariablesGiveExactResults) {
    // Equality is exact, so 0.1 + 0.2 differs from 0.3. Modulo drops the fractions of both
    // operands first: 7.9 and 3.2 become 7 and 3 and give 1. The sign follows the dividend, a zero
    // result is positive, and a divisor such as 0.9 that truncates to 0 gives 0. The rows with
    // -2147483648 and -1, 1e10 and 1e300 cover operands whose quotient or value does not fit a
    // 32-bit integer.
    const BinaryCase cases[] = {
        {"Difference", Difference, 2, 5, -3},
        {"Division", Division, 1, 0, kInfinity},
        {"Division", Division, 0, 0, kNaN},
        {"Power", Power, 2, 10, 1024},
        {"Average", Average, 1, 2, 1.5},
        {"Distance", Distance, 1, 4, 3},
        {"Module", Module, 3, 4, 5},
        {"Module", Module, 1e200, 1e200, kInfinity},
        {"Min", Min, 1, 2, 1},
        {"Min", Min, 2, 1, 1},
        {"Max", Max, -1, -2, -1},
        {"Max", Max, -2, -1, -1},
        {"Equality", Equality, 0.1 + 0.2, 0.3, 0},
        {"NotEqual", NotEqual, 0, -0.0, 0},
        {"LowerThan", LowerThan, 1, 1, 0},
        {"LowerThanEqual", LowerThanEqual, 1, 1, 1},
        {"GreaterThan", GreaterThan, 1, 1, 0},
        {"GreaterThanEqual", GreaterThanEqual, 1, 1, 1},
        {"And", And, 2, -3, 1},
        {"And", And, 0, 5, 0},
        {"And", And, 5, 0, 0},
        {"Or", Or, -0.0, 0, 0},
        {"Or", Or, 0, -0.5, 1},
        {"X", X, 2, 3, 2},
        {"Y", Y, 2, 3, 3},
        {"Modulo", Modulo, 7.9, 3.2, 1},
        {"Modulo", Modulo, -7, 3, -1},
        {"Modulo", Modulo, 7, -3, 1},
        {"Modulo", Modulo, -0.5, 2, 0},
        {"Modulo", Modulo, -6, 3, 0},
        {"Modulo", Modulo, 5, 0.9, 0},
        {"Modulo", Modulo, -2147483648.0, -1, 0},
        {"Modulo", Modulo, 1e10, 3, 1},
        {"Modulo", Modulo, 7, 1e300, 7},
        {"Modulo", Modulo, kNaN, 2, kNaN},
        {"Modulo", Modulo, kInfinity, 2, kNaN},
    };
    for (const BinaryCase& c : cases)
        EXPECT_TRUE(Same(c.function(c.x, c.y), c.result))
            << c.name << "(" << c.x << ", " << c.y << ") = " << c.function(c.x, c.y);
}

TEST(FunctionsLibrary, RangesAreConvertedWithoutDividingByZero) {
    EXPECT_EQ(Normalize(5, 0, 10), 0.5);
    // An empty range must still give a finite number: here 5 - 3 = 2, the distance from the lower
    // end.
    EXPECT_EQ(Normalize(5, 3, 3), 2);
    EXPECT_EQ(Denormalize(0.5, 0, 10), 5);
}
