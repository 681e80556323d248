/*
 * Pins down the formula language: which value a text has, which texts yield nothing, and how names
 * that are not known become parameters to be set later. The plain parse functions refuse unknown
 * names, while the parametrized ones list them through iterators that Names turns into sets. The
 * last test parses on four threads at once.
 */
#include "SkinEngine/Formula/ParseFormula.h"

#include "math/Constants.h"
#include "math/TBinaryFunction.h"
#include "math/TFunction.h"

#include <gtest/gtest.h>

#include <numbers>
#include <set>
#include <string>
#include <thread>
#include <vector>

using namespace Vantor::Math;

namespace {

struct ValueCase {
    const char* formula;
    double value;
};

using NameIterator = Vantor::Containers::IConstValueIterator<const char*>;

std::set<std::string> Names(std::unique_ptr<NameIterator> iterator) {
    // A new iterator stands at its end until First is called.
    EXPECT_TRUE(iterator->IsEnd());
    // The set sorts the names and merges equal ones, so the tests depend neither on the order of
    // the names nor on how often one is listed.
    std::set<std::string> names;
    for (iterator->First(); !iterator->IsEnd(); iterator->Next())
        names.insert(iterator->GetValue());
    return names;
}

} // namespace

TEST(ParseFormula, ConstantsHaveTheValueOfTheirFormula) {
    // Operators of equal rank group from the left, powers too: 2 ^ 3 ^ 2 is 8 ^ 2 = 64. A leading
    // minus binds tighter than a power, so -2 ^ 2 is 4. Comparisons yield 0 or 1 and can be
    // chained: 1 < 2 < 1 becomes 1 < 1, which is 0. round(2.5) must be 3 for its sum to be 3 + 1 -
    // 1.
    const ValueCase cases[] = {
        {"1 + 2 * 3", 7},
        {"(1 + 2) * 3", 9},
        {"1 - 2 - 3", -4},
        {"8 / 4 / 2", 1},
        {"2 ^ 3 ^ 2", 64},
        {"-2 ^ 2", 4},
        {"-(-2)", 2},
        {"7 % 3", 1},
        {"2 ^ 10", 1024},
        {"1 < 2 < 1", 0},
        {"1 = 1 and 2 <> 3", 1},
        {"1 == 2 or 2 != 2", 0},
        {"0 || 1 && 0", 0},
        {"2 >= 2", 1},
        {"2 <= 1", 0},
        {"not 0 and 1", 1},
        {"!(1 or 0)", 0},
        {"true + 1", 2},
        {"false", 0},
        {".5 + 1.25", 1.75},
        {"2 * pi", 6.283185307179586},
        {"sqrt(16)", 4},
        {"abs(-3)", 3},
        {"min(3, 4)", 3},
        {"max(3, 4)", 4},
        {"round(2.5) + floor(1.5) - ceil(0.5)", 3},
        {"exp(0) + log(1) + cos(0) + cosh(0) + sin(0) + sinh(0) + tan(0) + tanh(0)", 3},
        {"\t1\n+\r2\f", 3},
        // Characters that begin no token are skipped, and so is a string that never ends.
        {"1 + ~2", 3},
        {"\xe9 1", 1},
        {"1 + 2 'abc", 3},
    };
    for (const ValueCase& c : cases) {
        const auto constant = ParseConstantFormula(c.formula);
        ASSERT_TRUE(constant) << c.formula;
        EXPECT_EQ(constant->GetValue(), c.value) << c.formula;
    }
}

TEST(ParseFormula, WhatIsNoFormulaYieldsNothing) {
    // Signs cannot be stacked, so "--2" fails where "-(-2)" works, and there is no leading plus.
    // Names are case-sensitive. A complete string such as 'a' is refused, whereas one that never
    // ends is skipped, which leaves nothing of "'".
    const char* formulas[] = {
        nullptr,  "",         "   ",           "()",          "1 +",
        "1 2",    "(1 + 2",   "1 + 2)",        "--2",         "!!1",
        "not -1", "+1",       "2(3)",          "x",           "x * 2",
        "f(1)",   "Sqrt(16)", "TRUE",          "sin(1, 2)",   "min(1)",
        "f()",    "min(1,)",  "min(,1)",       "if(1, 2, 3)", "max(1, 2, 3, 4)",
        "'text'", "1 + 'a'",  "#1.1.2011#",    "1e3",         "5.",
        "'",      "'\\",      "1 + sin(2, 3)", "a & b",       "1.2.3"};
    for (const char* formula : formulas)
        EXPECT_FALSE(ParseConstantFormula(formula)) << formula;
}

TEST(ParseFormula, FunctionsKnowTheirVariable) {
    const auto function = ParseFunctionFormula("sin(2 * x) + 1", "x");
    ASSERT_TRUE(function);
    EXPECT_EQ(function->Evaluate(0.3), std::sin(2 * 0.3) + 1);

    // A dot is part of a name, so x.y is a single variable.
    EXPECT_EQ(ParseFunctionFormula("x.y ^ 2", "x.y")->Evaluate(3), 9);
    // The library's constant wins over a variable of the same name, or the result would be 1.
    EXPECT_EQ(ParseFunctionFormula("pi", "pi")->Evaluate(1), std::numbers::pi);
    // A name other than the variable is an error here. Only the parametrized functions make a
    // parameter of it.
    EXPECT_FALSE(ParseFunctionFormula("t ^ 2", "x"));
    EXPECT_FALSE(ParseFunctionFormula("x", nullptr));
}

TEST(ParseFormula, UnknownNumbersAreParameters) {
    const auto sum = ParseParametrizedConstantFormula("a + a * b.c");
    ASSERT_TRUE(sum);
    // Parameters are 0 until they are set, so this is 0 + 0 * 0.
    EXPECT_EQ(sum->GetFunction()->GetValue(), 0);
    EXPECT_EQ(Names(sum->NewParameterNameIterator()), (std::set<std::string>{"a", "b.c"}));
    EXPECT_TRUE(Names(sum->NewFunctionParameterNameIterator()).empty());

    EXPECT_TRUE(sum->SetParameter("a", 2));
    EXPECT_TRUE(sum->SetParameter("b.c", 3));
    // 2 + 2 * 3 is 8, so one call has set both places where a stands.
    EXPECT_EQ(sum->GetFunction()->GetValue(), 8);
    EXPECT_FALSE(sum->SetParameter("c", 1));
    EXPECT_FALSE(sum->SetParameter(nullptr, 1));

    const auto gain = ParseParametrizedFunctionFormula("x * gain", "x");
    ASSERT_TRUE(gain);
    EXPECT_EQ(Names(gain->NewParameterNameIterator()), std::set<std::string>{"gain"});
    EXPECT_TRUE(gain->SetParameter("gain", 2));
    EXPECT_EQ(gain->GetFunction()->Evaluate(3), 6);

    const auto surface = ParseParametrizedBinaryFunctionFormula("x - y", "x", "y");
    ASSERT_TRUE(surface);
    EXPECT_EQ(surface->GetFunction()->Evaluate(1, 3), -2);
    EXPECT_TRUE(Names(surface->NewParameterNameIterator()).empty());
    // With u and v as the variables, x and y are unknown names and become parameters.
    EXPECT_EQ(
        Names(
            ParseParametrizedBinaryFunctionFormula("x - y", "u", "v")->NewParameterNameIterator()),
        (std::set<std::string>{"x", "y"}));

    EXPECT_FALSE(ParseParametrizedConstantFormula("a + 'b'"));
    // A call with one or two arguments can become a parameter, but this one has three.
    EXPECT_FALSE(ParseParametrizedConstantFormula("if(a, 1, 2)"));
}

TEST(ParseFormula, UnknownCallsAreFunctionParameters) {
    const auto sum = ParseParametrizedConstantFormula("f(1) + f(2)");
    ASSERT_TRUE(sum);
    EXPECT_EQ(Names(sum->NewFunctionParameterNameIterator()), std::set<std::string>{"f"});
    // A function that is not set yet returns its argument, which gives 1 + 2.
    EXPECT_EQ(sum->GetFunction()->GetValue(), 3);
    EXPECT_TRUE(sum->SetFunctionParameter("f", CConstantFunction(5)));
    // Both calls now yield 5. With the square in its place, the sum is 1 + 4.
    EXPECT_EQ(sum->GetFunction()->GetValue(), 10);
    EXPECT_TRUE(
        sum->SetFunctionParameter("f", *TFunction<FunctionsLibrary::Square>::GetInstance()));
    EXPECT_EQ(sum->GetFunction()->GetValue(), 5);
    EXPECT_FALSE(sum->SetFunctionParameter("g", CConstantFunction(5)));
    // f is called with one argument, so there is no parameter of that name for two.
    EXPECT_FALSE(sum->SetBinaryFunctionParameter("f", CConstantBinaryFunction(5)));

    const auto merge = ParseParametrizedFunctionFormula("g(x, 3)", "x");
    ASSERT_TRUE(merge);
    // Until g is set, the call yields 2 for the arguments 1 and 3. With the difference it is 1 - 3
    // = -2.
    EXPECT_EQ(merge->GetFunction()->Evaluate(1), 2);
    EXPECT_TRUE(merge->SetBinaryFunctionParameter(
        "g", *TBinaryFunction<FunctionsLibrary::Difference>::GetInstance()));
    EXPECT_EQ(merge->GetFunction()->Evaluate(1), -2);
}

TEST(ParseFormula, OneNameCanBeAParameterOfEachKind) {
    // The number of arguments tells the three kinds apart: none, one and two.
    const auto all = ParseParametrizedConstantFormula("f + f(1) + f(1, 2)");
    ASSERT_TRUE(all);
    const std::set<std::string> name{"f"};
    EXPECT_EQ(Names(all->NewParameterNameIterator()), name);
    EXPECT_EQ(Names(all->NewFunctionParameterNameIterator()), name);
    EXPECT_EQ(Names(all->NewBinaryFunctionParameterNameIterator()), name);

    // Names of the library are free where the library does not use them.
    const auto library = ParseParametrizedConstantFormula("min(5) + min(5, 6) + sin + sin(0)");
    // The library's min takes two arguments, so min(5) is a parameter and min(5, 6) is not.
    // Likewise sin without a call is a parameter, while sin(0) belongs to the library.
    ASSERT_TRUE(library);
    EXPECT_EQ(Names(library->NewParameterNameIterator()), std::set<std::string>{"sin"});
    EXPECT_EQ(Names(library->NewFunctionParameterNameIterator()), std::set<std::string>{"min"});
    EXPECT_TRUE(Names(library->NewBinaryFunctionParameterNameIterator()).empty());
}

TEST(ParseFormulaThreads, ParseAtTheSameTime) {
    // The threads are joined when the vector is destroyed at the end of the test.
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([] {
            for (int k = 0; k < 50; ++k) {
                const auto function =
                    ParseParametrizedFunctionFormula("abs(-x) + f(max(a, 2))", "x");
                ASSERT_TRUE(function);
                // abs(-3) is 3. The parameter a is still 0, so max(a, 2) is 2, and f, not being
                // set, passes that on: 3 + 2 = 5.
                EXPECT_EQ(function->GetFunction()->Evaluate(3), 5);
            }
        });
}
