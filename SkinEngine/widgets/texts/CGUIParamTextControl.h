#pragma once

#include "SkinEngine/widgets/knobs/KnobControls.h"
#include "datamodel/Controls/CParamControl.h"
#include "datamodel/Controls/CParamTextControl.h"
#include "graphics/text/CTextDrawer.h"
#include "gui/light/CLightWidget.h"

#include <array>

namespace Vantor::DataModel::GUIWidgets {

/// A text whose colour follows the state of its widget. All colours are black at first. The state
/// must outlive the drawer.
class CTextControlGraphics : public Graphics::CTextDrawer {
public:
    CTextControlGraphics(const Text& text, const PushableWidget::IStateValue& state);

    void SetStateTextColor(PushableWidget::EStateValue state, const Graphics::CColor& color);

private:
    void ApplyStateColor();

    const PushableWidget::IStateValue& state_;
    std::array<Graphics::CColor, PushableWidget::kStatesCount> colors_;
    Core::TListener<CTextControlGraphics> stateListener_{this,
                                                         &CTextControlGraphics::ApplyStateColor};
};

/// The value of a parameter as a text that is handled like a knob. The parameter must outlive it,
/// or be replaced first in both the control and the viewer.
class CGUIParamTextControl : public GUI::CLightWidget {
public:
    CGUIParamTextControl(Objects::ICaptureParam& param, bool hasTransparentBackground);
    ~CGUIParamTextControl() override;

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }
    GUI::IMouseTarget& GetMouseTarget() override { return mouseControl_; }
    GUI::IKeyboardTarget& GetKeyboardTarget() override { return keyboardControl_; }

    Controls::CParamControl& GetControl() { return control_; }
    Controls::CParamTextViewer& GetViewer() { return viewer_; }
    CTextControlGraphics& GetDrawer() { return drawer_; }
    CParamKnobMouseControl& GetMouseControl() { return mouseControl_; }

    /// The way of the mouse for the whole range.
    void SetPixelRange(int pixels);
    void SetOrientation(bool isHorizontal) { mouseControl_.SetOrientation(isHorizontal); }

private:
    Controls::CParamControl control_;
    Controls::CParamTextViewer viewer_;
    CPushableWidgetState state_{*this};
    CTextControlGraphics drawer_{viewer_, state_};
    CParamKnobMouseControl mouseControl_{*this, state_, control_};
    CParamKnobKeyboardControl keyboardControl_{*this, control_};
};

} // namespace Vantor::DataModel::GUIWidgets
