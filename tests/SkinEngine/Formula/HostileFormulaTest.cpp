#include "SkinEngine/Formula/ParseFormula.h"

#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/TypedObjects.h"

#include <gtest/gtest.h>

#include <cstring>
#include <functional>
#include <pthread.h>
#include <string>

using namespace Vantor::Math;
using namespace Vantor::Serialization;

namespace {

std::string Repeat(const char* text, int count) {
    std::string result;
    for (int i = 0; i < count; ++i)
        result += text;
    return result;
}

/// Runs the work on a thread with as little stack as hosts give theirs.
void RunOnSmallStack(std::function<void()> work) {
    pthread_attr_t attributes;
    pthread_attr_init(&attributes);
    pthread_attr_setstacksize(&attributes, 512 * 1024);
    const auto run = [](void* work) -> void* {
        (*static_cast<std::function<void()>*>(work))();
        return nullptr;
    };
    pthread_t thread;
    ASSERT_EQ(pthread_create(&thread, &attributes, run, &work), 0);
    pthread_join(thread, nullptr);
    pthread_attr_destroy(&attributes);
}

} // namespace

TEST(HostileFormula, DeepFormulasWorkOrYieldNothing) {
    struct SCase {
        const char* open;
        const char* close;
        int deepest;
    };
    const SCase cases[] = {{"(", ")", 100},
                           {"abs(", ")", 100},
                           {"f(1, ", ")", 100},
                           {"-(1 * ", ")", 100},
                           {"1 + ", "", 255}};
    RunOnSmallStack([&] {
        for (const SCase& c : cases) {
            for (int depth : {c.deepest, c.deepest + 1, 5000}) {
                const std::string formula = Repeat(c.open, depth) + "x" + Repeat(c.close, depth);
                const auto result = ParseParametrizedFunctionFormula(formula.c_str(), "x");
                EXPECT_EQ(result != nullptr, depth == c.deepest) << c.open << depth;
                if (!result) continue;
                const std::unique_ptr<IFunction> clone(result->GetFunction()->Clone());
                EXPECT_EQ(clone->Evaluate(1), result->GetFunction()->Evaluate(1));

                CMemDataObject stream;
                EXPECT_TRUE(stream.WriteObject("function", CTypeSerializer(clone.get())));
                IFunction* stored = nullptr;
                TRuntimeDeSerializer<IFunction> reader(stored);
                EXPECT_TRUE(stream.ReadObject("function", reader));
                const std::unique_ptr<IFunction> owner(stored);
            }
        }
    });
}

TEST(HostileFormula, CallsWithoutMeaningAreTriedOnce) {
    const std::string formula = Repeat("abs(", 60) + "'a'" + Repeat(")", 60);
    EXPECT_FALSE(ParseParametrizedConstantFormula(formula.c_str()));
}

TEST(HostileFormula, LongTextEndsSoon) {
    for (const char* part : {"~", "1+", "((", ")(", "'\\x", "# ", "+ ", "1 + (2 ) ) , f( "})
        for (int length : {16000, 4'000'000}) {
            const int count = length / static_cast<int>(std::strlen(part));
            EXPECT_FALSE(ParseConstantFormula(Repeat(part, count).c_str())) << part;
        }
}
