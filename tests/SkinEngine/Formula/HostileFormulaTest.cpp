/*
 * Feeds the formula parser very deep, very long and senseless texts, and expects it to refuse them
 * or to yield functions that work. IsUsable takes each function through cloning, evaluation,
 * storing and reading back. Where depth matters, RunOnSmallStack carries the work, so that
 * recursion without a limit would overflow there.
 */
#include "SkinEngine/Formula/ParseFormula.h"
#include "foundation/Serialization/TypedObjects.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "tests/Repeat.h"

#include <gtest/gtest.h>
#include <pthread.h>

#include <cstring>
#include <functional>
#include <string>

using namespace Vantor::Math;
using namespace Vantor::Serialization;

namespace {

/// Runs the work on a thread with as little stack as hosts give theirs.
void RunOnSmallStack(std::function<void()> work) {
    pthread_attr_t attributes;
    pthread_attr_init(&attributes);
    pthread_attr_setstacksize(&attributes, 512 * 1024);
    // A thread starts with a bare pointer, so the work goes over by its address. That stays valid
    // because the join below comes before the parameter ends.
    const auto run = [](void* work) -> void* {
        (*static_cast<std::function<void()>*>(work))();
        return nullptr;
    };
    pthread_t thread;
    ASSERT_EQ(pthread_create(&thread, &attributes, run, &work), 0);
    pthread_join(thread, nullptr);
    pthread_attr_destroy(&attributes);
}

/// Whether the formula yields a function, which then must survive all that is done to functions.
bool IsUsable(const std::string& formula) {
    const auto result = ParseParametrizedFunctionFormula(formula.c_str(), "x");
    if (!result) return false;
    const std::unique_ptr<IFunction> clone(result->GetFunction()->Clone());
    const double value = result->GetFunction()->Evaluate(1);
    // The comparison is exact, and a NaN would fail it, since it equals nothing.
    EXPECT_EQ(clone->Evaluate(1), value);

    CXmlDataObject document("Preset");
    EXPECT_TRUE(document.WriteObject("function", CTypeSerializer(clone.get())));
    const bool isStored = document.IsComplete();
    Vantor::Core::CCharString text;
    EXPECT_TRUE(document.Print(text));
    EXPECT_TRUE(document.Parse(text, text.GetLength()));
    // Only a formula of more than 320 characters may be too much to store. Even then the document
    // must have been printed and parsed again.
    EXPECT_TRUE(isStored || formula.size() > 320);
    if (!isStored) return true;
    IFunction* stored = nullptr;
    TRuntimeDeSerializer<IFunction> reader(stored);
    EXPECT_TRUE(document.ReadObject("function", reader));
    // Owns what the reader has made, and stays null if it has made nothing.
    const std::unique_ptr<IFunction> owner(stored);
    EXPECT_TRUE(stored && stored->Evaluate(1) == value);
    return true;
}

} // namespace

TEST(HostileFormula, DeepFormulasAreSafeOrYieldNothing) {
    const char* const nestings[][2] = {
        {"(", ")"}, {"abs(", ")"}, {"f(1, ", ")"}, {"-(1 * ", ")"}, {"1 + ", ""}};
    RunOnSmallStack([&] {
        for (const auto& [open, close] : nestings) {
            SCOPED_TRACE(open);
            int depth = 1;
            while (IsUsable(Repeat(open, depth) + "x" + Repeat(close, depth)))
                depth += depth / 8 + 5;
            EXPECT_GT(depth, 30);
            EXPECT_FALSE(IsUsable(Repeat(open, 1000) + "x" + Repeat(close, 1000)));
        }
        EXPECT_TRUE(IsUsable(Repeat("1 + ", 450) + "x"));
        EXPECT_TRUE(IsUsable(Repeat("abs(", 60) + "x" + Repeat(")", 60)));
    });
}

TEST(HostileFormula, LongSumsAreConstants) {
    RunOnSmallStack([] {
        const auto sum = ParseConstantFormula((Repeat("1 + ", 450) + "1").c_str());
        ASSERT_TRUE(sum);
        const std::unique_ptr<IConstant> clone(sum->Clone());
        EXPECT_EQ(clone->GetValue(), 451);
        EXPECT_FALSE(ParseConstantFormula((Repeat("1+", 4000) + "1").c_str()));
    });
}

TEST(HostileFormula, CallsWithoutMeaningAreTriedOnce) {
    // The same 60 levels around x are accepted above, so it is the text inside that is refused. A
    // parser that tried each argument twice would need 2^60 attempts and never finish.
    const std::string formula = Repeat("abs(", 60) + "'a'" + Repeat(")", 60);
    EXPECT_FALSE(ParseParametrizedConstantFormula(formula.c_str()));
}

TEST(HostileFormula, LongTextEndsSoon) {
    for (const char* part : {"~", "1+", "((", ")(", "'\\x", "# ", "+ ", "1 + (2 ) ) , f( "})
        for (int length : {16000, 4'000'000}) {
            // Makes all texts about equally long: "1+" comes 8000 times for 16000 characters. No
            // time is measured, the test just has to end.
            const int count = length / static_cast<int>(std::strlen(part));
            EXPECT_FALSE(ParseConstantFormula(Repeat(part, count).c_str())) << part;
        }
}
