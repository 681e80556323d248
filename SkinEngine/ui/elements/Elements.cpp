#include "SkinEngine/ui/elements/Elements.h"

namespace Vantor::AppEngine {

namespace {

using Requests = decltype(CElementType::requests);

constexpr bool kUnstyled = false;
constexpr Requests kParam{"param_id"};
constexpr Requests kParams{"x_param_id", "y_param_id", "z_param_id"};
constexpr Requests kInfo{"param_info_id"};
constexpr Requests kInfos{"x_param_info_id", "y_param_info_id", "z_param_info_id"};
constexpr Requests kString{"string_id"};
constexpr Requests kCurve{"curve_id"};
constexpr Requests kCurves{"x_curve_id", "y_curve_id"};
constexpr Requests kSurface{"surface_id"};
constexpr Requests kAction{"action_id", "action"};
constexpr Requests kZoomParams{"x_param_id",      "y_param_id",        "x_zoom_param_id",
                               "y_zoom_param_id", "x_offset_param_id", "y_offset_param_id"};

constexpr CElementType kElementTypes[] = {
    {"ROW", OpenRow},
    {"COLUMN", OpenColumn},
    {"LAYER_STACK", OpenLayerStack},
    {"CELL", OpenCell},
    {"TABLE", OpenTable},
    {"TABLE_ROW", OpenTableRow},

    {"IMAGE_PARAM_KNOB", OpenImageParamKnob, kParam},
    {"IMAGE_PARAM_SLIDER", OpenImageParamSlider, kParam},
    {"IMAGE_PARAM_METER", OpenImageParamMeter, kParam},
    {"IMAGE_PARAM_LINEAR_METER", OpenImageParamLinearMeter, kParam},

    {"IMAGE_PARAM_BUTTON", OpenImageParamButton, kParam},
    {"INVISIBLE_PARAM_BUTTON", OpenInvisibleParamButton, kParam},
    {"IMAGE_PARAM_TOGGLE_SWITCH", OpenImageParamToggleSwitch, kParam},
    {"INVISIBLE_PARAM_TOGGLE_SWITCH", OpenInvisibleParamToggleSwitch, kParam},
    {"IMAGE_PARAM_MENU_BUTTON", OpenImageParamMenuButton, kParam},
    {"INVISIBLE_PARAM_MENU_BUTTON", OpenInvisibleParamMenuButton, kParam},
    {"IMAGE_ACTION_BUTTON", OpenImageActionButton, kAction},
    {"INVISIBLE_ACTION_BUTTON", OpenInvisibleActionButton, kAction},

    {"XY_PARAM_PAD", OpenXYParamPad, kParams},
    {"XYZ_PARAM_SCRATCH_PAD", OpenXYZParamScratchPad, kParams},
    {"XYZ_IMAGE_PARAM_JOYSTICK", OpenXYZImageParamJoystick, kParams},
    {"XY_ZOOM_SELECT_PAD", OpenXYZoomSelectPad, kZoomParams},

    {"IMAGE", OpenImage},
    {"IMAGE_GROUP_BOX", OpenImageGroupBox},

    {"LOAD_FONT", OpenLoadFont, {}, kUnstyled},
    {"TEXT", OpenText, kString},
    {"TEXT_FIELD", OpenTextField, kString},
    {"TEXT_EDIT_BOX", OpenTextEditBox, kString},
    {"PARAM_TEXT", OpenParamText, kParam},
    {"PARAM_TEXT_CONTROL", OpenParamTextControl, kParam},
    {"PARAM_TEXT_EDIT_BOX", OpenParamTextEditBox, kParam},

    {"RULER", OpenRuler, kInfo},
    {"COLOR_SCALE", OpenColorScale, kInfo},
    {"GRID", OpenGrid, kInfos},
    {"CURVE_GRAPH", OpenCurveGraph, kCurve},
    {"XY_CURVES_GRAPH", OpenXYCurvesGraph, kCurves},
    {"CURVE_GRID", OpenCurveGrid, kCurve},
    {"CURVE_XSCALE", OpenCurveXScale, kCurve},
    {"CURVE_YSCALE", OpenCurveYScale, kCurve},
    {"CURVE_OVER_TIME_COLOR_MAP", OpenCurveOverTimeColorMap, kCurve},
    {"SURFACE_COLORMAP_2DPLOT", OpenSurfaceColorMap, kSurface},

    {.tag = "VIEW_3D", .open = OpenView3D, .preParse = PreParseView3D},
    {"XY_CURVES_3D", OpenXYCurves3D, kCurves, kUnstyled},
    {"COLOR_SURFACE_3D", OpenColorSurface3D, kSurface, kUnstyled},
    {"GRID_3D", OpenGrid3D, kInfos, kUnstyled},

    {"TOOLTIP", OpenTooltip, kString, kUnstyled},
    {"PARAM_TOOLTIP", OpenParamTooltip, kParam, kUnstyled},
    {"POPUP_MENU", OpenPopupMenu, {}, kUnstyled},
    {"MENU_ITEM", OpenMenuItem, {"action_id", "action", "checked_param_id"}, kUnstyled},
};

} // namespace

std::span<const CElementType> GetElementTypes() {
    return kElementTypes;
}

} // namespace Vantor::AppEngine
