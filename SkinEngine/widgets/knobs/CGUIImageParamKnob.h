#pragma once

#include "SkinEngine/widgets/knobs/KnobControls.h"
#include "SkinEngine/widgets/knobs/TFilmStripGraphics.h"
#include "datamodel/Controls/CParamControl.h"
#include "gui/light/CLightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

/// A film strip that the user turns. Belongs to its parent; user-interface thread only. The
/// parameter must outlive the knob, or the control be bound to another one first.
class CGUIImageParamKnob : public GUI::CLightWidget {
public:
    explicit CGUIImageParamKnob(Objects::ICaptureParam* param);
    ~CGUIImageParamKnob() override { DisconnectGraphics(); }

    void SetPixelRange(int pixels);
    /// The direction of the drag.
    void SetOrientation(bool isHorizontal) { mouse_.SetOrientation(isHorizontal); }

    Controls::CParamControl& GetControl() { return control_; }
    CPushableWidgetState& GetState() { return state_; }
    CParamKnobGraphics& GetDrawer() { return drawer_; }
    CParamKnobMouseControl& GetMouseControl() { return mouse_; }

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }
    GUI::IMouseTarget& GetMouseTarget() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardTarget() override { return keyboard_; }

private:
    Controls::CParamControl control_;
    CPushableWidgetState state_{*this};
    CParamKnobGraphics drawer_{control_, state_};
    CParamKnobMouseControl mouse_{*this, state_, control_};
    CParamKnobKeyboardControl keyboard_{*this, control_};
};

} // namespace Vantor::DataModel::GUIWidgets
