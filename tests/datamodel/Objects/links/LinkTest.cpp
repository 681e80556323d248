#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureCustomProperty.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "datamodel/Objects/links/CCaptureParamLink.h"
#include "datamodel/Objects/links/CCaptureParamToStringLink.h"
#include "datamodel/Objects/links/CParamMapping.h"
#include "datamodel/Objects/links/CaptureLinks.h"
#include "math/FunctionsLibrary.h"
#include "math/TFunction.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Objects {
namespace {

constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();

struct LinkTest : testing::Test {
    LinkTest() {
        log.ListenTo(target);
        log.Listen(link.GetEnabledChangedEvent(), "enabled");
    }

    CRangedParam source{0, 10, 5};
    CRangedParam target{0, 10, 0};
    CCaptureParamLink link;
    CEventLog log;
};

TEST_F(LinkTest, ShowsTheTargetOneGesture) {
    link.SetEnabled(true);
    link.SetSource(&source);
    link.SetTarget(&target);
    EXPECT_EQ(log.Take(), "enabled enabled enabled value") << "rebinding disables meanwhile";
    EXPECT_EQ(target.GetValue(), 5);

    source.BeginCapture();
    source.SetValue(6);
    source.SetValue(7);
    source.EndCapture();
    EXPECT_EQ(log.Take(), "begin value value end");

    link.SetEnabled(true);
    link.SetEnabled(false);
    source.BeginCapture();
    source.SetValue(8);
    EXPECT_EQ(log.Take(), "enabled") << "nothing passes while disabled";
    link.SetEnabled(true);
    EXPECT_EQ(log.Take(), "begin value enabled") << "into a gesture under way";
    link.SetEnabled(false);
    EXPECT_EQ(log.Take(), "end enabled");
}

TEST_F(LinkTest, CatchesUpAfterAPause) {
    link.SetSource(&source);
    link.SetTarget(&target);
    link.SetEnabled(true);
    source.BeginCapture();
    log.Take();

    link.Pause(true);
    source.SetValue(3);
    source.EndCapture();
    EXPECT_EQ(log.Take(), "");
    link.Pause(false);
    EXPECT_EQ(log.Take(), "end value");
}

TEST_F(LinkTest, LeavesNoGestureBehind) {
    CRangedParam other(0, 10, 0);
    link.SetSource(&source);
    link.SetTarget(&target);
    link.SetEnabled(true);
    source.BeginCapture();
    link.SetTarget(&other);
    EXPECT_FALSE(target.IsCaptured());
    EXPECT_EQ(other.GetValue(), 5);
    EXPECT_FALSE(other.IsCaptured()) << "from the next gesture on";

    link.SetSource(&source);
    EXPECT_TRUE(other.IsCaptured());
    link.Disconnect();
    EXPECT_FALSE(other.IsCaptured());
    source.SetValue(1);
    EXPECT_EQ(other.GetValue(), 5);
    EXPECT_TRUE(link.IsEnabled());

    {
        CCaptureParamLink shortLived(&source, &other);
        shortLived.SetEnabled(true);
        EXPECT_TRUE(other.IsCaptured());
    }
    EXPECT_FALSE(other.IsCaptured());
}

TEST_F(LinkTest, LeavesTheGesturesOfOthersAlone) {
    link.SetSource(&source);
    link.SetEnabled(true);
    source.BeginCapture();
    link.SetTarget(&target);
    target.BeginCapture();
    source.EndCapture();
    EXPECT_TRUE(target.IsCaptured());
}

TEST_F(LinkTest, WritesOnlyOnModificationWhenToldSo) {
    link.SetTriggerOnModify(true);
    link.SetEnabled(true);
    link.SetSource(&source);
    link.SetTarget(&target);
    link.SetReverse(true);
    target.GetInfo().SetMax(20);
    link.Pause(true);
    link.Pause(false);
    EXPECT_EQ(target.GetValue(), 0);
    source.SetValue(4);
    EXPECT_EQ(target.GetValue(), 16);
}

TEST(ParamLink, MapsTheValue) {
    struct Case {
        bool isNormalized, isReversed;
        EParamValueCurve curve;
        double source, target;
    };
    const Case cases[] = {
        {false, false, EParamValueCurve::Linear, 120, 120},
        {false, true, EParamValueCurve::Linear, 120, 180},
        {false, true, EParamValueCurve::Linear, 250, 100}, // 50, limited by the target
        {true, false, EParamValueCurve::Linear, 5, 100.5},
        {true, true, EParamValueCurve::Linear, 200, 180},
        {true, false, EParamValueCurve::Square, 500, 125},
    };
    for (const Case& c : cases) {
        CRangedParam source(0, 1000, c.source);
        CRangedParam target(100, 200, 100);
        CCaptureParamLink link(&source, &target);
        link.SetNormalized(c.isNormalized);
        link.SetReverse(c.isReversed);
        link.SetResponseCurve(c.curve);
        link.SetEnabled(true);
        EXPECT_DOUBLE_EQ(target.GetValue(), c.target) << c.source;
    }
}

TEST(ParamLink, StaysWithinTheRangeWhenNormalized) {
    using namespace Math::FunctionsLibrary;
    CRangedParam source(0, 1, 0.5);
    CRangedParam target(-3, 3, 1);
    CCaptureParamLink link(&source, &target);
    link.SetNormalized(true);
    link.SetFunction(Math::TFunction<Log>::GetInstance()->Clone(), true);
    EXPECT_EQ(target.GetValue(), -3);
    link.SetFunction(Math::TFunction<Exp>::GetInstance()->Clone(), true);
    EXPECT_EQ(target.GetValue(), 3);

    const CParamMapping mapping{*Math::TFunction<Identity>::GetInstance(), true, false};
    EXPECT_EQ(mapping.Map(kNaN, source.GetInfo(), target.GetInfo()), -3);
}

TEST(ParamLink, MovesTheTargetInDiffMode) {
    CRangedParam source(0, 10, 2);
    CRangedParam target(100, 200, 130);
    CCaptureParamLink link;
    link.SetNormalized(true);
    link.SetDiffMode(true);
    link.SetEnabled(true);
    link.SetSource(&source);
    link.SetTarget(&target);
    EXPECT_EQ(target.GetValue(), 130);
    source.SetValue(4);
    EXPECT_DOUBLE_EQ(target.GetValue(), 150);

    link.Pause(true);
    source.SetValue(8);
    link.Pause(false);
    EXPECT_DOUBLE_EQ(target.GetValue(), 150) << "never jumps";
    link.SetDiffMode(false);
    EXPECT_DOUBLE_EQ(target.GetValue(), 180);
}

TEST(ParamLink, FollowsTheRangeOfTheTarget) {
    CRangedParam source(0, 1, 0.5);
    CRangedParam target(0, 10, 0);
    CCaptureParamLink link(&source, &target);
    link.SetNormalized(true);
    link.SetEnabled(true);
    target.GetInfo().SetMax(20);
    EXPECT_EQ(target.GetValue(), 10);
    link.Disconnect();
    target.GetInfo().SetMax(40);
    EXPECT_EQ(target.GetValue(), 10);
}

TEST(Links, HandOnEveryKindOfValue) {
    CCaptureString text, shownText;
    CCaptureStringLink textLink(&text, &shownText);
    textLink.SetEnabled(true);
    text.SetValue("new");
    EXPECT_STREQ(shownText.GetValue(), "new");

    CCaptureCurve curve, shownCurve;
    CCaptureCurveLink curveLink(&curve, &shownCurve);
    curveLink.SetEnabled(true);
    curve.SetValue(*Math::TFunction<Math::FunctionsLibrary::Square>::GetInstance());
    EXPECT_EQ(shownCurve.GetValue().Evaluate(3), 9);

    CCaptureCustomProperty property, shownProperty;
    CEventLog log;
    log.ListenTo(shownProperty);
    CCaptureCustomPropertyLink propertyLink(&property, &shownProperty);
    propertyLink.SetEnabled(true);
    EXPECT_EQ(log.Take(), "value");
}

TEST(ParamToStringLink, FollowsValueDescriptionAndFormat) {
    CRangedParam source(0, 10, 2.5);
    CCaptureString text;
    CCaptureParamToStringLink link;
    link.SetEnabled(true);
    link.SetTarget(&text);
    EXPECT_STREQ(text.GetValue(), "");
    link.SetSource(&source);
    EXPECT_STREQ(text.GetValue(), "2.50 ");
    source.SetValue(4);
    source.GetInfo().SetUnit("dB");
    EXPECT_STREQ(text.GetValue(), "4.00 dB");
    link.GetConverter().SetTemplate("{value} of {max}{unit}");
    EXPECT_STREQ(text.GetValue(), "4.0 of 10.0dB");
    link.GetConverter().SetTemplate("");
    EXPECT_STREQ(text.GetValue(), "");
}

} // namespace
} // namespace Vantor::DataModel::Objects
