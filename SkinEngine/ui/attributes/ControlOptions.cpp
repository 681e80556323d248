/*
 * Reads the attributes that tell controls and viewers how to lay out values, and exposes the
 * matching properties. ReadViewerConfigOptions does the work for a single axis, and the readers
 * for controls, curves and surfaces call it with a prefix for each axis before they add what is
 * their own. Values are set before they are exposed, because the descriptions take their defaults
 * from the object. The properties refer to the objects passed in, which have to outlive them.
 */
#include "SkinEngine/ui/attributes/ControlOptions.h"

#include "SkinEngine/model/KeywordAttributes.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/widgets/CPushableWidgetState.h"
#include "datamodel/Controls/CParamControl.h"
#include "datamodel/Controls/IFunctionViewers.h"

namespace Vantor::AppEngine {

using Controls::IParamViewer;
using DataModel::MakeFloatInfo;
using DataModel::WrapParam;

namespace {

void ExposeViewerConfig(CElement& element, Controls::IParamViewerConfig& config,
                        const std::string& prefix) {
    using Config = Controls::IParamViewerConfig;
    element.Expose(prefix + "positions_count", [&] {
        return WrapParam(DataModel::MakeIntegerInfo(0, 1, config.GetSubdividedStepsCount()), config,
                         &Config::GetStepsCount, &Config::SetStepsCount);
    });
    element.Expose(prefix + "zoom", [&] {
        // The upper limit comes from the element, 10 by default, while the lower one stays at 1,
        // the zoom that shows the whole range.
        const float maxZoom = element.GetFloat(prefix + "max_zoom", 10);
        return WrapParam(MakeFloatInfo(1, maxZoom, config.GetZoom()), config, &Config::GetZoom,
                         &Config::SetZoom, config.GetZoomChangedEvent());
    });
    element.Expose(prefix + "offset", [&] {
        return WrapParam(MakeFloatInfo(0, 1, config.GetOffset()), config, &Config::GetOffset,
                         &Config::SetOffset, config.GetOffsetChangedEvent());
    });
}

// Hands out the addresses of the viewer's own events: a change of position, and the begin and end
// of a gesture. They are valid only while the viewer lives.
DataModel::COwnerEvents GetPositionEvents(const IParamViewer& viewer) {
    return {&viewer.GetPositionChangedEvent(), &viewer.GetBeginCaptureEvent(),
            &viewer.GetEndCaptureEvent()};
}

// A skin that drives this object edits the parameter as a drag does.
void ExposeControlPosition(CElement& element, Controls::IParamControl& control,
                           const std::string& prefix) {
    element.Expose(prefix + "value", [&] {
        auto position = WrapParam(MakeFloatInfo(0, 1, control.GetPosition()), control,
                                  &IParamViewer::GetPosition, &Controls::IParamControl::SetPosition,
                                  GetPositionEvents(control));
        // Forwards a gesture on the property to the control, so that the edits between begin and
        // end belong together. The lambdas capture only the control, as they are kept after this
        // function's locals are gone.
        position->SetCaptureMembers([&control] { control.BeginCapture(); },
                                    [&control] { control.EndCapture(); });
        return position;
    });
}

} // namespace

void ReadViewerConfigOptions(CElement& element, Controls::IParamViewerConfig& config,
                             const std::string& prefix) {
    const Containers::IConstNamedAttributes& attributes = element.GetAttributes();
    // Set only when given, so that a count from elsewhere survives, such as the number of frames
    // of a film strip.
    if (const auto steps = element.GetGivenInt(prefix + "positions_count"))
        config.SetStepsCount(*steps);
    config.SetResponseCurve(
        GetResponseCurveAttribute(attributes, (prefix + "response_curve").c_str()));
    element.Require(
        element.GetModelFactory().SetupReverseParam(config, attributes, prefix.c_str()));
    // Zoom and offset go in before ExposeViewerConfig, which takes them as the defaults of its
    // properties.
    config.SetZoom(element.GetFloat(prefix + "zoom", 1));
    config.SetOffset(element.GetFloat(prefix + "offset", 0));
    config.SetPositionsZoomEnabled(element.Is(prefix + "enable_positions_zoom", "true"));
    config.SetPositionsZoomBaseFactor(element.GetInt(prefix + "positions_zoom_base_factor", 1));
    config.SetMaxPositionsZoom(element.GetInt(prefix + "max_positions_zoom", -1));
    config.SetLogarithmic(element.Is(prefix + "scale", "log"));
    // On unless the attribute says "false", whereas the zoom of positions and the logarithmic
    // scale are off unless asked for.
    config.SetUseParameterCurve(!element.Is(prefix + "use_parameter_curve", "false"));
    ExposeViewerConfig(element, config, prefix);
}

// The control is itself the configuration of its axis, so it goes straight to the common reader.
void ReadParamControlOptions(CElement& element, Controls::CParamControl& control,
                             const std::string& prefix) {
    ReadViewerConfigOptions(element, control, prefix);
    control.SetFineRatio(element.GetInt(prefix + "fine_ratio", 10));
    ExposeControlPosition(element, control, prefix);
    // The UI receives a plain pointer and no ownership, so the control must stay at its address
    // while the UI listens to it.
    element.GetUI().AddCaptureSource(&control);
}

void ReadParamViewerOptions(CElement& element, IParamViewer& viewer) {
    ReadViewerConfigOptions(element, viewer);
    // A viewer has no position to set, so the property is read-only, yet it still passes on the
    // changes and gestures of the viewer.
    element.Expose("value", [&] {
        return DataModel::WrapConstParam(MakeFloatInfo(0, 1, viewer.GetPosition()), viewer,
                                         &IParamViewer::GetPosition, GetPositionEvents(viewer));
    });
}

void ReadCurveViewerOptions(CElement& element, Controls::ICurveViewer& viewer,
                            const std::string& prefix) {
    using Viewer = Controls::ICurveViewer;
    // Prefixes add up: a curve read with "x_curve." has the zoom of its horizontal axis in
    // "x_curve.x_zoom" and that of its vertical one in "x_curve.y_zoom".
    ReadViewerConfigOptions(element, viewer.GetXAxisConfig(), prefix + "x_");
    ReadViewerConfigOptions(element, viewer.GetYAxisConfig(), prefix + "y_");
    // Two curves of a pair share this one attribute, but each exposes its orientation under its
    // own prefix and can be turned separately afterwards.
    viewer.SetOrientation(element.Is("orientation", "vertical"));
    element.Expose(prefix + "orientation", [&] {
        return WrapParam(DataModel::MakeBooleanInfo("horizontal;vertical", viewer.GetOrientation()),
                         viewer, &Viewer::GetOrientation, &Viewer::SetOrientation);
    });
}

// Like the curve reader with a third axis, but without an orientation.
void ReadSurfaceViewerOptions(CElement& element, Controls::ISurfaceViewer& viewer,
                              const std::string& prefix) {
    ReadViewerConfigOptions(element, viewer.GetXAxisConfig(), prefix + "x_");
    ReadViewerConfigOptions(element, viewer.GetYAxisConfig(), prefix + "y_");
    ReadViewerConfigOptions(element, viewer.GetZAxisConfig(), prefix + "z_");
}

void ExposePushedState(CElement& element, GUIWidgets::CPushableWidgetState& state) {
    element.Expose("pushed", "Pushed", [&] {
        // Skins map this range through their links, so its odd maximum has to stay.
        Objects::CParamInfo info = DataModel::MakeBooleanInfo("up;down");
        // With 2 as the maximum, a pushed widget gives 1 and so stands at the middle of the range,
        // not at its end.
        info.SetMax(2);
        info.SetDefault(static_cast<int>(state.GetValue()));
        return DataModel::WrapConstParam(info, state, &GUIWidgets::CPushableWidgetState::IsPushed,
                                         state.GetValueChangedEvent());
    });
}

// Alt is the fallback for a missing attribute and for any value but "ctrl".
GUI::EModifierKey ReadResetModifier(const CElement& element) {
    return element.Is("reset_modifier_key", "ctrl") ? GUI::EModifierKey::Control
                                                    : GUI::EModifierKey::Alt;
}

} // namespace Vantor::AppEngine
