#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "datamodel/Objects/links/CCaptureParamLink.h"
#include "datamodel/Objects/links/CMultipleCaptureParamLink.h"
#include "datamodel/Objects/links/MultipleCaptureLinks.h"
#include "math/TFunctionsOperation.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Objects {
namespace {

TEST(MultipleParamLink, MergesTheValues) {
    struct Case {
        MergeFunction merge;
        double middle, result;
    };
    const Case cases[] = {
        {MergeMax, 0.9, 0.9},         {MergeMin, 0.9, 0.2},         {MergeMean, 0.8, 0.5},
        {MergeNegMax, 0.9, -0.9},     {MergeNegMin, 0.9, -0.2},     {MergeNegMean, 0.8, -0.5},
        {MergeIncreasing, 0.9, 0},    {MergeIncreasing, 0.3, 1},    {MergeIncreasing, 0.2, 0},
        {MergeNonDecreasing, 0.2, 1}, {MergeNonDecreasing, 0.1, 0}, {MergeDecreasing, 0.3, 0},
        {MergeNonIncreasing, 0.2, 0}, {MergeEqual, 0.2, 0},
    };
    for (const Case& c : cases) {
        CRangedParam first(0, 1, 0.2), middle(0, 1, c.middle), last(0, 1, 0.5), result(-1, 1, 0.1);
        CMultipleCaptureParamLink link;
        link.SetMergeFunction(c.merge);
        link.AddSource(&first);
        link.AddSource(&middle);
        link.AddSource(&last);
        link.AddSource(nullptr);
        link.AddDestination(&result);
        EXPECT_EQ(result.GetValue(), 0.1);
        link.SetEnabled(true);
        EXPECT_DOUBLE_EQ(result.GetValue(), c.result);
    }
}

TEST(ParamLinks, HearNothingWhileTheyDie) {
    CRangedParam source(0, 10, 0), target(0, 10, 0);
    System::CLambda writesSource([&] { source.SetValue(source.GetValue() + 1); });
    target.GetEndCaptureEvent().Connect(&writesSource);
    source.BeginCapture();
    CCaptureParamLink(&source, &target).SetEnabled(true);
    {
        CMultipleCaptureParamLink link;
        link.AddSource(&source);
        link.AddDestination(&target);
        link.SetEnabled(true);
    }
    EXPECT_EQ(source.GetValue(), 2);
    EXPECT_EQ(target.GetValue(), 1);
}

TEST(MultipleParamLink, MergesPlacesInTheRangesWhenNormalized) {
    CRangedParam a(0, 10, 5), b(0, 100, 20), result(-1, 1, 1);
    CMultipleCaptureParamLink link;
    link.SetEnabled(true);
    link.AddSource(&a);
    link.AddSource(&b);
    link.AddDestination(&result);
    link.SetNormalized(true);
    EXPECT_EQ(result.GetValue(), 0);
    link.SetReverse(true);
    b.SetValue(75);
    EXPECT_DOUBLE_EQ(result.GetValue(), -0.5);
}

// Of a group of buttons the one switched on switches off the others.
TEST(MultipleParamLink, SwitchesOffTheOtherButtons) {
    CRangedParam buttons[3] = {{0, 1, 0}, {0, 1, 1}, {0, 1, 0}};
    CMultipleCaptureParamLink link;
    link.SetReverse(true);
    link.SetTriggerMin(1);
    link.EnableTriggerMin(true);
    for (CRangedParam& button : buttons) {
        link.AddSource(&button);
        link.AddDestination(&button);
    }
    link.SetEnabled(true);
    EXPECT_EQ(buttons[1].GetValue(), 1);

    buttons[0].SetValue(1);
    EXPECT_EQ(buttons[0].GetValue(), 1);
    EXPECT_EQ(buttons[1].GetValue(), 0);
    buttons[0].SetValue(0);
    EXPECT_EQ(buttons[0].GetValue() + buttons[1].GetValue() + buttons[2].GetValue(), 0);
}

struct MultipleLinkGestureTest : testing::Test {
    MultipleLinkGestureTest() {
        for (CRangedParam* param : {&a, &b}) {
            link.AddSource(param);
            link.AddDestination(param);
        }
        link.AddDestination(&c);
        link.SetEnabled(true);
        log.ListenTo(a, "a.");
        log.ListenTo(b, "b.");
        log.ListenTo(c, "c.");
        log.Listen(link.GetEnabledChangedEvent(), "enabled");
    }

    CRangedParam a{0, 1, 0}, b{0, 1, 0}, c{0, 1, 0};
    CMultipleCaptureParamLink link;
    CEventLog log;
};

TEST_F(MultipleLinkGestureTest, SharesAGesture) {
    a.BeginCapture();
    a.SetValue(1);
    a.EndCapture();
    EXPECT_EQ(log.Take(), "b.begin c.begin a.begin b.value c.value a.value b.end c.end a.end");
}

TEST_F(MultipleLinkGestureTest, LeavesNoGestureBehind) {
    a.BeginCapture();
    log.Take();
    link.SetEnabled(false);
    EXPECT_EQ(log.Take(), "b.end c.end enabled") << "but that of the user";
    link.SetEnabled(true);
    EXPECT_EQ(log.Take(), "b.begin c.begin enabled");
    link.Disconnect();
    EXPECT_EQ(log.Take(), "b.end c.end");
    EXPECT_TRUE(a.IsCaptured());
}

TEST_F(MultipleLinkGestureTest, CatchesUpAfterAPause) {
    link.Pause(true);
    a.BeginCapture();
    a.SetValue(1);
    a.EndCapture();
    EXPECT_EQ(log.Take(), "a.begin a.value a.end");
    link.Pause(false);
    EXPECT_EQ(log.Take(), "b.value c.value");
}

// As a button does that loads another skin.
TEST_F(MultipleLinkGestureTest, MayBeDisconnectedByWhatItDoes) {
    System::CLambda disconnect([this] { link.Disconnect(); });
    b.GetBeginCaptureEvent().Connect(&disconnect);
    a.BeginCapture();
    EXPECT_EQ(log.Take(), "b.begin b.end a.begin");

    link.AddSource(&a);
    link.AddDestination(&c);
    link.AddDestination(&b);
    c.GetValueChangedEvent().Connect(&disconnect);
    a.SetValue(1);
    EXPECT_EQ(log.Take(), "a.value c.value");
}

TEST(MultipleCurveLink, CombinesTheSourceCurves) {
    using namespace Math::FunctionsLibrary;
    CCaptureCurve a, b, result;
    CMultipleCaptureCurveLink link;
    link.SetEnabled(true);
    for (CCaptureCurve* curve : {&a, &b}) {
        link.AddSource(curve);
        link.AddDestination(curve);
    }
    link.AddDestination(&result);
    EXPECT_EQ(result.GetValue().Evaluate(3), 6);
    link.SetOperation(Math::TFunctionsOperation<Product>());
    EXPECT_EQ(result.GetValue().Evaluate(3), 9);

    for (int i = 0; i < 5; ++i)
        a.SetValue(a.GetValue());
    EXPECT_EQ(result.GetValue().Evaluate(3), 9);
    EXPECT_EQ(b.GetValue().Evaluate(3), 3) << "a source does not swallow the result";
}

TEST(MultipleStringLink, JoinsTheTexts) {
    CCaptureString a, b, result;
    a.SetValue("A");
    b.SetValue("B");
    CMultipleCaptureStringLink link;
    link.SetEnabled(true);
    link.AddDestination(&result);
    link.AddSource(&a);
    link.AddSource(&b);
    EXPECT_STREQ(result.GetValue(), "AB");
    link.SetSeparator(", ");
    a.SetValue("C");
    EXPECT_STREQ(result.GetValue(), "C, B");
    link.SetTriggerOnModify(true);
    link.SetSeparator(nullptr);
    EXPECT_STREQ(result.GetValue(), "C, B");
}

} // namespace
} // namespace Vantor::DataModel::Objects
