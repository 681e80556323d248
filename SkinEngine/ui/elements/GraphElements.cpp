#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/ui/attributes/GraphAttributes.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "SkinEngine/widgets/graphs/GraphWidgets.h"

namespace Vantor::AppEngine {

using namespace DataModel::GUIWidgets;
using DataModel::MakeBooleanInfo;
using DataModel::WrapParam;

namespace {

bool IsVertical(const CElement& element) {
    return element.Is("orientation", "vertical");
}

void ExposeExtraPixels(CElement& element, const CZoomableGraphics& drawer) {
    const auto expose = [&](const char* property, double (CZoomableGraphics::*get)() const) {
        element.Expose(property, [&] {
            return DataModel::WrapConstParam(MakeCountInfo((drawer.*get)()), drawer, get,
                                             drawer.GetExtraPixelsChangedEvent());
        });
    };
    expose("x_extra_pixels", &CZoomableGraphics::GetXExtraPixels);
    expose("y_extra_pixels", &CZoomableGraphics::GetYExtraPixels);
}

void AddGraph(CElement& element, std::unique_ptr<GUI::ILightWidget> graph) {
    if (const auto* drawer = dynamic_cast<const CZoomableGraphics*>(&graph->GetGraphics()))
        ExposeExtraPixels(element, *drawer);
    AddAreaWidget(element, std::move(graph), kIgnoresMouse);
}

template <class Widget>
std::unique_ptr<Widget> MakeCurveWidget(CElement& element) {
    auto widget = std::make_unique<Widget>(element.GetModel().GetMissingCurve());
    LinkCurve(element, widget->GetViewer());
    ReadCurveViewerOptions(element, widget->GetViewer());
    return widget;
}

template <class Widget>
std::unique_ptr<Widget> MakeAxisWidget(CElement& element) {
    auto widget = std::make_unique<Widget>(element.GetModel().GetMissingParam().GetInfo());
    ReadDescribedAxis(element, widget->GetViewer());
    return widget;
}

void ReadGridLines(const CElement& element, CGridGraphics& drawer) {
    const auto& attributes = element.GetAttributes();
    const Graphics::CColor color = ReadLineColor(element);
    drawer.SetOriginColor(ReadLineColor(element, "origin_color"));
    drawer.SetOriginPenStyle(ReadPenStyle(attributes, "origin_pen_style"));
    drawer.SetColor(color);
    drawer.SetPenStyle(ReadPenStyle(attributes, "pen_style"));
    drawer.SetSubdivColor(ReadColor(attributes, "subdiv_color", color));
    drawer.SetSubdivPenStyle(ReadPenStyle(attributes, "subdiv_pen_style"));
    drawer.SetXSubdivCount(element.GetInt("x_subdiv_count", 0));
    drawer.SetYSubdivCount(element.GetInt("y_subdiv_count", 0));
}

void ReadCurvePen(CElement& element, CBaseCurveGraphics& drawer) {
    drawer.SetColor(ReadLineColor(element));
    drawer.SetPenStyle(ReadPenStyle(element.GetAttributes(), "pen_style"));
    drawer.SetAntiAlias(!element.Is("anti_alias", "false"));
    element.Expose("anti_alias", [&] {
        return WrapParam(MakeBooleanInfo("Off;On", drawer.IsAntiAlias()), drawer,
                         &CBaseCurveGraphics::IsAntiAlias, &CBaseCurveGraphics::SetAntiAlias);
    });
}

/// False for a value format that is refused.
bool ReadLabels(const CElement& element, CGUIRulerGraphics& drawer, bool isVertical,
                int defaultMargin = 0) {
    drawer.SetTextColor(ReadLineColor(element));
    drawer.SetOrientation(isVertical);
    drawer.SetMargin(element.GetInt(isVertical ? "v_margin" : "h_margin", defaultMargin));
    drawer.SetCenteredText(element.Is(isVertical ? "text_v_align" : "text_h_align", "center"));
    drawer.SetFont(element.GetStyle().font);
    return element.GetModelFactory().ReadValueFormat(drawer.GetConverter(),
                                                     element.GetAttributes());
}

void ReadColorMap(const CElement& element, CBaseColorMapDrawer& drawer) {
    ReadGradient(element, drawer);
    drawer.SetAntiAlias(!element.Is("anti_alias", "false"));
    drawer.SetSampleRate(element.GetFloat("sample_rate", 1));
}

} // namespace

void OpenGrid(CElement& element) {
    const auto& missing = element.GetModel().GetMissingParam().GetInfo();
    auto grid = std::make_unique<CGUIGrid>(missing, missing);
    const bool hasX = element.Has("x_param_info_id");
    const bool hasY = element.Has("y_param_info_id");
    if (hasX) ReadDescribedAxis(element, grid->GetViewer().x, "x_");
    if (hasY) ReadDescribedAxis(element, grid->GetViewer().y, "y_");
    if (!hasX && !hasY)
        LogWarning(element.GetLog(), element.GetParser().GetCurrentFile(),
                   ", not connected to any parameter information (x or y)");
    grid->GetDrawer().SetXLinesOn(hasX);
    grid->GetDrawer().SetYLinesOn(hasY);
    ReadGridLines(element, grid->GetDrawer());
    AddGraph(element, std::move(grid));
}

void OpenCurveGrid(CElement& element) {
    auto grid = MakeCurveWidget<CGUICurveGridViewer>(element);
    ReadGridLines(element, grid->GetDrawer());
    AddGraph(element, std::move(grid));
}

void OpenCurveGraph(CElement& element) {
    auto graph = MakeCurveWidget<CGUICurveViewer>(element);
    ReadCurvePen(element, graph->GetDrawer());
    graph->GetDrawer().SetBarGraph(element.Is("graph_style", "bargraph"));
    graph->GetDrawer().SetSampleRate(element.GetFloat("sample_rate", 1));
    AddGraph(element, std::move(graph));
}

void OpenXYCurvesGraph(CElement& element) {
    using enum CXYCurvesGraphics::EGraphStyle;
    const auto& missing = element.GetModel().GetMissingCurve();
    auto graph = std::make_unique<CXYCurvesViewer>(missing, missing);
    CXYCurvesGraphics& drawer = graph->GetDrawer();
    ReadCurvePair(element, graph->GetViewer().x, graph->GetViewer().y);
    ReadCurvePen(element, drawer);
    ReadPositionsCount(element, drawer);
    drawer.SetGraphStyle(element.Is("graph_style", "curve") ? Curve : Dots);
    element.Expose("graph_style", [&] {
        const int style = static_cast<int>(drawer.GetGraphStyle());
        return WrapParam(DataModel::MakeEnumerationInfo("Dots;Curve", style), drawer,
                         &CXYCurvesGraphics::GetGraphStyle, &CXYCurvesGraphics::SetGraphStyle);
    });
    AddGraph(element, std::move(graph));
}

void OpenRuler(CElement& element) {
    auto ruler = MakeAxisWidget<CGUIRuler>(element);
    ReadLabels(element, ruler->GetDrawer(), IsVertical(element), element.GetInt("margin", 0));
    ruler->GetDrawer().FitHeightToText();
    CPlacement placement = ReadAreaPlacement(element, kIgnoresMouse);
    if (placement.hasAutoHeight) placement.size.SetHeight(ruler->GetSize().GetHeight());
    placement.hasAutoHeight = false;
    AddWidget(element, std::move(ruler), placement);
}

void OpenCurveXScale(CElement& element) {
    auto ruler = MakeCurveWidget<CGUIXCurveRuler>(element);
    element.Require(ReadLabels(element, ruler->GetDrawer(), false));
    AddGraph(element, std::move(ruler));
}

void OpenCurveYScale(CElement& element) {
    auto ruler = MakeCurveWidget<CGUIYCurveRuler>(element);
    ReadLabels(element, ruler->GetDrawer(), true);
    AddGraph(element, std::move(ruler));
}

void OpenColorScale(CElement& element) {
    auto scale = MakeAxisWidget<CGUIColorScaleViewer>(element);
    ReadGradient(element, scale->GetDrawer());
    scale->GetDrawer().SetVertical(IsVertical(element));
    AddGraph(element, std::move(scale));
}

void OpenSurfaceColorMap(CElement& element) {
    auto map = std::make_unique<CGUISurfaceColorMap>(element.GetModel().GetMissingSurface());
    LinkSurface(element, map->GetViewer());
    ReadSurfaceViewerOptions(element, map->GetViewer());
    ReadColorMap(element, map->GetDrawer());
    map->GetDrawer().SetVertical(IsVertical(element));
    AddGraph(element, std::move(map));
}

void OpenCurveOverTimeColorMap(CElement& element) {
    using Drawer = CGUICurveOverTimeColorMapDrawer;
    ISkinModel& model = element.GetModel();
    auto map = std::make_unique<CGUICurveOverTimeColorMap>(model.GetTimerProvider(),
                                                           model.GetMissingCurve());
    LinkCurve(element, map->GetViewer());
    // To the skin, x is the time.
    ReadViewerConfigOptions(element, map->GetViewer().GetXAxisConfig(), "y_");
    ReadViewerConfigOptions(element, map->GetViewer().GetYAxisConfig(), "z_");
    Drawer& drawer = map->GetDrawer();
    ReadColorMap(element, drawer);
    drawer.SetOrientation(IsVertical(element));
    drawer.SetDuration(element.GetInt("duration_ms", Drawer::kDefaultDurationMs));
    drawer.SetPaused(element.Is("paused", "true"));
    element.Expose("paused", [&] {
        return WrapParam(MakeBooleanInfo("running;paused", drawer.IsPaused()), drawer,
                         &Drawer::IsPaused, &Drawer::SetPaused);
    });
    AddGraph(element, std::move(map));
}

} // namespace Vantor::AppEngine
