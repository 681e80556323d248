#pragma once

#include "gui/input/Events.h"

#include <string>

namespace Vantor::DataModel::Controls {
class CParamControl;
class ICurveViewer;
class IParamViewer;
class IParamViewerConfig;
class ISurfaceViewer;
} // namespace Vantor::DataModel::Controls

namespace Vantor::DataModel::GUIWidgets {
class CPushableWidgetState;
}

// The attributes that say how a widget lays values out, and the properties that it exposes for
// them. Elements with several axes put a prefix, such as "x_", before all these names.
namespace Vantor::AppEngine {

class CElement;

namespace Controls = DataModel::Controls;
namespace GUIWidgets = DataModel::GUIWidgets;

/// Steps, response curve, direction, zoom and scale of an axis.
void ReadViewerConfigOptions(CElement& element, Controls::IParamViewerConfig& config,
                             const std::string& prefix = "");
/// Also "fine_ratio", and the position as "value". The control's gestures become the skin's.
void ReadParamControlOptions(CElement& element, Controls::CParamControl& control,
                             const std::string& prefix = "");
/// Also the position as "value", read-only.
void ReadParamViewerOptions(CElement& element, Controls::IParamViewer& viewer);
/// Both axes, and "orientation", whose attribute never has the prefix.
void ReadCurveViewerOptions(CElement& element, Controls::ICurveViewer& viewer,
                            const std::string& prefix = "");
void ReadSurfaceViewerOptions(CElement& element, Controls::ISurfaceViewer& viewer,
                              const std::string& prefix = "");

/// As "pushed", read-only.
void ExposePushedState(CElement& element, GUIWidgets::CPushableWidgetState& state);

/// The key with which a click resets a parameter.
GUI::EModifierKey ReadResetModifier(const CElement& element);

} // namespace Vantor::AppEngine
