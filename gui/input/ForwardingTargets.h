#pragma once

#include "gui/input/Targets.h"

namespace Vantor::GUI {

// The bases of the widgets' controls: a control overrides what it handles, and the rest goes to the
// next target, if there is one. That must outlive the control.

class CMouseTarget : public IMouseTarget {
public:
    explicit CMouseTarget(IMouseTarget* next = nullptr) : next_(next) {}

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
    IMouseTarget* const next_;
};

class CKeyboardTarget : public IKeyboardTarget {
public:
    explicit CKeyboardTarget(IKeyboardTarget* next = nullptr) : next_(next) {}

    void OnKeyDown(const IKeyEvent& event) override;
    void OnKeyUp(const IKeyEvent& event) override;
    void OnChar(const IKeyEvent& event) override;
    bool AcceptsKey(const IKeyEvent& event) override;
    void OnSetFocus(const IEvent& event) override;
    void OnKillFocus(const IEvent& event) override;

private:
    IKeyboardTarget* const next_;
};

} // namespace Vantor::GUI
