#pragma once

#include "gui/light/CLightWidgetAdapter.h"

#include <memory>

namespace Vantor::GUI {

/// Knows which light widget has the focus, the capture and the mouse over it, and routes the input
/// of the adapter's view by that: keys to the focus, the mouse to the capture or else to the widget
/// under it, the wheel to that widget if it takes the focus unclicked or else to the focus.
///
/// Whatever an event sets off may delete widgets, or the adapter. So no widget is remembered across
/// a delivery but in the three members, and an operation that delivers twice holds this object.
class CLightWidgetAdapter::CInputManager : public IInputManager,
                                           public IMouseTarget,
                                           public IKeyboardTarget,
                                           public std::enable_shared_from_this<CInputManager> {
public:
    explicit CInputManager(CLightWidgetAdapter& adapter) : adapter_(&adapter) {}

    void LeaveAdapter() { adapter_ = nullptr; }
    /// No widget has the focus, the capture or the mouse over it any more.
    void Reset();
    ILightWidget* GetMouseOver() const { return mouseOver_; }
    /// The topmost widget that takes the mouse at a point of the view, or null.
    ILightWidget* FindWidgetAt(const Core::C2DPoint& point) const;

    ILightWidget* SetFocus(ILightWidget* widget) override;
    ILightWidget* GetFocus() const override { return focus_; }
    ILightWidget* SetCapture(ILightWidget* widget) override;
    ILightWidget* GetCapture() const override { return capture_; }
    bool HasCapture(const ILightWidget* widget) const override { return widget == capture_; }
    void Forget(const ILightWidget& widget) override;

    void OnLeftButtonDown(const IMouseEvent& event) override;
    void OnLeftButtonUp(const IMouseEvent& event) override;
    /// Clicks are made from the releases, for the widget that was pressed.
    void OnLeftClick(const IMouseEvent&) override {}
    void OnLeftDoubleClick(const IMouseEvent& event) override;
    void OnRightButtonDown(const IMouseEvent& event) override;
    void OnRightButtonUp(const IMouseEvent& event) override;
    void OnRightClick(const IMouseEvent&) override {}
    void OnRightDoubleClick(const IMouseEvent& event) override;
    void OnMouseEnter(const IMouseEvent& event) override;
    void OnMouseMove(const IMouseEvent& event) override;
    void OnMouseHover(const IMouseEvent& event) override;
    void OnMouseLeave(const IEvent& event) override;
    void OnMouseDrag(const IMouseEvent& event) override;
    void OnMouseWheel(const IMouseWheelEvent& event) override;

    void OnKeyDown(const IKeyEvent& event) override;
    void OnKeyUp(const IKeyEvent& event) override;
    void OnChar(const IKeyEvent& event) override;
    bool AcceptsKey(const IKeyEvent& event) override;
    void OnSetFocus(const IEvent& event) override;
    void OnKillFocus(const IEvent& event) override;

private:
    using Operation = void (IMouseTarget::*)(const IMouseEvent&);

    /// The capture, or else the widget under the mouse.
    ILightWidget* FindTarget(const IMouseEvent& event) const;
    void Press(Operation press, EMouseButton other, const IMouseEvent& event);
    void Release(Operation release, Operation click, const IMouseEvent& event);
    void Enter(ILightWidget* widget, const IMouseEvent& event);
    void LeaveCaptureIfOutside(const IMouseEvent& event);
    /// Leaves the view's focus alone.
    ILightWidget* ReplaceFocus(ILightWidget* widget);

    CLightWidgetAdapter* adapter_;
    ILightWidget* focus_ = nullptr;
    ILightWidget* capture_ = nullptr;
    ILightWidget* mouseOver_ = nullptr;
};

} // namespace Vantor::GUI
