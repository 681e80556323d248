#pragma once

#include "SkinEngine/widgets/TViewerWidget.h"
#include "SkinEngine/widgets/graphs/CColorScaleGraphics.h"
#include "SkinEngine/widgets/graphs/CGUIRulerGraphics.h"
#include "SkinEngine/widgets/graphs/CGridGraphics.h"
#include "SkinEngine/widgets/graphs/ColorMapDrawers.h"
#include "SkinEngine/widgets/graphs/CurveGraphics.h"
#include "datamodel/Controls/FunctionViewers.h"
#include "foundation/System/timers/ITimerProvider.h"

namespace Vantor::DataModel::GUIWidgets {

// The widgets of the graphs. What each of them shows is told by its drawer.

/// One viewer for each direction.
template <class Viewer>
struct TViewerPair {
    template <class Object>
    TViewerPair(const Object* xObject, const Object* yObject) : x(xObject), y(yObject) {}

    Viewer x;
    Viewer y;
};

class CGUIGrid : public TViewerWidget<TViewerPair<Controls::CParamViewerConfig>, CGridGraphics> {
public:
    CGUIGrid(const Objects::IConstParamInfo& xInfo, const Objects::IConstParamInfo& yInfo);
};

/// The grid on the axes of a curve. The lines of the argument are vertical whatever the viewer is.
class CGUICurveGridViewer : public TViewerWidget<Controls::CCurveViewer, CGridGraphics> {
public:
    explicit CGUICurveGridViewer(const Objects::IConstCaptureCurve& curve);
};

class CGUICurveViewer : public TViewerWidget<Controls::CCurveViewer, CCurveGraphics> {
public:
    explicit CGUICurveViewer(const Objects::IConstCaptureCurve& curve);
};

class CXYCurvesViewer
    : public TViewerWidget<TViewerPair<Controls::CCurveViewer>, CXYCurvesGraphics> {
public:
    CXYCurvesViewer(const Objects::IConstCaptureCurve& xCurve,
                    const Objects::IConstCaptureCurve& yCurve);
};

class CGUIRuler : public TViewerWidget<Controls::CParamViewerConfig, CGUIRulerGraphics> {
public:
    explicit CGUIRuler(const Objects::IConstParamInfo& info);
};

/// A row with the arguments of a curve.
class CGUIXCurveRuler : public TViewerWidget<Controls::CCurveViewer, CGUIRulerGraphics> {
public:
    explicit CGUIXCurveRuler(const Objects::IConstCaptureCurve& curve);
};

/// A column with the values of a curve.
class CGUIYCurveRuler : public TViewerWidget<Controls::CCurveViewer, CGUIRulerGraphics> {
public:
    explicit CGUIYCurveRuler(const Objects::IConstCaptureCurve& curve);
};

class CGUIColorScaleViewer
    : public TViewerWidget<Controls::CParamViewerConfig, CColorScaleGraphics> {
public:
    explicit CGUIColorScaleViewer(const Objects::IConstParamInfo& info);
};

class CGUISurfaceColorMap
    : public TViewerWidget<Controls::CSurfaceViewer, CGUISurfaceColorMapDrawer> {
public:
    explicit CGUISurfaceColorMap(const Objects::IConstCaptureSurface& surface);
};

/// Ticks by itself. The timers must outlive it and run on the user-interface thread; without any
/// it stays empty.
class CGUICurveOverTimeColorMap
    : public TViewerWidget<Controls::CCurveViewer, CGUICurveOverTimeColorMapDrawer> {
public:
    CGUICurveOverTimeColorMap(System::ITimerProvider* timers,
                              const Objects::IConstCaptureCurve& curve);
    ~CGUICurveOverTimeColorMap() override;

private:
    System::ITimerProvider* const timers_;
    Core::TCommand<CGUICurveOverTimeColorMapDrawer> tick_{&GetDrawer(),
                                                          &CGUICurveOverTimeColorMapDrawer::Tick};
};

} // namespace Vantor::DataModel::GUIWidgets
