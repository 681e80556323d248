#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "SkinEngine/widgets/CPushableWidgetState.h"
#include "gui/input/ForwardingTargets.h"

namespace Vantor::DataModel::GUIWidgets {

/// How everything that is pushed follows the mouse and the keys; derived classes say what a press
/// and a release do. A member of its widget, declared after the control and the state.
///
/// Every press gets one release. That completes the click only when the user lets go over the
/// widget or of the key: not when the mouse leaves, the focus goes from under a key, or the widget
/// is disabled or bound to another parameter. A disabled widget takes no press.
class CPushUserControl : public GUI::CMouseTarget, public GUI::CKeyboardTarget {
public:
    /// Presses or releases the widget as a key does. Only a completed release counts as a click.
    void SetPushed(bool isPushed, bool isCompleted = true);

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnLeftDoubleClick(const GUI::IMouseEvent& event) override;
    void OnMouseEnter(const GUI::IMouseEvent& event) override;
    void OnMouseMove(const GUI::IMouseEvent& event) override;
    void OnMouseLeave(const GUI::IEvent& event) override;

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    void OnKeyUp(const GUI::IKeyEvent& event) override;
    bool AcceptsKey(const GUI::IKeyEvent& event) override { return IsPushKey(event); }
    void OnKillFocus(const GUI::IEvent& event) override;

protected:
    CPushUserControl(GUI::ILightWidget& widget, CPushableWidgetState& state,
                     std::initializer_list<const Controls::IParamControl*> controls);

    /// These two run before the look changes, so a skin that follows it finds the work done.
    virtual void OnPress() {}
    virtual void OnRelease(bool /*isCompleted*/) {}
    /// Runs after a completed click, when the widget no longer looks pushed.
    virtual void OnClicked() {}
    /// Return, the arrows and the page keys.
    virtual bool IsPushKey(const GUI::IKeyEvent& event) const;
    virtual void Interrupt();

    bool IsWidgetEnabled() const;

    Core::CLifeGuard life_;

private:
    enum class EHolder { None, Mouse, Key };

    void Press(EHolder holder);
    void Release(bool isCompleted);

    const GUI::ILightWidget& widget_;
    CPushableWidgetState& state_;
    EHolder holder_ = EHolder::None;
    /// The mouse left with its button down: it pushes again when it comes back.
    bool isDraggedOut_ = false;
    CInterruptListener interruptListener_;
};

} // namespace Vantor::DataModel::GUIWidgets
