/*
 * Checks how the viewers of a curve and of a surface turn function values into positions on their
 * axes, and which events they raise when the function, an axis or the connection changes. The log
 * collects the names of events in the order they come, and Take returns them and empties it, so
 * each expectation covers what happened since the one before.
 */
#include "datamodel/Controls/FunctionViewers.h"

#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureSurface.h"
#include "math/FunctionsLibrary.h"
#include "math/TFunction.h"
#include "tests/datamodel/EventLog.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Controls {
namespace {

Objects::CParamInfo MakeAxis(double max) {
    return Objects::CParamInfo(Objects::kFloat, "", "", "", nullptr, 0, max, 0);
}

struct CurveViewerTest : testing::Test {
    CurveViewerTest() {
        curve.GetInfo().SetXInfo(MakeAxis(2));
        curve.GetInfo().SetYInfo(MakeAxis(1));
        log.Listen(viewer.GetCurveChangedEvent(), "curve");
        log.Listen(viewer.GetConfigChangedEvent(), "config");
        log.Listen(viewer.GetZoomChangedEvent(), "zoom");
        log.Listen(viewer.GetBeginCaptureEvent(), "begin");
        log.Listen(viewer.GetEndCaptureEvent(), "end");
    }

    Objects::CCaptureCurve curve;
    // Built from the address of the curve, so it is declared after it.
    CCurveViewer viewer{&curve};
    CEventLog log;
};

TEST_F(CurveViewerTest, PlacesTheCurveOnItsAxes) {
    // The untouched curve returns its x. Position 0.25 on an axis up to 2 is x = 0.5, which is
    // half of the y axis up to 1.
    EXPECT_EQ(viewer.GetYPosition(true, 0.25), 0.5);
    EXPECT_EQ(viewer.GetYPosition(false, 1), 2);
    EXPECT_EQ(viewer.GetYPosition(true, 1), 1);
}

TEST_F(CurveViewerTest, TellsWhenToDrawAgain) {
    curve.BeginCapture();
    curve.SetValue(*Math::TFunction<Math::FunctionsLibrary::Square>::GetInstance());
    curve.EndCapture();
    EXPECT_EQ(log.Take(), "begin curve end");
    viewer.SetOrientation(true);
    // The same orientation again raises nothing.
    viewer.SetOrientation(true);
    EXPECT_EQ(log.Take(), "config curve");
    viewer.GetXAxisConfig().SetZoom(2);
    EXPECT_EQ(log.Take(), "zoom config curve");

    Objects::CCaptureCurve other;
    viewer.Connect(other);
    EXPECT_EQ(log.Take(), "config curve config curve curve");
    // The viewer has left this curve, so neither its value nor its axis may be heard.
    curve.SetValue(curve.GetValue());
    curve.GetInfo().SetYInfo(MakeAxis(5));
    EXPECT_EQ(log.Take(), "");
    // The other curve dies at the end of this test, before the viewer of the fixture, so the
    // viewer has to let go of it.
    viewer.Connect(curve);
}

TEST(SurfaceViewer, PlacesTheSurfaceOnItsAxes) {
    Objects::CCaptureSurface surface;
    surface.GetInfo().SetXInfo(MakeAxis(1));
    surface.GetInfo().SetYInfo(MakeAxis(1));
    surface.GetInfo().SetZInfo(MakeAxis(1));
    CSurfaceViewer viewer(&surface);
    EXPECT_EQ(viewer.GetZPosition(true, 0, 1), 0.5);

    CEventLog log;
    log.Listen(viewer.GetChangedEvent(), "surface");
    log.Listen(viewer.GetConfigChangedEvent(), "config");
    viewer.GetZAxisConfig().SetStepsCount(2);
    EXPECT_EQ(log.Take(), "config surface");
    viewer.ResetStepsCounts();
    // A count of -1 means that the axis has no steps.
    EXPECT_EQ(viewer.GetZAxisConfig().GetStepsCount(), -1);
    log.Take();
    viewer.Connect(surface);
    // Connecting the surface that is already shown still tells of all three axes.
    EXPECT_EQ(log.Take(), "config surface config surface config surface");
}

} // namespace
} // namespace Vantor::DataModel::Controls
