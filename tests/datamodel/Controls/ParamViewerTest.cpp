/*
 * Checks the mapping between a parameter's value and its position on a control, in three layers.
 * The configuration does the arithmetic of range, curve, zoom, direction and steps. The viewer
 * adds a parameter and follows its changes, and the control also writes to it and groups the
 * writes into gestures. Tests of events compare the log as one string, so the order of events is
 * part of what they fix.
 */
#include "datamodel/Controls/CParamControl.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Controls {
namespace {

using Objects::CParamInfo;
using Objects::CRangedParam;
using Objects::EParamValueCurve;

constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();

// The default is the minimum, which the test of the default position relies on.
CParamInfo MakeInfo(int type, double min, double max) {
    return CParamInfo(type, "", "", "", nullptr, min, max, min);
}

TEST(ParamViewerConfig, MapsValuesAndPositions) {
    // A row goes from the position to the value and back again. The way back ends at another
    // position where the value was rounded: 0.3 with five steps gives 25, and 25 lies at 0.25.
    struct Case {
        const char* what;
        int type;
        double min, max;
        void (*configure)(CParamViewerConfig& config);
        double position, value;
        double positionOfValue;
    };
    const auto plain = [](CParamViewerConfig&) {};
    // Equal distances are equal ratios: from 20 to 20000 is a factor of 1000, and two thirds of
    // the way is a factor of 100, so 2000. A range that starts at 0 has no such ratio and gives
    // its minimum.
    const auto logarithmic = [](CParamViewerConfig& config) { config.SetLogarithmic(true); };
    // The configuration has to round by itself here. An integer from -10 to 0 at 0.26 would be
    // -7.4, becomes -7 and lies at 0.3. A switch from 5 to 6 changes over between 0.4 and 0.6.
    const auto ownLaw = [](CParamViewerConfig& config) { config.SetUseParameterCurve(false); };
    // The direction is turned before the curve bends it: 0.4 becomes 0.6, its square is 0.36, and
    // the value is 36.
    const auto reversedSquare = [](CParamViewerConfig& config) {
        config.SetReverse(true);
        config.SetResponseCurve(EParamValueCurve::Square);
    };
    // A zoom of 2 shows half of the range and the offset of 1 moves to its end, so 50 to 100 is
    // visible and the middle is 75.
    const auto zoomedAtEnd = [](CParamViewerConfig& config) {
        config.SetZoom(2);
        config.SetOffset(1);
    };
    const auto fiveSteps = [](CParamViewerConfig& config) { config.SetStepsCount(5); };
    // With a count of 0 a single step is left, at the start of the range.
    const auto oneStep = [](CParamViewerConfig& config) { config.SetStepsCount(0); };
    const Case cases[] = {
        {"linear", Objects::kFloat, 0, 100, plain, 0.25, 25, 0.25},
        {"unknown type", 7, 0, 100, fiveSteps, 0.3, 25, 0.25},
        {"reversed and bent", Objects::kFloat, 0, 100, reversedSquare, 0.4, 36, 0.4},
        {"steps", Objects::kFloat, 0, 100, fiveSteps, 0.3, 25, 0.25},
        {"one step", Objects::kFloat, 0, 100, oneStep, 0.3, 0, 0},
        {"integer", Objects::kInteger, 0, 10, plain, 0.26, 3, 0.3},
        {"negative integer", Objects::kInteger, -10, 0, ownLaw, 0.26, -7, 0.3},
        {"switched off", Objects::kBoolean, 5, 6, ownLaw, 0.4, 5, 0},
        {"switched on", Objects::kBoolean2, 5, 6, ownLaw, 0.6, 6, 1},
        {"zoomed", Objects::kFloat, 0, 100, zoomedAtEnd, 0.5, 75, 0.5},
        {"logarithmic", Objects::kFloat, 20, 20000, logarithmic, 2.0 / 3, 2000, 2.0 / 3},
        {"logarithmic from 0", Objects::kFloat, 0, 10, logarithmic, 0.5, 0, 0},
        {"no range", Objects::kFloat, 3, 3, ownLaw, 0.5, 3, 0},
        {"no logarithmic range", Objects::kFloat, 3, 3, logarithmic, 0.5, 3, 0},
    };
    for (const Case& c : cases) {
        const CParamInfo info = MakeInfo(c.type, c.min, c.max);
        CParamViewerConfig config(&info);
        c.configure(config);
        const double value = config.PositionToValue(c.position);
        EXPECT_NEAR(value, c.value, 1e-9) << c.what;
        // Takes the value just computed and not the one in the table, so that a row tests the
        // round trip.
        EXPECT_NEAR(config.ValueToPosition(true, value), c.positionOfValue, 1e-9) << c.what;
    }
}

TEST(ParamViewerConfig, ClampsOnRequest) {
    const CParamInfo info = MakeInfo(Objects::kFloat, 0, 100);
    CParamViewerConfig config(&info);
    config.SetZoom(2);
    config.SetOffset(1);
    // The visible half begins at 50, so the start of the axis lies a whole width before it.
    EXPECT_EQ(config.GetMinPosition(false), -1);
    EXPECT_EQ(config.GetMinPosition(true), 0);
    // Not a number falls to the start when clamped.
    EXPECT_EQ(config.ValueToPosition(true, kNaN), 0);
    config.SetReverse(true);
    // Turning the direction does not move the start of the axis. It moves the default, which is
    // the minimum, to the far end at 1.
    EXPECT_EQ(config.GetMinPosition(false), -1);
    EXPECT_EQ(config.GetDefaultPosition(false), 1);
}

TEST(ParamViewerConfig, DividesTheStepsWithTheZoom) {
    struct Case {
        int steps;
        double zoom;
        int base, max, subdivided;
        double visible;
    };
    // With base 2 the gaps are divided by the largest power of 2 within the zoom. Zoom 7 gives 4,
    // so 4 gaps become 16 and the steps 17, of which 16 / 7 + 1 are visible. A maximum of -1 sets
    // no limit, whereas 2 holds zoom 3 at twice the gaps, so 9 steps. Without steps there is
    // nothing to divide, and a huge count stops at the largest int.
    const Case cases[] = {
        {5, 4, 2, -1, 17, 5},   {5, 3, 1, 2, 9, 4 / 3.0 * 2 + 1},
        {5, 8, 2, -1, 33, 5},   {5, 7, 2, -1, 17, 4 / 7.0 * 4 + 1},
        {-1, 4, 2, -1, -1, -1}, {2147483647, 1e9, 1, -1, 2147483647, 2147483647},
    };
    const CParamInfo info = MakeInfo(Objects::kFloat, 0, 1);
    for (const Case& c : cases) {
        CParamViewerConfig config(&info);
        config.SetStepsCount(c.steps);
        config.SetZoom(c.zoom);
        config.SetPositionsZoomBaseFactor(c.base);
        config.SetMaxPositionsZoom(c.max);
        EXPECT_EQ(config.GetSubdividedStepsCount(), c.steps) << "not enabled";
        config.SetPositionsZoomEnabled(true);
        EXPECT_EQ(config.GetSubdividedStepsCount(), c.subdivided) << c.zoom;
        EXPECT_NEAR(config.GetVisibleStepsCount(), c.visible, 1e-6) << c.zoom;
    }
}

TEST(ParamViewerConfig, HasNoMoreStepsThanValues) {
    // From 0 to 10 an integer has 11 values, which is the count until another is set and the limit
    // for one that is.
    CParamInfo info = MakeInfo(Objects::kInteger, 0, 10);
    const CParamInfo other = MakeInfo(Objects::kBoolean, 0, 1);
    CParamViewerConfig config(&info);
    EXPECT_EQ(config.GetStepsCount(), 11);
    config.SetStepsCount(20);
    EXPECT_EQ(config.GetStepsCount(), 11);
    // A narrower range lowers the count for good: when it widens again the count stays at 5, until
    // it is reset.
    info.SetMax(4);
    EXPECT_EQ(config.GetStepsCount(), 5);
    info.SetMax(10);
    EXPECT_EQ(config.GetStepsCount(), 5);
    config.ResetStepsCount();
    EXPECT_EQ(config.GetStepsCount(), 11);

    config.SetParamInfo(other);
    EXPECT_EQ(config.GetStepsCount(), 2);
}

TEST(ParamViewerConfig, TellsOfChanges) {
    CParamInfo info = MakeInfo(Objects::kFloat, 0, 1);
    // Equal in content but another object, so that connecting it below shows the events of the
    // exchange itself.
    const CParamInfo other = info;
    CParamViewerConfig config(&info);
    CEventLog log;
    log.Listen(config.GetChangedEvent(), "changed");
    log.Listen(config.GetZoomChangedEvent(), "zoom");
    log.Listen(config.GetOffsetChangedEvent(), "offset");
    log.Listen(config.GetReverseChangedEvent(), "reverse");
    log.Listen(config.GetParamInfoChangedEvent(), "info");

    config.SetZoom(2);
    config.SetOffset(1);
    config.SetReverse(true);
    config.SetStepsCount(3);
    // A property tells its own listeners first and then the general ones. The steps have no event
    // of their own here, so they add just the last "changed".
    EXPECT_EQ(log.Take(), "zoom changed offset changed reverse changed changed");
    config.SetZoom(2);
    // Not a number is ignored and leaves the former zoom, just as a repeated value does.
    config.SetZoom(kNaN);
    config.SetOffset(kNaN);
    config.SetReverse(true);
    config.SetStepsCount(3);
    config.SetLogarithmic(false);
    EXPECT_EQ(log.Take(), "");
    config.SetZoom(0.5);
    // Less than the whole range cannot be magnified away: the zoom stops at 1.
    EXPECT_EQ(config.GetZoom(), 1);
    log.Take();

    info.SetMax(2);
    EXPECT_EQ(log.Take(), "changed");
    config.SetParamInfo(other);
    EXPECT_EQ(log.Take(), "changed info");
    info.SetMax(3);
    // The first description is no longer followed once another has taken its place.
    EXPECT_EQ(log.Take(), "");
}

TEST(ParamViewer, FollowsItsParameter) {
    CRangedParam param(0, 10, 5), other(0, 1, 0.5);
    CParamViewer viewer(&param);
    CEventLog log;
    log.Listen(viewer.GetPositionChangedEvent(), "position");
    log.Listen(viewer.GetPositionCapture().GetBeginCaptureEvent(), "begin");
    log.Listen(viewer.GetPositionCapture().GetEndCaptureEvent(), "end");
    EXPECT_EQ(viewer.GetPosition(), 0.5);

    param.BeginCapture();
    param.SetValue(10);
    EXPECT_EQ(log.Take(), "begin position");
    EXPECT_FALSE(viewer.IsCaptured()) << "its own gesture";
    viewer.SetReverse(true);
    // The value 10 is at the end of its range, and reversed that is 0. With the maximum at 20 it
    // lies in the middle, where the direction makes no difference.
    EXPECT_EQ(viewer.GetPosition(), 0);
    param.GetInfo().SetMax(20);
    EXPECT_EQ(viewer.GetPosition(), 0.5);
    EXPECT_EQ(log.Take(), "position position");

    // The other parameter is also in the middle, so no move is told. The open gesture of the first
    // one is ended here, as its own end comes too late to be heard.
    viewer.Connect(other);
    param.SetValue(0);
    param.EndCapture();
    EXPECT_EQ(log.Take(), "end") << "the position is the same, the gesture another's";
}

struct ParamControlTest : testing::Test {
    ParamControlTest() {
        log.ListenTo(param, "param.");
        log.Listen(control.GetBeginCaptureEvent(), "begin");
        log.Listen(control.GetEndCaptureEvent(), "end");
    }

    CRangedParam param{0, 10, 5};
    CRangedParam other{0, 1, 0};
    CParamControl control{&param};
    CEventLog log;
};

// Gestures nest: only the outermost begin and end reach the parameter, however many parts of a
// control open one.
TEST_F(ParamControlTest, MakesOneEditOfADrag) {
    control.BeginCapture();
    control.BeginCapture();
    control.SetPosition(0.2);
    control.EndCapture();
    control.EndCapture();
    EXPECT_EQ(log.Take(), "begin param.begin param.value end param.end");
    EXPECT_EQ(param.GetValue(), 2);

    // A capture of the position without a move must leave no trace, or a mere click would count as
    // an edit.
    control.BeginPositionCapture();
    control.EndPositionCapture();
    EXPECT_EQ(log.Take(), "");
}

// The rows run on one parameter. Not a number goes to the maximum, and as the row before left 0,
// it is clearly written and not ignored.
TEST_F(ParamControlTest, KeepsPositionsWithinTheAxis) {
    for (const auto& [position, value] :
         {std::pair(1.7, 10.0), std::pair(-0.2, 0.0), std::pair(kNaN, 10.0)}) {
        control.SetPosition(position);
        EXPECT_EQ(param.GetValue(), value);
    }
    control.ResetToDefault();
    // The default of this parameter is 0. The 5 it was built with is its value.
    EXPECT_EQ(param.GetValue(), 0);
}

TEST_F(ParamControlTest, WritesNothingWhileDisabled) {
    control.SetEnabled(false);
    control.SetPosition(1);
    control.ResetToDefault();
    EXPECT_EQ(param.GetValue(), 5);
    // Disabling stops the writes but not the gesture, which still reaches the parameter.
    control.BeginCapture();
    EXPECT_TRUE(param.IsCaptured());
}

TEST_F(ParamControlTest, LeavesNoGestureBehind) {
    control.BeginCapture();
    // Connecting elsewhere ends the gesture in the old parameter, which would otherwise stay
    // captured with nobody to release it.
    control.Connect(other);
    EXPECT_FALSE(param.IsCaptured());
    control.SetPosition(1);
    EXPECT_EQ(other.GetValue(), 1);
    EXPECT_EQ(param.GetValue(), 5);
}

TEST_F(ParamControlTest, DividesTheStepsInFineMode) {
    control.SetFineMode(true);
    EXPECT_TRUE(control.IsFineMode());
    // A float has no steps of its own, so fine mode has nothing to divide and the count stays at
    // -1.
    EXPECT_EQ(control.GetStepsCount(), -1);
    control.SetFineMode(false);

    control.SetStepsCount(11);
    control.SetFineMode(true);
    // The default ratio of 10 divides each of the 10 gaps: 10 * 10 + 1. With 5 it is 51, and a
    // ratio below 1 is raised to 1, which changes nothing.
    EXPECT_EQ(control.GetStepsCount(), 101);
    control.SetFineRatio(5);
    EXPECT_EQ(control.GetStepsCount(), 51);
    control.SetFineRatio(0);
    EXPECT_EQ(control.GetFineRatio(), 1);
    EXPECT_EQ(control.GetStepsCount(), 11);
    control.SetFineMode(false);

    // Back to a ratio that would divide, so that the refusal below comes from the integer type
    // alone.
    control.SetFineRatio(10);
    param.GetInfo().SetType(Objects::kInteger);
    control.SetFineMode(true);
    EXPECT_FALSE(control.IsFineMode()) << "there is nothing between the steps";
    EXPECT_EQ(control.GetStepsCount(), 11);
}

} // namespace
} // namespace Vantor::DataModel::Controls
