#include "datamodel/Objects/time/CCaptureParamAnimation.h"
#include "tests/datamodel/ClockedTimers.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"

#include <gtest/gtest.h>

#include <random>

namespace Vantor::DataModel::Objects {
namespace {

struct TimeLinkTest : testing::Test {
    TimeLinkTest() {
        link.SetEnabled(true);
        log.ListenTo(target);
    }

    CClockedTimers timers;
    CRangedParam source{0, 10, 0};
    CRangedParam target{0, 10, 0};
    CCaptureParamTimeLink link{&timers, &source, &target};
    CEventLog log;
};

TEST_F(TimeLinkTest, GlidesWithinOneGesture) {
    source.BeginCapture();
    source.SetValue(10);
    source.EndCapture();
    EXPECT_EQ(log.Take(), "begin");
    timers.Advance(100);
    EXPECT_DOUBLE_EQ(target.GetValue(), 4);
    EXPECT_EQ(log.Take(), "value value");
    timers.Advance(500);
    EXPECT_EQ(target.GetValue(), 10);
    EXPECT_EQ(log.Take(), "value value value end");
}

TEST_F(TimeLinkTest, StartsAnewFromWhereTheTargetStands) {
    source.SetValue(10);
    timers.Advance(100);
    source.SetValue(0);
    timers.Advance(200);
    EXPECT_NEAR(target.GetValue(), 0.8, 1e-9);
    link.SetDuration(0);
    EXPECT_EQ(target.GetValue(), 0);
    source.SetValue(3);
    EXPECT_EQ(target.GetValue(), 3);
}

TEST_F(TimeLinkTest, GoesOnAfterAPauseUnlessItsSourceHasChanged) {
    link.SetTriggerOnModify(true);
    source.SetValue(10);
    timers.Advance(100);
    link.Pause(true);
    link.Pause(false);
    timers.Advance(50);
    EXPECT_DOUBLE_EQ(target.GetValue(), 6);
    link.Pause(true);
    source.SetValue(0);
    target.SetValue(1);
    link.Pause(false);
    timers.Advance(500);
    EXPECT_EQ(target.GetValue(), 1);
}

TEST_F(TimeLinkTest, EndsTheGestureOfATargetThatCannotArrive) {
    target.GetInfo().SetMax(5);
    source.BeginCapture();
    source.SetValue(10);
    source.EndCapture();
    timers.Advance(1000);
    EXPECT_EQ(target.GetValue(), 5);
    EXPECT_FALSE(target.IsCaptured());
}

TEST_F(TimeLinkTest, ASecondGestureGoesOnInThatOfTheFirst) {
    source.BeginCapture();
    source.SetValue(5);
    source.EndCapture();
    timers.Advance(50);
    source.BeginCapture();
    source.SetValue(10);
    timers.Advance(1000);
    EXPECT_TRUE(target.IsCaptured()) << "the rest of the drag would be silent";
    source.EndCapture();
    EXPECT_FALSE(target.IsCaptured());
}

TEST_F(TimeLinkTest, APendingEndWaitsForOneDurationAtMost) {
    source.BeginCapture();
    source.SetValue(5);
    source.EndCapture();
    for (int tick = 0; tick < 5; ++tick) { // as the link before it in a ring does
        EXPECT_TRUE(target.IsCaptured());
        source.SetValue(6 + tick);
        timers.Advance(50);
    }
    EXPECT_FALSE(target.IsCaptured());
}

TEST(TimeLink, NoGestureStaysOpenInCyclesOfLinks) {
    std::mt19937 random(3);
    for (int scene = 0; scene < 1500; ++scene) {
        CClockedTimers timers;
        CRangedParam params[] = {{0, 10, 0}, {0, 10, 0}, {0, 10, 0}};
        std::vector<std::unique_ptr<TBaseCaptureObjectLink<IConstCaptureParam, ICaptureParam>>>
            links;
        const int count = 2 + random() % 2;
        for (int i = 0; i < count; ++i) {
            CRangedParam *from = &params[i], *to = &params[(i + 1) % count];
            if (i == 0 || random() % 2)
                links.emplace_back(new CCaptureParamTimeLink(&timers, from, to));
            else
                links.emplace_back(
                    new TCaptureObjectLink<IConstCaptureParam, ICaptureParam>(from, to));
            links.back()->SetEnabled(true);
        }
        for (int gesture = 0; gesture < 3; ++gesture) {
            CRangedParam& held = params[random() % count];
            held.BeginCapture();
            held.SetValue(random() % 3);
            timers.Advance(random() % 2 * 100);
            held.EndCapture();
            timers.Advance(random() % 2 * 100);
        }
        for (int tick = 0; tick < 20; ++tick) {
            timers.Wait(250);
            timers.Advance(50);
        }
        for (const CRangedParam& param : params)
            ASSERT_FALSE(param.IsCaptured()) << scene;
    }
}

TEST_F(TimeLinkTest, EndsTheGestureWhenNothingIsLeftToMove) {
    source.BeginCapture();
    source.SetValue(5);
    source.EndCapture();
    source.SetValue(0);
    EXPECT_EQ(log.Take(), "begin end");
}

TEST_F(TimeLinkTest, LetsGoOfAnUnboundTarget) {
    source.BeginCapture();
    source.SetValue(10);
    timers.Advance(100);
    link.Disconnect();
    timers.Advance(1000);
    EXPECT_DOUBLE_EQ(target.GetValue(), 4);
    EXPECT_FALSE(target.IsCaptured());
    link.SetTarget(&target);
    timers.Advance(1000);
    EXPECT_DOUBLE_EQ(target.GetValue(), 4);
}

struct AnimationTest : testing::Test {
    AnimationTest() {
        log.ListenTo(animation);
        log.ListenTo(target, "target.");
    }

    CClockedTimers timers;
    CRangedParam target{0, 10, 2};
    CCaptureParamAnimation animation{&timers, &target};
    CEventLog log;
};

TEST_F(AnimationTest, ShowsWhereTheTargetIsHeading) {
    EXPECT_EQ(animation.GetValue(), 2);
    EXPECT_EQ(animation.GetInfo().GetMax(), 10);
    animation.BeginCapture();
    animation.SetValue(12);
    animation.EndCapture();
    EXPECT_EQ(log.Take(), "target.begin begin value end");
    timers.Advance(125);
    EXPECT_DOUBLE_EQ(target.GetValue(), 6);
    EXPECT_EQ(animation.GetValue(), 12);
    timers.Advance(125);
    EXPECT_EQ(target.GetValue(), 10);
    EXPECT_EQ(log.Take(), "target.value target.value target.value target.value target.end");
    EXPECT_EQ(animation.GetValue(), 12) << "unlimited";
}

TEST_F(AnimationTest, FollowsTheTarget) {
    target.SetValue(3);
    EXPECT_EQ(log.Take(), "value target.value");
    EXPECT_EQ(animation.GetValue(), 3);

    animation.SetValue(10);
    timers.Advance(100);
    target.SetValue(4);
    timers.Advance(1000);
    EXPECT_EQ(target.GetValue(), 4) << "another writer ends the move";
    EXPECT_EQ(animation.GetValue(), 4);

    target.GetInfo().SetMax(20);
    EXPECT_EQ(animation.GetInfo().GetMax(), 20);
}

TEST_F(AnimationTest, JumpsWhileDisabled) {
    animation.SetValue(10);
    timers.Advance(100);
    animation.SetEnabled(false);
    EXPECT_EQ(target.GetValue(), 10);
    animation.SetValue(5);
    EXPECT_EQ(target.GetValue(), 5);

    animation.SetDuration(500);
    animation.SetEnabled(true);
    animation.SetValue(0);
    timers.Advance(250);
    EXPECT_DOUBLE_EQ(target.GetValue(), 2.5);
}

TEST_F(AnimationTest, MovesToAnotherTarget) {
    CRangedParam other(0, 1, 0.7);
    animation.SetValue(10);
    timers.Advance(100);
    const double left = target.GetValue();
    animation.Connect(other);
    EXPECT_EQ(animation.GetValue(), 0.7);
    timers.Advance(1000);
    EXPECT_EQ(other.GetValue(), 0.7);
    EXPECT_EQ(target.GetValue(), left);

    animation.Pause(true);
    animation.SetValue(0);
    timers.Advance(1000);
    EXPECT_EQ(other.GetValue(), 0.7);
    animation.Pause(false);
    timers.Advance(1000);
    EXPECT_EQ(other.GetValue(), 0);
    animation.Disconnect();
}

} // namespace
} // namespace Vantor::DataModel::Objects
