#pragma once

#include <array>
#include <span>

namespace Vantor::AppEngine {

class CElement;

/// A tag of a skin's interface.
struct CElementType {
    const char* tag;
    void (*open)(CElement&);
    /// The attributes that name objects, which the first pass asks the model for.
    std::array<const char*, 6> requests = {};
    /// Whether its font and text colour are read, and handed down.
    bool hasStyle = true;
    /// What else the first pass has to do. It must build nothing.
    void (*preParse)(CElement&) = nullptr;
};

std::span<const CElementType> GetElementTypes();

// Layout
void OpenRow(CElement& element);
void OpenColumn(CElement& element);
void OpenLayerStack(CElement& element);
void OpenCell(CElement& element);
void OpenTable(CElement& element);
void OpenTableRow(CElement& element);

// Knobs, sliders and meters
void OpenImageParamKnob(CElement& element);
void OpenImageParamSlider(CElement& element);
void OpenImageParamMeter(CElement& element);
void OpenImageParamLinearMeter(CElement& element);

// Buttons
void OpenImageParamButton(CElement& element);
void OpenInvisibleParamButton(CElement& element);
void OpenImageParamToggleSwitch(CElement& element);
void OpenInvisibleParamToggleSwitch(CElement& element);
void OpenImageParamMenuButton(CElement& element);
void OpenInvisibleParamMenuButton(CElement& element);
void OpenImageActionButton(CElement& element);
void OpenInvisibleActionButton(CElement& element);

// Pads
void OpenXYParamPad(CElement& element);
void OpenXYZParamScratchPad(CElement& element);
void OpenXYZImageParamJoystick(CElement& element);
void OpenXYZoomSelectPad(CElement& element);

// Images
void OpenImage(CElement& element);
void OpenImageGroupBox(CElement& element);

// Texts
void OpenLoadFont(CElement& element);
void OpenText(CElement& element);
void OpenTextField(CElement& element);
void OpenTextEditBox(CElement& element);
void OpenParamText(CElement& element);
void OpenParamTextControl(CElement& element);
void OpenParamTextEditBox(CElement& element);

// Graphs
void OpenRuler(CElement& element);
void OpenColorScale(CElement& element);
void OpenGrid(CElement& element);
void OpenCurveGraph(CElement& element);
void OpenXYCurvesGraph(CElement& element);
void OpenCurveGrid(CElement& element);
void OpenCurveXScale(CElement& element);
void OpenCurveYScale(CElement& element);
void OpenCurveOverTimeColorMap(CElement& element);
void OpenSurfaceColorMap(CElement& element);

// Scenes
void OpenView3D(CElement& element);
void PreParseView3D(CElement& element);
void OpenXYCurves3D(CElement& element);
void OpenColorSurface3D(CElement& element);
void OpenGrid3D(CElement& element);

// Tool tips and menus
void OpenTooltip(CElement& element);
void OpenParamTooltip(CElement& element);
void OpenPopupMenu(CElement& element);
void OpenMenuItem(CElement& element);

} // namespace Vantor::AppEngine
