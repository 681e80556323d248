#include "datamodel/Objects/links/CCaptureParamConnection.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Objects {
namespace {

struct ConnectionTest : testing::Test {
    ConnectionTest() {
        connection.SetEnabled(true);
        log.ListenTo(first, "1.");
        log.ListenTo(second, "2.");
        log.Listen(connection.GetEnabledChangedEvent(), "enabled");
    }

    CRangedParam first{0, 10, 0};
    CRangedParam second{0, 100, 4};
    CCaptureParamConnection connection{&first, &second};
    CEventLog log;
};

TEST_F(ConnectionTest, KeepsBothTogether) {
    EXPECT_EQ(first.GetValue(), 4) << "the first takes the second's value";
    first.SetValue(5);
    EXPECT_EQ(second.GetValue(), 5);
    EXPECT_EQ(log.Take(), "2.value 1.value");
    second.SetValue(50);
    EXPECT_EQ(first.GetValue(), 10);
    EXPECT_EQ(second.GetValue(), 50);

    connection.SetNormalized(true);
    EXPECT_EQ(first.GetValue(), 5);
    connection.SetReverse(true);
    first.SetValue(2);
    EXPECT_DOUBLE_EQ(second.GetValue(), 80);
}

// Whatever the mapping, a value that goes there and comes back is the same.
TEST_F(ConnectionTest, MapsBackWhatItMapped) {
    connection.SetConstrained(true);
    for (const bool isNormalized : {false, true})
        for (const bool isReversed : {false, true})
            for (int curve = 0; curve < kParamValueCurves; ++curve) {
                connection.SetNormalized(isNormalized);
                connection.SetReverse(isReversed);
                connection.SetResponseCurve(static_cast<EParamValueCurve>(curve));
                first.SetValue(1);
                first.SetValue(0.6);
                EXPECT_EQ(first.GetValue(), 0.6) << "the knob that the user moves stays";

                const double mapped = second.GetValue();
                first.SetValue(0);
                second.SetValue(mapped);
                EXPECT_NEAR(first.GetValue(), 0.6, 1e-9) << curve << isReversed << isNormalized;
            }
}

TEST_F(ConnectionTest, TakesAConstrainedParameterBack) {
    second.GetInfo().SetMax(3);
    first.SetValue(5);
    EXPECT_EQ(first.GetValue(), 5);
    connection.SetConstrained(true);
    log.Take();
    first.SetValue(6);
    EXPECT_EQ(first.GetValue(), 3);
    EXPECT_EQ(second.GetValue(), 3);
}

TEST_F(ConnectionTest, MovesBothByTheSameStepsInDiffMode) {
    connection.SetDiffMode(true);
    connection.SetEnabled(false);
    second.SetValue(50);
    connection.SetEnabled(true);
    EXPECT_EQ(first.GetValue(), 4);
    first.SetValue(5);
    EXPECT_EQ(second.GetValue(), 51);
    second.SetValue(49);
    EXPECT_EQ(first.GetValue(), 3);
    connection.SetDiffMode(false);
    EXPECT_EQ(first.GetValue(), 10);
}

TEST_F(ConnectionTest, MirrorsGestures) {
    first.BeginCapture();
    first.EndCapture();
    second.BeginCapture();
    second.EndCapture();
    EXPECT_EQ(log.Take(), "2.begin 1.begin 2.end 1.end 1.begin 2.begin 1.end 2.end");

    first.BeginCapture();
    log.Take();
    connection.SetEnabled(false);
    EXPECT_EQ(log.Take(), "2.end enabled") << "the user still holds the first";
    connection.SetEnabled(true);
    EXPECT_EQ(log.Take(), "2.begin enabled");
    connection.Disconnect();
    EXPECT_FALSE(second.IsCaptured());
    EXPECT_TRUE(first.IsCaptured());
    EXPECT_TRUE(connection.IsEnabled());
}

TEST_F(ConnectionTest, TakesTheSecondAfterAPause) {
    connection.Pause(true);
    first.SetValue(1);
    EXPECT_EQ(second.GetValue(), 4);
    connection.Pause(false);
    EXPECT_EQ(first.GetValue(), 4);

    CRangedParam other(0, 10, 9);
    connection.SetSecond(&other);
    EXPECT_EQ(first.GetValue(), 9);
    connection.Disconnect();
    other.SetValue(1);
    EXPECT_EQ(first.GetValue(), 9);
}

} // namespace
} // namespace Vantor::DataModel::Objects
