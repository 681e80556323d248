#pragma once

#include "SkinEngine/widgets/buttons/ButtonControls.h"
#include "SkinEngine/widgets/buttons/CPushableImageWidgetGraphics.h"
#include "SkinEngine/widgets/knobs/TFilmStripGraphics.h"
#include "datamodel/Controls/CParamControl.h"
#include "graphics/drawers/PlainDrawers.h"
#include "gui/light/CLightWidget.h"

#include <type_traits>

namespace Vantor::DataModel::GUIWidgets {

/// What all buttons are made of: the control that binds them, a look, a drawer and the user's
/// input. With the empty drawer a button is an invisible area over pictures that the skin draws by
/// other means. Belongs to its parent; user-interface thread only. What the control is bound to
/// must outlive the button or be replaced first.
template <class Control, class Drawer, class UserControl>
class TPushWidget : public GUI::CLightWidget {
public:
    ~TPushWidget() override { DisconnectGraphics(); }

    Control& GetControl() { return control_; }
    CPushableWidgetState& GetState() { return state_; }
    Drawer& GetDrawer() { return drawer_; }
    UserControl& GetUserControl() { return userControl_; }
    const UserControl& GetUserControl() const { return userControl_; }

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }
    GUI::IMouseTarget& GetMouseTarget() override { return userControl_; }
    GUI::IKeyboardTarget& GetKeyboardTarget() override { return userControl_; }

protected:
    template <class Object>
    explicit TPushWidget(Object* object) : control_(object) {
        ConnectGraphics();
        SetFocusOnMouseOver(true);
    }

private:
    Drawer MakeDrawer() {
        if constexpr (std::is_same_v<Drawer, CParamKnobGraphics>)
            return Drawer(control_, state_);
        else if constexpr (std::is_same_v<Drawer, CPushableImageWidgetGraphics>)
            return Drawer(state_);
        else
            return Drawer();
    }

    Control control_;
    CPushableWidgetState state_{*this};
    Drawer drawer_ = MakeDrawer();
    UserControl userControl_{*this, control_, state_};
};

/// Steps through the values of a parameter; with two of them it is an on/off button.
template <class Drawer>
class TParamButton : public TPushWidget<Controls::CParamControl, Drawer, CButtonUserControl> {
public:
    explicit TParamButton(Objects::ICaptureParam* param) : TParamButton::TPushWidget(param) {}

    void SetLoop(bool isLoop) { this->GetUserControl().SetLoop(isLoop); }
    bool IsLoop() const { return this->GetUserControl().IsLoop(); }
};

/// A momentary switch: it does not latch.
template <class Drawer>
class TParamToggleSwitch
    : public TPushWidget<Controls::CParamControl, Drawer, CToggleSwitchUserControl> {
public:
    explicit TParamToggleSwitch(Objects::ICaptureParam* param)
        : TParamToggleSwitch::TPushWidget(param) {
        this->GetControl().SetStepsCount(2);
    }
};

/// Runs an action, and is enabled when that is.
template <class Drawer>
class TActionButton
    : public TPushWidget<Controls::CActionControl, Drawer, CActionButtonUserControl> {
public:
    explicit TActionButton(Objects::IConstAction* action) : TActionButton::TPushWidget(action) {
        enabledListener_.ListenTo(&this->GetControl().GetEnabledChangedEvent());
        OnActionEnabledChanged();
    }

private:
    void OnActionEnabledChanged() { this->SetEnabled(this->GetControl().IsEnabled()); }

    Core::TListener<TActionButton> enabledListener_{this, &TActionButton::OnActionEnabledChanged};
};

using CGUIImageParamButton = TParamButton<CParamKnobGraphics>;
using CGUIInvisibleParamButton = TParamButton<Graphics::C2DEmptyGraphics>;
using CGUIImageParamToggleSwitch = TParamToggleSwitch<CPushableImageWidgetGraphics>;
using CGUIInvisibleParamToggleSwitch = TParamToggleSwitch<Graphics::C2DEmptyGraphics>;
using CGUIImageActionButton = TActionButton<CPushableImageWidgetGraphics>;
using CGUIInvisibleActionButton = TActionButton<Graphics::C2DEmptyGraphics>;

} // namespace Vantor::DataModel::GUIWidgets
