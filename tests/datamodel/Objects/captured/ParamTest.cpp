#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/captured/CConstantToCaptureParamAdapter.h"
#include "datamodel/Objects/descriptions/CFunctionPositionMapper.h"
#include "datamodel/Objects/descriptions/SnapValueToType.h"
#include "datamodel/Objects/texts/CParamValueToText.h"
#include "datamodel/Objects/texts/ValueText.h"
#include "math/Constants.h"
#include "math/TFunction.h"
#include "tests/datamodel/EventLog.h"

#include <gtest/gtest.h>

#include <cmath>
#include <memory>
#include <thread>

namespace Vantor::DataModel::Objects {
namespace {

constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();

CParamInfo MakeInfo(int type, double min, double max) {
    return CParamInfo(type, "Name", "Unit", "Comment", nullptr, min, max, min);
}

std::string ToText(const IConstParamInfo& info, double value) {
    return ShowValue(*info.GetValueToText(), value);
}

TEST(ParamInfo, MapsPositionsByType) {
    struct Case {
        int type;
        double min, max, position, value, positionOfValue;
    };
    const Case cases[] = {
        {kFloat, -10, 10, 0.25, -5, 0.25}, {kFloat, 0, 10, 1.5, 15, 1.5},
        {kFloat, 3, 3, 0.5, 3, 0},         {kBoolean, 0, 1, 0.5, 0, 0},
        {kBoolean2, 0, 1, 0.51, 1, 1},     {kBoolean, 2, 2, 1, 2, 0},
        {kInteger, 0, 3, 0.5, 2, 2.0 / 3}, {kInteger, -3, 0, 0.5, -2, 1.0 / 3},
        {99, 0, 4, 0.1, 0.4, 0.1},
    };
    for (const Case& c : cases) {
        const CParamInfo info = MakeInfo(c.type, c.min, c.max);
        const double value = info.GetPositionMapper()->PositionToValue(c.position);
        EXPECT_DOUBLE_EQ(value, c.value);
        EXPECT_DOUBLE_EQ(info.GetPositionMapper()->ValueToPosition(value), c.positionOfValue);
    }
    EXPECT_EQ(ToText(MakeInfo(kInteger, -1, 1), SnapValueToType(kInteger, -0.3, -1, 1)), "0");
    EXPECT_EQ(ToText(MakeInfo(kFloat, 0, 1), 3), "3.00");
}

TEST(ParamInfo, TellsOfRealChangesOfNumbersAndOfEveryText) {
    CParamInfo info(kFloat, nullptr, nullptr, nullptr, nullptr, 0, 10, 5);
    CEventLog log;
    log.Listen(info.GetChangedEvent(), "changed");
    info.SetMin(0);
    info.SetMax(kNaN);
    info.SetDefault(5);
    info.SetType(kFloat);
    EXPECT_EQ(log.Take(), "");
    info.SetMax(20);
    EXPECT_EQ(log.Take(), "changed");
    EXPECT_EQ(info.GetPositionMapper()->ValueToPosition(20), 1);
    EXPECT_EQ(info.GetName(), nullptr);
    info.SetName(nullptr);
    info.SetUnit("Hz");
    EXPECT_EQ(log.Take(), "changed changed");
}

TEST(ParamInfo, CopiesOwnWhatTheyNeed) {
    auto source = std::make_unique<CParamInfo>(MakeInfo(kInteger, 0, 4));
    CParamInfo copy;
    CEventLog log;
    log.Listen(copy.GetChangedEvent(), "changed");
    copy = *source;
    source.reset();
    copy = copy;
    EXPECT_EQ(log.Take(), "changed changed");
    EXPECT_STREQ(copy.GetName(), "Name");
    EXPECT_EQ(ToText(copy, 3), "3");
    copy.SetMax(8);
    EXPECT_EQ(copy.GetPositionMapper()->PositionToValue(1), 4) << "frozen at the copied range";
}

TEST(ParamInfo, BorrowsWhatItDoesNotOwn) {
    const CParamValueToText borrowed("%.1f", false, "{value}");
    CParamInfo info;
    info.SetValueToText(&borrowed, false);
    info.SetValueToText(&borrowed, false);
    EXPECT_EQ(ToText(info, 3), "3.0");
    info.SetValueToText(new CParamValueToText("%.3f", false, "{value}"), true);
    info.SetValueToText(info.GetValueToText(), true);
    EXPECT_EQ(ToText(info, 3), "3.000");
}

TEST(FunctionPositionMapper, BendsThePositions) {
    using namespace Math::FunctionsLibrary;
    const auto make = [](int type, double min, double max) {
        return std::make_unique<CFunctionPositionMapper>(
            type, Math::TFunction<NormExp2>::GetInstance()->Clone(),
            Math::TFunction<NormLog2>::GetInstance()->Clone(), min, max);
    };
    auto original = make(kFloat, 0, 20);
    const std::unique_ptr<IParamPositionMapper> rate(original->Clone());
    original.reset();
    EXPECT_DOUBLE_EQ(rate->ValueToPosition(0.4), 0.23804628387473534);
    EXPECT_DOUBLE_EQ(rate->PositionToValue(0.5), 1.8099751242241786);
    EXPECT_DOUBLE_EQ(rate->PositionToValue(1), 20);
    EXPECT_NEAR(rate->ValueToPosition(25), 1.048, 0.001) << "no clamping";
    EXPECT_EQ(make(kBoolean, 0, 1)->ValueToPosition(0.5), 0);
    EXPECT_EQ(make(kFloat, 5, 5)->ValueToPosition(6), 1);
}

TEST(CaptureParam, StaysWithinItsRange) {
    CCaptureParam param;
    param.SetValue(3);
    EXPECT_EQ(param.GetValue(), 0) << "no range yet";
    param.GetInfo().SetMax(10);

    CEventLog log;
    log.ListenTo(param);
    log.Listen(param.GetValueSetEvent(), "set");
    struct Case {
        double value, result;
        const char* events;
    };
    const Case cases[] = {{12, 10, "value set"},
                          {12, 10, "set"},
                          {2.4, 2.4, "value set"},
                          {-1, 0, "value set"},
                          {kNaN, 10, "value set"}};
    for (const Case& c : cases) {
        param.SetValue(c.value);
        EXPECT_EQ(param.GetValue(), c.result);
        EXPECT_EQ(log.Take(), c.events) << c.value;
    }
    param.GetInfo().SetMax(5);
    EXPECT_EQ(param.GetValue(), 5);
    EXPECT_EQ(log.Take(), "value");
}

TEST(CaptureParam, HasOneGestureAtATime) {
    CCaptureParam param;
    CEventLog log;
    log.ListenTo(param);
    param.EndCapture();
    param.BeginCapture();
    param.BeginCapture();
    EXPECT_TRUE(param.IsCaptured());
    EXPECT_EQ(log.Take(), "begin");
    param.EndCapture();
    param.EndCapture();
    EXPECT_FALSE(param.IsCaptured());
    EXPECT_EQ(log.Take(), "end");
}

TEST(MTCaptureParamThreads, ListenersComeAndGoWhileTheValueChanges) {
    CMTCaptureParam param;
    param.GetInfo().SetMax(1000);
    std::thread writer([&] {
        param.BeginCapture();
        for (int i = 1; i <= 1000; ++i)
            param.SetValue(i);
        param.EndCapture();
    });
    double last = 0;
    for (int i = 0; i < 1000; ++i) {
        CEventLog log;
        log.ListenTo(param);
        const double value = param.GetValue();
        EXPECT_LE(last, value);
        last = value;
        param.IsCaptured();
    }
    writer.join();
    EXPECT_EQ(param.GetValue(), 1000);
}

TEST(ConstantToCaptureParamAdapter, ReadsTheConstant) {
    Math::CConstant constant(3);
    const CConstantToCaptureParamAdapter adapter(&constant, false);
    constant.SetValue(4);
    EXPECT_EQ(adapter.GetValue(), 4);
    EXPECT_EQ(CConstantToCaptureParamAdapter(nullptr, false).GetValue(), 0);
    EXPECT_EQ(CConstantToCaptureParamAdapter(new Math::CConstant(2), true).GetValue(), 2);
}

} // namespace
} // namespace Vantor::DataModel::Objects
