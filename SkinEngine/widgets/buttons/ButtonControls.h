#pragma once

#include "SkinEngine/widgets/buttons/CPushUserControl.h"
#include "datamodel/Controls/CActionControl.h"
#include "datamodel/Controls/IParamViewer.h"

namespace Vantor::DataModel::GUIWidgets {

/// Each click moves a parameter to its next step, in a gesture that lasts while the button is down.
class CButtonUserControl : public CPushUserControl {
public:
    CButtonUserControl(GUI::ILightWidget& widget, Controls::IParamControl& control,
                       CPushableWidgetState& state)
        : CPushUserControl(widget, state, {&control}), control_(control) {}

    /// Whether the first step follows the last.
    void SetLoop(bool isLoop) { isLoop_ = isLoop; }
    bool IsLoop() const { return isLoop_; }
    /// The key with which a click resets the parameter.
    void SetResetModifierKeys(GUI::EModifierKey key) { resetModifier_ = key; }

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnRightButtonDown(const GUI::IMouseEvent& event) override;
    void OnRightButtonUp(const GUI::IMouseEvent&) override { rightClick_.End(); }
    void OnMouseMove(const GUI::IMouseEvent& event) override;
    void OnKeyDown(const GUI::IKeyEvent& event) override;
    bool AcceptsKey(const GUI::IKeyEvent& event) override;

private:
    void OnPress() override { click_.Begin(); }
    void OnRelease(bool isCompleted) override;
    void Interrupt() override;
    void Advance();

    Controls::IParamControl& control_;
    bool isLoop_ = true;
    GUI::EModifierKey resetModifier_ = GUI::EModifierKey::Alt;
    CGesture click_{&control_};
    CGesture rightClick_{&control_};
    CGesture reset_{&control_};
};

/// Holds a parameter at its top position while it is down, and lets it fall back afterwards.
class CToggleSwitchUserControl : public CPushUserControl {
public:
    CToggleSwitchUserControl(GUI::ILightWidget& widget, Controls::IParamControl& control,
                             CPushableWidgetState& state);
    ~CToggleSwitchUserControl() override { Interrupt(); }

private:
    void OnPress() override;
    void OnRelease(bool isCompleted) override;
    void OnCaptureEnded();

    Controls::IParamControl& control_;
    CGesture gesture_{&control_};
    Core::TListener<CToggleSwitchUserControl> endListener_;
};

/// Runs an action, inside a gesture of the action's control.
class CActionButtonUserControl : public CPushUserControl {
public:
    CActionButtonUserControl(GUI::ILightWidget& widget, Controls::CActionControl& control,
                             CPushableWidgetState& state)
        : CPushUserControl(widget, state, {}), control_(control) {}

    /// Instead of at the release. The Return key then runs nothing.
    void SetExecuteOnMouseDown(bool isOnMouseDown) { isOnMouseDown_ = isOnMouseDown; }

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;

private:
    void OnClicked() override;
    bool IsPushKey(const GUI::IKeyEvent& event) const override;
    void RunAction();

    Controls::CActionControl& control_;
    bool isOnMouseDown_ = false;
    CGesture run_{&control_};
};

} // namespace Vantor::DataModel::GUIWidgets
