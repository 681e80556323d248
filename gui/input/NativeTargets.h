#pragma once

#include "gui/input/Targets.h"

namespace Vantor::GUI {

// The ends of the chains of targets: members of a native widget or window, which leave what reaches
// them to the platform.

class CNativeTarget {
public:
    explicit CNativeTarget(IWindowProc& owner) : owner_(owner) {}

protected:
    void LeaveToPlatform(const IEvent& event) { owner_.HandleNativeEvent(event.GetNativeEvent()); }

private:
    IWindowProc& owner_;
};

class CNativeMouseTarget : public IMouseTarget, private CNativeTarget {
public:
    using CNativeTarget::CNativeTarget;

    void OnLeftButtonDown(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnLeftButtonUp(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnLeftClick(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnLeftDoubleClick(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnRightButtonDown(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnRightButtonUp(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnRightClick(const IMouseEvent&) override {}
    void OnRightDoubleClick(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnMouseEnter(const IMouseEvent&) override {}
    void OnMouseMove(const IMouseEvent&) override {}
    void OnMouseHover(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnMouseLeave(const IEvent&) override {}
    void OnMouseDrag(const IMouseEvent& event) override { LeaveToPlatform(event); }
    void OnMouseWheel(const IMouseWheelEvent& event) override { LeaveToPlatform(event); }
};

class CNativeKeyboardTarget : public IKeyboardTarget, private CNativeTarget {
public:
    using CNativeTarget::CNativeTarget;

    void OnKeyDown(const IKeyEvent& event) override { LeaveToPlatform(event); }
    void OnKeyUp(const IKeyEvent& event) override { LeaveToPlatform(event); }
    void OnChar(const IKeyEvent& event) override { LeaveToPlatform(event); }
    bool AcceptsKey(const IKeyEvent&) override { return false; }
    void OnSetFocus(const IEvent& event) override { LeaveToPlatform(event); }
    void OnKillFocus(const IEvent& event) override { LeaveToPlatform(event); }
};

class CNativeWidgetEventsHandler : public IWidgetEventsTarget, private CNativeTarget {
public:
    using CNativeTarget::CNativeTarget;

    void OnSize(const ISizeEvent&) override {}
    void OnMove(const IPositionEvent&) override {}
    void OnEnable(const IEnableEvent&) override {}
    void OnPaint() override {}
    bool OnCreate(const IWindowCreateEvent&) override { return true; }
    void OnDestroy(const IEvent&) override {}
    void OnNativeEvent(const IEvent& event) override { OnNativeEventDefault(event); }
    void OnNativeEventDefault(const IEvent& event) { LeaveToPlatform(event); }
};

} // namespace Vantor::GUI
