#pragma once

#include "gui/input/Events.h"

namespace Vantor::GUI {

// A widget or window asks itself for its targets at every event. A target that does not want an
// event hands it on to another; the last of every chain gives it back to the platform.

/// A double click is: down, up, click, up, double click.
class IMouseTarget {
public:
    virtual void OnLeftButtonDown(const IMouseEvent& event) = 0;
    virtual void OnLeftButtonUp(const IMouseEvent& event) = 0;
    virtual void OnLeftClick(const IMouseEvent& event) = 0;
    virtual void OnLeftDoubleClick(const IMouseEvent& event) = 0;
    virtual void OnRightButtonDown(const IMouseEvent& event) = 0;
    virtual void OnRightButtonUp(const IMouseEvent& event) = 0;
    virtual void OnRightClick(const IMouseEvent& event) = 0;
    virtual void OnRightDoubleClick(const IMouseEvent& event) = 0;
    virtual void OnMouseEnter(const IMouseEvent& event) = 0;
    virtual void OnMouseMove(const IMouseEvent& event) = 0;
    virtual void OnMouseHover(const IMouseEvent& event) = 0;
    virtual void OnMouseLeave(const IEvent& event) = 0;
    virtual void OnMouseDrag(const IMouseEvent& event) = 0;
    virtual void OnMouseWheel(const IMouseWheelEvent& event) = 0;
    virtual ~IMouseTarget() = default;
};

class IKeyboardTarget {
public:
    virtual void OnKeyDown(const IKeyEvent& event) = 0;
    virtual void OnKeyUp(const IKeyEvent& event) = 0;
    virtual void OnChar(const IKeyEvent& event) = 0;
    /// Asked first: a key that is not accepted goes on to the platform, and so to the host.
    virtual bool AcceptsKey(const IKeyEvent& event) = 0;
    virtual void OnSetFocus(const IEvent& event) = 0;
    virtual void OnKillFocus(const IEvent& event) = 0;
    virtual ~IKeyboardTarget() = default;
};

class IWidgetBaseEventsTarget {
public:
    virtual void OnSize(const ISizeEvent& event) = 0;
    virtual void OnMove(const IPositionEvent& event) = 0;
    virtual void OnEnable(const IEnableEvent& event) = 0;
    virtual void OnPaint() = 0;
    virtual ~IWidgetBaseEventsTarget() = default;
};

/// Adds what only an object with a native part is told.
class IWidgetEventsTarget : public virtual IWidgetBaseEventsTarget {
public:
    /// False refuses the creation: the new native part is destroyed again.
    virtual bool OnCreate(const IWindowCreateEvent& event) = 0;
    virtual void OnDestroy(const IEvent& event) = 0;
    virtual void OnNativeEvent(const IEvent& event) = 0;
};

} // namespace Vantor::GUI
