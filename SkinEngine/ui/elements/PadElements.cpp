#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/ui/attributes/ControlOptions.h"
#include "SkinEngine/ui/attributes/ImageAttributes.h"
#include "SkinEngine/ui/attributes/StyleAttributes.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/builder/Links.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "SkinEngine/widgets/pads/CGUIImageParamJoystick.h"
#include "SkinEngine/widgets/pads/CGUIXYZoomSelector.h"

#include <limits>

namespace Vantor::AppEngine {

namespace {

using GUIWidgets::CParamScratchPad;

// The prefix selects the axis: "x_" looks for "x_param_id", and "x_zoom_" for "x_zoom_param_id".
bool IsBound(const CElement& element, const std::string& prefix) {
    return element.Has(prefix + "param_id");
}

// An axis that names no parameter stays on the stand-in.
void ReadAxis(CElement& element, Controls::CParamControl& control, const std::string& prefix) {
    if (IsBound(element, prefix)) LinkParam(element, control, prefix);
    // Read for an unbound axis too, so the control has its options either way.
    ReadParamControlOptions(element, control, prefix);
}

// Only logs. The pad is still created and takes its place in the layout.
void WarnOfUnboundPad(const CElement& element, const char* axes) {
    LogWarning(element.GetLog(), element.GetParser().GetCurrentFile(),
               ", not connected to any parameter (", axes, ")");
}

// Pad must be constructible from three parameters and offer the X, Y and Z controls,
// SetZEditEnabled and GetMouseControl.
template <class Pad>
std::unique_ptr<Pad> MakeThreeAxesPad(CElement& element) {
    Objects::ICaptureParam* const missing = &element.GetModel().GetMissingParam();
    auto pad = std::make_unique<Pad>(missing, missing, missing);
    ReadAxis(element, pad->GetXControl(), "x_");
    ReadAxis(element, pad->GetYControl(), "y_");
    ReadAxis(element, pad->GetZControl(), "z_");
    pad->SetZEditEnabled(IsBound(element, "z_"));
    pad->GetMouseControl().SetResetModifierKeys(ReadResetModifier(element));
    if (!IsBound(element, "x_") && !IsBound(element, "y_") && !IsBound(element, "z_"))
        WarnOfUnboundPad(element, "x, y or z");
    return pad;
}

// One name serves as attribute and property. An absent attribute leaves the range that the pad
// already has.
void ReadPixelRange(CElement& element, CParamScratchPad& pad, const char* name,
                    int (CParamScratchPad::*get)() const, void (CParamScratchPad::*set)(int)) {
    if (const auto range = element.GetGivenInt(name)) (pad.*set)(*range);
    // Comes after the setter, so the info carries the given value: "x_pixel_range" of 300 makes an
    // info from 0 to the largest int with 300 as its value. The property works on the pad itself,
    // whose address stays the same when its unique_ptr is moved on.
    element.Expose(name, [&] {
        constexpr int kMost = std::numeric_limits<int>::max();
        return DataModel::WrapParam(DataModel::MakeIntegerInfo(0, kMost, (pad.*get)()), pad, get,
                                    set);
    });
}

// An axis without a parameter is disabled outright. For a bound one the model factory sets the
// enabled state up from the attributes with the same prefix.
void ReadAxisEnabled(CElement& element, Controls::CParamControl& control, const char* prefix) {
    if (!IsBound(element, prefix)) return control.SetEnabled(false);
    element.Require(
        element.GetModelFactory().SetupEnabledParam(control, element.GetAttributes(), prefix));
}

// One direction takes up to three parameters. For "x_" they are named by "x_param_id",
// "x_zoom_param_id" and "x_offset_param_id".
void ReadZoomAxis(CElement& element, GUIWidgets::CZoomAxis& axis, const std::string& prefix) {
    ReadAxis(element, axis.pointer, prefix);
    ReadAxis(element, axis.zoom, prefix + "zoom_");
    ReadAxis(element, axis.offset, prefix + "offset_");
}

} // namespace

void OpenXYParamPad(CElement& element) {
    Objects::ICaptureParam* const missing = &element.GetModel().GetMissingParam();
    auto pad = std::make_unique<GUIWidgets::CGUIParamMouseCoordinates>(missing, missing);
    ReadAxis(element, pad->GetXControl(), "x_");
    ReadAxis(element, pad->GetYControl(), "y_");
    if (!IsBound(element, "x_") && !IsBound(element, "y_")) WarnOfUnboundPad(element, "x or y");
    AddAreaWidget(element, std::move(pad), kTakesMouse);
}

void OpenXYZParamScratchPad(CElement& element) {
    using Pad = CParamScratchPad;
    auto pad = MakeThreeAxesPad<Pad>(element);
    // The three ranges are independent, each with its own attribute, getter and setter.
    ReadPixelRange(element, *pad, "x_pixel_range", &Pad::GetXPixelRange, &Pad::SetXPixelRange);
    ReadPixelRange(element, *pad, "y_pixel_range", &Pad::GetYPixelRange, &Pad::SetYPixelRange);
    ReadPixelRange(element, *pad, "z_pixel_range", &Pad::GetZPixelRange, &Pad::SetZPixelRange);
    AddAreaWidget(element, std::move(pad), kTakesMouse);
}

void OpenXYZImageParamJoystick(CElement& element) {
    auto joystick = MakeThreeAxesPad<GUIWidgets::CGUIImageParamJoystick>(element);
    ReadAxisEnabled(element, joystick->GetXControl(), "x_");
    ReadAxisEnabled(element, joystick->GetYControl(), "y_");
    ReadAxisEnabled(element, joystick->GetZControl(), "z_");
    GUIWidgets::CImageJoystickGraphics& drawer = joystick->GetDrawer();
    LoadStateImages(element, {"thumb_image"}, drawer.GetCatalog());
    // The drawer's present margins are the defaults, so an absent attribute changes nothing.
    drawer.SetHMargin(element.GetInt("h_margin", drawer.GetHMargin()));
    drawer.SetVMargin(element.GetInt("v_margin", drawer.GetVMargin()));
    // Has to come before the joystick is moved into AddAreaWidget.
    ExposePushedState(element, joystick->GetState());
    AddAreaWidget(element, std::move(joystick), kTakesMouse);
}

void OpenXYZoomSelectPad(CElement& element) {
    Objects::ICaptureParam* const missing = &element.GetModel().GetMissingParam();
    auto selector = std::make_unique<GUIWidgets::CGUIXYZoomSelector>(missing, missing, missing,
                                                                     missing, missing, missing);
    ReadZoomAxis(element, selector->GetXAxis(), "x_");
    ReadZoomAxis(element, selector->GetYAxis(), "y_");
    selector->GetDrawer().SetColor(ReadColor(element.GetAttributes(), "color", {255, 255, 255}));
    selector->GetMouseControl().SetResetModifierKeys(ReadResetModifier(element));
    AddAreaWidget(element, std::move(selector), kTakesMouse);
}

} // namespace Vantor::AppEngine
