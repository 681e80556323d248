#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/time/CCaptureSurfaceFromCurveOverTime.h"
#include "datamodel/Objects/time/CCurveFromParamOverTime.h"
#include "math/FunctionsLibrary.h"
#include "math/TFunction.h"
#include "tests/datamodel/ClockedTimers.h"
#include "tests/datamodel/EventLog.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Objects {
namespace {

struct ParamOverTimeTest : testing::Test {
    ParamOverTimeTest() {
        param.GetInfo().SetName("Level");
        param.GetInfo().SetMax(1000000);
        param.GetInfo().SetDefault(7);
    }

    /// Lets the parameter rise by 1 each millisecond.
    void Run(int milliseconds) {
        for (; milliseconds > 0; --milliseconds) {
            param.SetValue(param.GetValue() + 1);
            timers.Advance(1);
        }
    }

    CClockedTimers timers;
    CCaptureParam param;
};

TEST_F(ParamOverTimeTest, ShowsTheRecentCourse) {
    CCurveFromParamOverTime curve(&param, &timers);
    EXPECT_EQ(curve.GetInfo().GetXInfo().GetMin(), -10);
    EXPECT_STREQ(curve.GetInfo().GetXInfo().GetUnit(), "s");
    EXPECT_STREQ(curve.GetInfo().GetYInfo().GetName(), "Level");
    EXPECT_EQ(curve.GetValue().Evaluate(0), 7);

    CEventLog log;
    log.ListenTo(curve);
    Run(2000);
    EXPECT_DOUBLE_EQ(curve.GetValue().Evaluate(0), 2000);
    EXPECT_NEAR(curve.GetValue().Evaluate(-1.025), 975, 1e-6);
    EXPECT_EQ(curve.GetValue().Evaluate(-3), 7) << "before the first sample";
    EXPECT_EQ(log.Take().size(), 40 * 6 - 1u);

    curve.SetPaused(true);
    Run(1000);
    EXPECT_EQ(log.Take(), "");
    curve.SetPaused(false);
    Run(50);
    EXPECT_NEAR(curve.GetValue().Evaluate(-0.5), 2550, 1e-6) << "straight across the pause";

    curve.Disconnect();
    Run(100);
    EXPECT_DOUBLE_EQ(curve.GetValue().Evaluate(0), 3050);
    EXPECT_EQ(curve.GetValue().Evaluate(-9), 0);
}

TEST_F(ParamOverTimeTest, StaysExactForDays) {
    CCurveFromParamOverTime curve(&param, &timers);
    timers.Wait(30ull * 24 * 3600 * 1000);
    Run(1000);
    EXPECT_NEAR(curve.GetValue().Evaluate(-0.475), 525, 1e-3);
}

TEST_F(ParamOverTimeTest, TakesAnyTimes) {
    CCurveFromParamOverTime curve(&param, &timers);
    curve.SetRefreshTime(-5);
    EXPECT_EQ(curve.GetRefreshTime(), 1);
    curve.SetDuration(2147483647); // would need gigabytes if all samples were kept
    Run(10);
    EXPECT_EQ(curve.GetValue().Evaluate(0), 10);
    curve.SetDuration(-2147483647 - 1);
    EXPECT_EQ(curve.GetInfo().GetXInfo().GetMin(), 0);
    Run(10);
    EXPECT_EQ(curve.GetValue().Evaluate(0), 20);
}

TEST(SurfaceFromCurveOverTime, ShowsTheRecentCourse) {
    CClockedTimers timers;
    CCaptureCurve curve;
    curve.GetInfo().SetXInfo(CParamInfo(kFloat, "A"));
    curve.GetInfo().SetYInfo(CParamInfo(kFloat, "B", "", "", nullptr, 0, 9, 5));
    {
        CCaptureSurfaceFromCurveOverTime surface(&curve, &timers);
        EXPECT_STREQ(surface.GetInfo().GetXInfo().GetName(), "time");
        EXPECT_STREQ(surface.GetInfo().GetYInfo().GetName(), "A");
        EXPECT_STREQ(surface.GetInfo().GetZInfo().GetName(), "B");
        EXPECT_EQ(surface.GetValue().Evaluate(0, 3), 5);

        timers.Advance(100);
        curve.SetValue(*Math::TFunction<Math::FunctionsLibrary::Square>::GetInstance());
        timers.Advance(100);
        EXPECT_EQ(surface.GetValue().Evaluate(0, 3), 9);
        EXPECT_NEAR(surface.GetValue().Evaluate(-0.05, 3), 6, 1e-9) << "between 3 and 3 squared";

        CEventLog log;
        log.ListenTo(surface);
        surface.SetCurve(&curve);
        EXPECT_EQ(log.Take(), "value");
        surface.SetDuration(5000);
        EXPECT_EQ(log.Take(), "value");
        EXPECT_EQ(surface.GetValue().Evaluate(0, 3), 5) << "a new history";
    }
    EXPECT_EQ(timers.GetCount(), 0);
}

} // namespace
} // namespace Vantor::DataModel::Objects
