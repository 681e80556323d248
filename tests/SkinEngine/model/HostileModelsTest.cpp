// Models that would take for ever, or all the stack or memory, if they ran as they are written.

#include "math/CFunctionSize.h"
#include "math/IFunction.h"
#include "tests/SkinEngine/model/ModelFile.h"

using namespace Vantor;
using namespace Vantor::AppEngine;
using namespace Vantor::DataModel::Objects;

namespace {

/// The element for 1, 2, 3 and so on, with "#" for its number and "@" for the one before.
std::string Chain(int count, std::string_view element) {
    // Counting starts at 1, so "@" in the first element becomes 0 and names an object of kStart.
    // Chain(2, "c@;") gives "c0;c1;". An element without "#" or "@" is simply repeated.
    std::string text;
    for (int i = 1; i <= count; ++i)
        for (const char c : element)
            text += c == '#'   ? std::to_string(i)
                    : c == '@' ? std::to_string(i - 1)
                               : std::string{c};
    return text;
}

struct Case {
    const char* name;
    int count;
    const char* element;
};

// GoogleTest appends this to the test's name, so a case's name must be unique and made of letters
// and digits.
std::string NameOf(const testing::TestParamInfo<Case>& info) {
    return info.param.name;
}

// GoogleTest finds this by its argument's type and prints the name instead of the raw bytes of the
// struct.
void PrintTo(const Case& c, std::ostream* out) {
    *out << c.name;
}

// Holds the objects numbered 0 that the first element of a chain refers to. The high maximum of p0
// leaves room for values that grow along a chain.
const std::string kStart = "<PARAM id='p0' max='1e9'/><CURVE id='c0' formula='x+p0'/>"
                           "<SURFACE id='f' formula='x+y'/><STRING id='s0' default='text'/>"
                           "<PARAM id='one' default='1'/>";

struct HostileChains : testing::TestWithParam<Case>, ModelFile {};
struct HostileModels : testing::Test, ModelFile {};

} // namespace

// The result of Load is ignored on purpose: a chain may load in full or be stopped while linking,
// but it has to come to an end.
TEST_P(HostileChains, EndAndLeaveTheRestRunning) {
    // The link from a to b stands outside the chain and shows at the end whether the rest of the
    // model still works.
    Load(kStart + "<PARAM id='a'/><PARAM id='b'/><PARAM_LINK from='a' to='b'/>" +
         Chain(GetParam().count, GetParam().element));
    const std::string faults = Faults(log);
    EXPECT_TRUE(faults.empty() || faults.starts_with("E: Linking stopped")) << faults;

    auto& start = Find<ICaptureParam>("p0");
    start.BeginCapture();
    start.SetValue(1);
    start.EndCapture();
    // Only the chains of parameters can have a p60. Reading it has to return, and the end of the
    // capture of p0 must have reached it too.
    if (const std::string last = "p" + std::to_string(GetParam().count); Has(last.c_str())) {
        Get(last.c_str());
        EXPECT_FALSE(Find<IConstCaptureParam>(last.c_str()).IsCaptured());
    }
    Set("a", 1);
    EXPECT_EQ(Get("b"), 1);
}

// Each object depends on the one before it twice, so following every path through 60 steps would
// take 2^60, about 10^18, visits.
INSTANTIATE_TEST_SUITE_P(
    , HostileChains,
    testing::Values(
        Case{"DoublingCurveFormulas", 60, "<CURVE id='c#' formula='c@(c@(x))'/>"},
        Case{"DoublingCurveLinks", 60, "<CURVE id='c#'/><CURVE_MULTI_LINK from='c@;c@' to='c#'/>"},
        Case{"DoublingTexts", 60, "<STRING id='s#'/><STRING_MULTI_LINK from='s@;s@' to='s#'/>"},
        Case{"DoublingChangesOfFormulas", 60,
             "<PARAM id='q#' formula='p@'/><PARAM id='p#' formula='p@+q#'/>"},
        Case{"DoublingChangesOfLinks", 60,
             "<PARAM id='p#' max='1e9'/><PARAM_LINK from='p@' to='p#' formula='x+1'/>"
             "<PARAM_LINK from='p@' to='p#'/>"},
        Case{"DoublingReads", 60,
             "<SURFACE_VALUE_PARAM id='p#' surface_id='f' x_param_id='p@' y_param_id='p@'/>"}),
    NameOf);

// A change is passed along a long chain only up to a limit that lies between 200 and 400 steps.
// Loading still succeeds, and what lies beyond the limit keeps its old value.
TEST(HostileChain, IsFollowedOnlySoFar) {
    for (const char* element : {
             "<PARAM id='p#'/><PARAM_LINK from='p@' to='p#'/>",
             "<PARAM id='p#'/><PARAM_MULTI_LINK from='p@' to='p#'/>",
             "<PARAM id='p#'/><PARAM_CONNECTION first_id='p@' second_id='p#'/>",
             "<PARAM id='p#' formula='p@'/>",
             "<PARAM_ANIMATION id='p#' param_id='p@' enabled='false'/>",
         }) {
        SCOPED_TRACE(element);
        ModelFile file;
        ASSERT_TRUE(file.Load(kStart + Chain(400, element))) << Faults(file.log);
        file.Set("p0", 1);
        EXPECT_EQ(file.Get("p200"), 1);
        EXPECT_EQ(file.Get("p400"), 0);
    }
}

// Enabling l0 writes 1 to l1.enabled, which enables l1, and so on. The last link, l399, writes to
// a plain parameter called l400.enabled, as no link has that number.
TEST_F(HostileModels, LinksThatEnableEachOtherAreFollowedOnlySoFar) {
    ASSERT_TRUE(Load(kStart +
                     Chain(400, "<PARAM_LINK id='l@' from='one' to='l#.enabled'"
                                " enabled='false'/>") +
                     "<PARAM id='l400.enabled'/>"));
    Set("l0.enabled", 1);
    EXPECT_EQ(Get("l200.enabled"), 1);
    EXPECT_EQ(Get("l400.enabled"), 0);
}

// A formula adds 1 two hundred times to the curve before it, so c5 would nest 1000 additions once
// the curves are put into each other.
TEST_F(HostileModels, FormulasThatNestTooDeeplyFailTheFile) {
    EXPECT_FALSE(
        Load(kStart + Chain(5, "<CURVE id='c#' formula='c@(x)" + Chain(200, "+1") + "'/>")));
    EXPECT_EQ(Faults(log), "E: Linking stopped: the formulas and links ask for too much work.");
}

// d holds c twice and is linked back to c; t holds s0 twice and is linked back to s0. Without a
// bound, both would at least double with each change of p0.
TEST_F(HostileModels, WhatIsLinkedBackIntoItsSourceStopsGrowing) {
    ASSERT_TRUE(Load(kStart + "<CURVE id='c'/><CURVE id='d' formula='c(x)+c(p0)'/>"
                              "<CURVE_LINK from='d' to='c'/>"
                              "<STRING id='n'/><PARAM_TO_STRING_LINK from='p0' to='n'/>"
                              "<STRING id='t'/><STRING_LINK from='t' to='s0'/>"
                              "<STRING_MULTI_LINK from='s0;s0;n' to='t'/>"));
    // The values differ from one another, so each Set is a real change. Unbounded doubling would
    // reach 2^39 by the end.
    for (int i = 1; i < 40; ++i) {
        Set("p0", i);
        ASSERT_FALSE(Math::CFunctionSize(Find<ICaptureCurve>("c").GetValue()).IsTooLarge());
        ASSERT_LE(Text("s0").size(), 1u << 20);
    }
}

// Written out, 1000 copies of a name of 10000 characters would take 10 million; the result has to
// stay below 2097152.
TEST_F(HostileModels, AFormatCannotMultiplyALongName) {
    ASSERT_TRUE(Load("<PARAM id='p' name='" + Chain(10000, "n") + "'/><STRING id='s'/>" +
                     "<PARAM_TO_STRING_LINK from='p' to='s' content='" + Chain(1000, "{name}") +
                     "'/>"));
    EXPECT_LT(Text("s").size(), 2u << 20);
}

// The histories and the long source list are each a single element, yet they count against the
// expansion limit by the room they need, so the parser gives up before building them.
TEST(HostileObjects, CountForWhatTheyTake) {
    for (const std::string& element : {
             std::string("<CURVE_FROM_PARAM_OVER_TIME id='h' param_id='p0' duration_ms='1e9'/>"),
             std::string("<SURFACE_FROM_CURVE_OVER_TIME id='h' curve_id='c0'/>"),
             "<PARAM_MULTI_LINK to='p0' from='" + Chain(2000, "one;") + "'/>",
         }) {
        ModelFile file;
        // Has to be set before Load, which does the parsing.
        file.parser.SetExpansionLimit(1000);
        EXPECT_FALSE(file.Load(kStart + element));
        EXPECT_EQ(Faults(file.log), "E: Parsing stopped: the file expands to too much content.");
    }
}
