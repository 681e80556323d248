/*
 * Assembles the graph widgets: each constructor passes its base the curves, surface or parameters
 * to show and a function that makes the drawer from their viewer. Where the drawer wants axes or
 * two viewers, that function is a lambda which picks them. The map over time also registers a
 * timer for as long as it lives.
 */
#include "SkinEngine/widgets/graphs/GraphWidgets.h"

namespace Vantor::DataModel::GUIWidgets {

using Objects::IConstCaptureCurve;
using Objects::IConstParamInfo;

namespace {

// At the default duration of 5000 ms, a hundredth of the map falls due between two ticks.
constexpr int kTickMs = 50;

} // namespace

CGUIGrid::CGUIGrid(const IConstParamInfo& xInfo, const IConstParamInfo& yInfo)
    : TViewerWidget([](auto& axes) { return CGridGraphics(axes.x, axes.y); }, xInfo, yInfo) {}

CGUICurveGridViewer::CGUICurveGridViewer(const IConstCaptureCurve& curve)
    : TViewerWidget(
          [](auto& viewer) {
              return CGridGraphics(viewer.GetXAxisConfig(), viewer.GetYAxisConfig());
          },
          curve) {}

CGUICurveViewer::CGUICurveViewer(const IConstCaptureCurve& curve)
    : TViewerWidget(DrawViewer, curve) {}

CXYCurvesViewer::CXYCurvesViewer(const IConstCaptureCurve& xCurve, const IConstCaptureCurve& yCurve)
    : TViewerWidget([](auto& viewers) { return CXYCurvesGraphics(viewers.x, viewers.y); }, xCurve,
                    yCurve) {}

CGUIRuler::CGUIRuler(const IConstParamInfo& info) : TViewerWidget(DrawViewer, info) {}

CGUIXCurveRuler::CGUIXCurveRuler(const IConstCaptureCurve& curve)
    : TViewerWidget([](auto& viewer) { return CGUIRulerGraphics(viewer.GetXAxisConfig()); },
                    curve) {}

CGUIYCurveRuler::CGUIYCurveRuler(const IConstCaptureCurve& curve)
    : TViewerWidget([](auto& viewer) { return CGUIRulerGraphics(viewer.GetYAxisConfig()); },
                    curve) {
    // The drawer is made from an axis alone, so it has to be told that this one stands upright.
    GetDrawer().SetOrientation(true);
}

CGUIColorScaleViewer::CGUIColorScaleViewer(const IConstParamInfo& info)
    : TViewerWidget(DrawViewer, info) {}

CGUISurfaceColorMap::CGUISurfaceColorMap(const Objects::IConstCaptureSurface& surface)
    : TViewerWidget(DrawViewer, surface) {}

CGUICurveOverTimeColorMap::CGUICurveOverTimeColorMap(System::ITimerProvider* timers,
                                                     const IConstCaptureCurve& curve)
    : TViewerWidget(DrawViewer, curve), timers_(timers) {
    if (timers_) timers_->AddTimer(kTickMs, &tick_);
}

CGUICurveOverTimeColorMap::~CGUICurveOverTimeColorMap() {
    // The provider was given the address of a member, so the timer is removed before that member
    // is destroyed.
    if (timers_) timers_->RemoveTimer(&tick_, false);
}

} // namespace Vantor::DataModel::GUIWidgets
