#include "SkinEngine/widgets/buttons/CPushUserControl.h"

#include "gui/light/ILightWidget.h"

#include <utility>

namespace Vantor::DataModel::GUIWidgets {

CPushUserControl::CPushUserControl(GUI::ILightWidget& widget, CPushableWidgetState& state,
                                   std::initializer_list<const Controls::IParamControl*> controls)
    : widget_(widget), state_(state),
      interruptListener_(widget, controls, [this] { Interrupt(); }) {}

void CPushUserControl::SetPushed(bool isPushed, bool isCompleted) {
    isPushed ? Press(EHolder::Key) : Release(isCompleted);
}

void CPushUserControl::OnLeftButtonDown(const GUI::IMouseEvent&) {
    Press(EHolder::Mouse);
}

void CPushUserControl::OnLeftButtonUp(const GUI::IMouseEvent&) {
    isDraggedOut_ = false;
    Release(widget_.IsMouseOver());
}

// The second click of two comes without a press.
void CPushUserControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    life_.Survives([&] { OnLeftButtonDown(event); }, [&] { OnLeftButtonUp(event); });
}

// Pushes again only if the button is still down: a dialog may have taken its release.
void CPushUserControl::OnMouseEnter(const GUI::IMouseEvent& event) {
    if (!std::exchange(isDraggedOut_, false) || !widget_.IsShown()) return;
    if (event.IsButtonDown(GUI::EMouseButton::Left)) Press(EHolder::Mouse);
}

// No button is down, so a dialog has taken the release if the mouse still holds the widget.
void CPushUserControl::OnMouseMove(const GUI::IMouseEvent&) {
    if (holder_ == EHolder::Mouse) Release(false);
}

void CPushUserControl::OnMouseLeave(const GUI::IEvent&) {
    if (holder_ == EHolder::Mouse) isDraggedOut_ = true;
    Release(false);
}

void CPushUserControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (IsPushKey(event)) SetPushed(true);
}

void CPushUserControl::OnKeyUp(const GUI::IKeyEvent& event) {
    if (IsPushKey(event)) SetPushed(false);
}

void CPushUserControl::OnKillFocus(const GUI::IEvent&) {
    if (holder_ == EHolder::Key) Release(false);
}

bool CPushUserControl::IsPushKey(const GUI::IKeyEvent& event) const {
    using enum GUI::EKeyCode;
    const GUI::EKeyCode key = event.GetKeyCode();
    return key == Return || key == Up || key == Down || key == Left || key == Right ||
           key == PageUp || key == PageDown;
}

void CPushUserControl::Interrupt() {
    isDraggedOut_ = false;
    Release(false);
}

bool CPushUserControl::IsWidgetEnabled() const {
    return widget_.IsEnabled();
}

void CPushUserControl::Press(EHolder holder) {
    if (holder_ != EHolder::None || !widget_.IsEnabled()) return;
    holder_ = holder;
    // What the press changes may disable the widget, which releases it again.
    if (life_.Survives([this] { OnPress(); })) state_.SetPushed(holder_ != EHolder::None);
}

void CPushUserControl::Release(bool isCompleted) {
    if (std::exchange(holder_, EHolder::None) == EHolder::None) return;
    if (!life_.Survives([&] { OnRelease(isCompleted); }, [&] { state_.SetPushed(false); })) return;
    if (isCompleted) OnClicked();
}

} // namespace Vantor::DataModel::GUIWidgets
