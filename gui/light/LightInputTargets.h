#pragma once

#include "gui/light/CLightWidget.h"

namespace Vantor::GUI {

// The parts of a light widget that stand between its root and its own controls. They keep its state
// up to date, notify its events and give it the focus, so that a control has to do none of that.

class CLightWidget::CLightMouseTarget : public IMouseTarget {
public:
    explicit CLightMouseTarget(CLightWidget& owner) : owner_(owner) {}

    void OnLeftButtonDown(const IMouseEvent& event) override;
    void OnLeftButtonUp(const IMouseEvent& event) override;
    void OnLeftClick(const IMouseEvent& event) override;
    void OnLeftDoubleClick(const IMouseEvent& event) override;
    void OnRightButtonDown(const IMouseEvent& event) override;
    void OnRightButtonUp(const IMouseEvent& event) override;
    void OnRightClick(const IMouseEvent& event) override;
    void OnRightDoubleClick(const IMouseEvent& event) override;
    void OnMouseEnter(const IMouseEvent& event) override;
    void OnMouseMove(const IMouseEvent& event) override;
    void OnMouseHover(const IMouseEvent& event) override;
    void OnMouseLeave(const IEvent& event) override;
    void OnMouseDrag(const IMouseEvent& event) override;
    void OnMouseWheel(const IMouseWheelEvent& event) override;

private:
    template <class Event>
    using Operation = void (IMouseTarget::*)(const Event&);

    /// To the control, then to the listeners; then the further steps.
    template <class Event, class... Steps>
    void Forward(Operation<Event> operation, const Event& event, Steps... steps);
    /// The same for an event that tells whether the mouse is over the widget.
    template <class Event, class... Steps>
    void Forward(bool isMouseOver, Operation<Event> operation, const Event& event, Steps... steps);
    void TakeFocusOnEntering();

    CLightWidget& owner_;
};

class CLightWidget::CLightKeyboardTarget : public IKeyboardTarget {
public:
    explicit CLightKeyboardTarget(CLightWidget& owner) : owner_(owner) {}

    void OnKeyDown(const IKeyEvent& event) override;
    void OnKeyUp(const IKeyEvent& event) override;
    void OnChar(const IKeyEvent& event) override;
    bool AcceptsKey(const IKeyEvent& event) override;
    void OnSetFocus(const IEvent& event) override;
    void OnKillFocus(const IEvent& event) override;

private:
    void Forward(void (IKeyboardTarget::*operation)(const IKeyEvent&), const IKeyEvent& event);
    void ForwardFocus(void (IKeyboardTarget::*operation)(const IEvent&), const IEvent& event);

    CLightWidget& owner_;
};

} // namespace Vantor::GUI
