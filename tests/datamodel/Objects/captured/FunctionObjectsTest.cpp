#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/captured/CCaptureSurface.h"
#include "datamodel/Objects/captured/CFunctionValueParam.h"
#include "math/FunctionsLibrary.h"
#include "math/TFunction.h"
#include "tests/datamodel/EventLog.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Objects {
namespace {

const Math::IFunction& Square() {
    return *Math::TFunction<Math::FunctionsLibrary::Square>::GetInstance();
}

CParamInfo MakeAxis(const char* name, double defaultValue) {
    return CParamInfo(kFloat, name, "", "", nullptr, 0, 100, defaultValue);
}

TEST(CurveInfo, DefaultsToItsValueAxis) {
    CCurveInfo info;
    CEventLog log;
    log.Listen(info.GetChangedEvent(), "changed");
    EXPECT_EQ(info.GetDefaultFunction().Evaluate(1), 0);
    info.SetYInfo(MakeAxis("y", 5));
    EXPECT_EQ(log.Take(), "changed");
    EXPECT_EQ(info.GetDefaultFunction().Evaluate(1), 5);

    CCurveInfo copy;
    CEventLog copyLog;
    copyLog.Listen(copy.GetChangedEvent(), "changed");
    copy = info;
    copy.CopyFrom(copy);
    EXPECT_EQ(copyLog.Take(), "changed changed");
    copy.SetYInfo(MakeAxis("y", 7));
    EXPECT_EQ(copyLog.Take(), "changed");
    EXPECT_EQ(copy.GetDefaultFunction().Evaluate(1), 5) << "a copy keeps the copied function";
    EXPECT_EQ(CCurveInfo(info).GetDefaultFunction().Evaluate(1), 5);
}

TEST(SurfaceInfo, DefaultsToItsValueAxis) {
    CSurfaceInfo info;
    info.SetZInfo(MakeAxis("z", 7));
    info.SetYInfo(MakeAxis("y", 9));
    EXPECT_EQ(info.GetDefaultFunction().Evaluate(1, 2), 7);
    EXPECT_STREQ(CSurfaceInfo(info).GetYInfo().GetName(), "y");
}

TEST(CaptureCurve, HoldsClones) {
    CCaptureCurve curve;
    EXPECT_EQ(curve.GetValue().Evaluate(0.3), 0.3);
    CEventLog log;
    log.ListenTo(curve);
    curve.SetValue(Square());
    curve.SetValue(curve.GetValue());
    curve.BeginCapture();
    curve.EndCapture();
    EXPECT_EQ(log.Take(), "value value begin end");
    EXPECT_EQ(curve.GetValue().Evaluate(3), 9);
    EXPECT_EQ(CCaptureSurface().GetValue().Evaluate(2, 4), 3);

    const CConstCaptureCurve borrowing(&Square());
    EXPECT_EQ(&borrowing.GetValue(), &Square());
}

TEST(CurveValueParam, FollowsItsSources) {
    CCaptureCurve curve;
    curve.SetValue(Square());
    curve.GetInfo().SetYInfo(MakeAxis("y", 5));
    CCaptureParam x;
    x.GetInfo().SetMax(10);
    x.SetValue(3);

    CCaptureCurveValueParam value(nullptr, nullptr);
    EXPECT_EQ(value.GetValue(), 0);
    CEventLog log;
    log.ListenTo(value);
    value.SetCurve(&curve);
    EXPECT_EQ(value.GetValue(), 5) << "the default while a source is missing";
    value.SetXParam(&x);
    EXPECT_EQ(value.GetValue(), 9);
    EXPECT_EQ(log.Take(), "");
    x.SetValue(2);
    EXPECT_EQ(log.Take(), "value");
    curve.GetInfo().SetYInfo(MakeAxis("height", 5));
    EXPECT_STREQ(value.GetInfo().GetName(), "height");
    EXPECT_EQ(log.Take(), "");
}

TEST(CurveValueParam, IsCapturedWhileASourceIs) {
    CCaptureCurve curve;
    CCaptureParam x;
    CCaptureCurveValueParam value(&curve, &x);
    CEventLog log;
    log.ListenTo(value);
    x.BeginCapture();
    curve.BeginCapture();
    x.EndCapture();
    EXPECT_EQ(log.Take(), "begin");
    curve.EndCapture();
    EXPECT_EQ(log.Take(), "end");

    x.BeginCapture();
    value.SetXParam(nullptr);
    EXPECT_EQ(log.Take(), "begin end") << "the end of a source that is gone would never come";
    EXPECT_FALSE(value.IsCaptured());
}

TEST(SurfaceValueParam, FollowsItsSources) {
    CCaptureSurface surface;
    CCaptureParam x, y;
    x.GetInfo().SetMax(10);
    y.GetInfo().SetMax(10);
    x.SetValue(2);
    surface.GetInfo().SetZInfo(MakeAxis("z", 1));
    CCaptureSurfaceValueParam value(&surface, &x, &y);
    CEventLog log;
    log.ListenTo(value);
    y.SetValue(6);
    EXPECT_EQ(value.GetValue(), 4);
    EXPECT_STREQ(value.GetInfo().GetName(), "z");
    value.Disconnect();
    y.SetValue(7);
    EXPECT_EQ(log.Take(), "value");
    EXPECT_EQ(value.GetValue(), 1);
}

} // namespace
} // namespace Vantor::DataModel::Objects
