/*
 * Passes the root's input on to the control's own targets and surrounds it with the widget's
 * bookkeeping. Where an event changes the mouse-over flag or the focus, the state is updated
 * first; then come the control, the listeners of inputEvent_ and last the steps particular to that
 * event. The Forward methods give these steps to life_.Survives as separate callables, since a
 * control or a listener may run code that ends the widget.
 */
#include "gui/light/LightInputTargets.h"

#include "gui/widgets/IWidget.h"

namespace Vantor::GUI {

template <class Event, class... Steps>
void CLightWidget::CLightMouseTarget::Forward(Operation<Event> operation, const Event& event,
                                              Steps... steps) {
    owner_.life_.Survives([&] { (owner_.GetMouseTarget().*operation)(event); },
                          [&] { owner_.inputEvent_.Notify(event); }, steps...);
}

template <class Event, class... Steps>
void CLightWidget::CLightMouseTarget::Forward(bool isMouseOver, Operation<Event> operation,
                                              const Event& event, Steps... steps) {
    // Set first, so that the state update, the control and the listeners already find the new
    // value.
    owner_.isMouseOver_ = isMouseOver;
    owner_.life_.Survives([&] { owner_.UpdateState(); },
                          [&] { Forward(operation, event, steps...); });
}

void CLightWidget::CLightMouseTarget::TakeFocusOnEntering() {
    const IWidget* root = owner_.GetRoot();
    // Only in the key window: otherwise moving the mouse across a window in the background would
    // pull the focus there.
    if (owner_.takesFocusOnMouseOver_ && root && IsInKeyWindow(*root)) owner_.SetFocus(true);
}

void CLightWidget::CLightMouseTarget::OnLeftButtonDown(const IMouseEvent& event) {
    // A press shows that the mouse is over the widget, even if no enter event came before. The
    // focus is taken last, after the control and the listeners have had the press.
    Forward(true, &IMouseTarget::OnLeftButtonDown, event, [&] { owner_.SetFocus(true); });
}

// Leaves isMouseOver_ as it is: with the mouse captured, a release may come from outside the
// widget.
void CLightWidget::CLightMouseTarget::OnLeftButtonUp(const IMouseEvent& event) {
    Forward(&IMouseTarget::OnLeftButtonUp, event);
}

void CLightWidget::CLightMouseTarget::OnLeftClick(const IMouseEvent& event) {
    Forward(&IMouseTarget::OnLeftClick, event);
}

void CLightWidget::CLightMouseTarget::OnLeftDoubleClick(const IMouseEvent& event) {
    Forward(&IMouseTarget::OnLeftDoubleClick, event);
}

void CLightWidget::CLightMouseTarget::OnRightButtonDown(const IMouseEvent& event) {
    Forward(true, &IMouseTarget::OnRightButtonDown, event, [&] { owner_.SetFocus(true); });
}

void CLightWidget::CLightMouseTarget::OnRightButtonUp(const IMouseEvent& event) {
    Forward(&IMouseTarget::OnRightButtonUp, event);
}

void CLightWidget::CLightMouseTarget::OnRightClick(const IMouseEvent& event) {
    Forward(&IMouseTarget::OnRightClick, event);
}

void CLightWidget::CLightMouseTarget::OnRightDoubleClick(const IMouseEvent& event) {
    Forward(&IMouseTarget::OnRightDoubleClick, event);
}

void CLightWidget::CLightMouseTarget::OnMouseEnter(const IMouseEvent& event) {
    // mouseOverEvent_ carries no value, so its listeners must ask the widget, whose flag is
    // current by now. They hear of the mouse before the focus moves.
    Forward(
        true, &IMouseTarget::OnMouseEnter, event, [&] { owner_.mouseOverEvent_.Notify(); },
        [&] { TakeFocusOnEntering(); });
}

void CLightWidget::CLightMouseTarget::OnMouseMove(const IMouseEvent& event) {
    Forward(&IMouseTarget::OnMouseMove, event);
}

void CLightWidget::CLightMouseTarget::OnMouseHover(const IMouseEvent& event) {
    Forward(true, &IMouseTarget::OnMouseHover, event,
            [&] { owner_.pointEvent_.Notify(event.GetPosition()); });
}

void CLightWidget::CLightMouseTarget::OnMouseLeave(const IEvent& event) {
    // The flag is already false when the listeners of mouseOverEvent_ run.
    Forward(false, &IMouseTarget::OnMouseLeave, event, [&] { owner_.mouseOverEvent_.Notify(); });
}

void CLightWidget::CLightMouseTarget::OnMouseDrag(const IMouseEvent& event) {
    Forward(&IMouseTarget::OnMouseDrag, event);
}

void CLightWidget::CLightMouseTarget::OnMouseWheel(const IMouseWheelEvent& event) {
    Forward(&IMouseTarget::OnMouseWheel, event);
}

void CLightWidget::CLightKeyboardTarget::Forward(
    void (IKeyboardTarget::*operation)(const IKeyEvent&), const IKeyEvent& event) {
    owner_.life_.Survives([&] { (owner_.GetKeyboardTarget().*operation)(event); },
                          [&] { owner_.inputEvent_.Notify(event); });
}

void CLightWidget::CLightKeyboardTarget::ForwardFocus(
    void (IKeyboardTarget::*operation)(const IEvent&), const IEvent& event) {
    // Gaining and losing the focus share this path. focusEvent_ comes last and does not say which
    // of the two happened.
    owner_.life_.Survives(
        [&] { owner_.UpdateState(); }, [&] { (owner_.GetKeyboardTarget().*operation)(event); },
        [&] { owner_.inputEvent_.Notify(event); }, [&] { owner_.focusEvent_.Notify(); });
}

void CLightWidget::CLightKeyboardTarget::OnKeyDown(const IKeyEvent& event) {
    Forward(&IKeyboardTarget::OnKeyDown, event);
}

void CLightWidget::CLightKeyboardTarget::OnKeyUp(const IKeyEvent& event) {
    Forward(&IKeyboardTarget::OnKeyUp, event);
}

void CLightWidget::CLightKeyboardTarget::OnChar(const IKeyEvent& event) {
    Forward(&IKeyboardTarget::OnChar, event);
}

bool CLightWidget::CLightKeyboardTarget::AcceptsKey(const IKeyEvent& event) {
    // The answer is settled before the listeners are told: they hear of the key whether it is
    // accepted or not, and cannot change the result.
    const bool isAccepted = owner_.GetKeyboardTarget().AcceptsKey(event);
    owner_.inputEvent_.Notify(event);
    return isAccepted;
}

void CLightWidget::CLightKeyboardTarget::OnSetFocus(const IEvent& event) {
    ForwardFocus(&IKeyboardTarget::OnSetFocus, event);
}

void CLightWidget::CLightKeyboardTarget::OnKillFocus(const IEvent& event) {
    ForwardFocus(&IKeyboardTarget::OnKillFocus, event);
}

} // namespace Vantor::GUI
