#include "gui/light/CInputManager.h"

#include "gui/input/CTranslatedMouseEvent.h"
#include "gui/input/PlainEvents.h"
#include "gui/light/LightGeometry.h"

#include <ranges>
#include <utility>

namespace Vantor::GUI {

using Core::C2DPoint;
using Private::CTranslatedMouseEvent;

namespace {

/// The left and the top edge of a child take no clicks.
bool IsStrictlyInside(const C2DPoint& point, const Core::C2DRectangle& area) {
    return point.IsInside(area) && point.GetX() != area.GetLeft() && point.GetY() != area.GetTop();
}

/// The tree is known to be shown.
ILightWidget* FindLightWidgetAt(ILightWidget& widget, const C2DPoint& point) {
    for (const auto& [child, isOwned] : std::views::reverse(widget.GetChildren())) {
        if (!child->IsVisible() || !IsStrictlyInside(point, Private::GetAreaInParent(*child)))
            continue;
        const C2DPoint inChild = C2DPoint(point) += Private::Into(child->GetPosition());
        if (ILightWidget* found = FindLightWidgetAt(*child, inChild)) return found;
    }
    if (widget.IsEnabled() && widget.IsMouseEnabled() && widget.HitTest(point)) return &widget;
    return nullptr;
}

CTranslatedMouseEvent Translate(const IMouseEvent& event, const ILightWidget& widget) {
    return {event, Private::Into(widget.GetAbsolutePosition())};
}

bool Hits(const IMouseEvent& event, const ILightWidget& widget) {
    const C2DPoint point = Translate(event, widget).GetPosition();
    return point.IsInside(Private::GetOwnArea(widget)) && widget.HitTest(point);
}

void Deliver(void (IMouseTarget::*operation)(const IMouseEvent&), const IMouseEvent& event,
             ILightWidget* widget) {
    if (widget) (widget->GetLightMouseTarget().*operation)(Translate(event, *widget));
}

} // namespace

void CLightWidgetAdapter::CInputManager::Reset() {
    SetFocus(nullptr);
    capture_ = nullptr;
    mouseOver_ = nullptr;
}

void CLightWidgetAdapter::CInputManager::Forget(const ILightWidget& widget) {
    for (ILightWidget** link : {&focus_, &capture_, &mouseOver_})
        if (IsWithin(*link, widget)) *link = nullptr;
}

// The keyboard

ILightWidget* CLightWidgetAdapter::CInputManager::SetFocus(ILightWidget* widget) {
    const auto self = shared_from_this();
    ILightWidget* previous = ReplaceFocus(widget);
    if (!adapter_) return previous;
    const bool wantsFocus = focus_ != nullptr;
    if (adapter_->HasFocus() == wantsFocus)
        OnSetFocus(Private::CDummyEvent());
    else
        adapter_->SetFocus(wantsFocus); // comes back as an event of the view
    return previous;
}

ILightWidget* CLightWidgetAdapter::CInputManager::ReplaceFocus(ILightWidget* widget) {
    ILightWidget* previous = std::exchange(focus_, widget);
    if (previous && previous != widget)
        previous->GetLightKeyboardTarget().OnKillFocus(Private::CDummyEvent());
    return previous;
}

void CLightWidgetAdapter::CInputManager::OnSetFocus(const IEvent& event) {
    if (focus_) focus_->GetLightKeyboardTarget().OnSetFocus(event);
}

void CLightWidgetAdapter::CInputManager::OnKillFocus(const IEvent&) {
    // The view is resigning already: to ask it to would never end.
    ReplaceFocus(nullptr);
}

void CLightWidgetAdapter::CInputManager::OnKeyDown(const IKeyEvent& event) {
    if (focus_) focus_->GetLightKeyboardTarget().OnKeyDown(event);
}

void CLightWidgetAdapter::CInputManager::OnKeyUp(const IKeyEvent& event) {
    if (focus_) focus_->GetLightKeyboardTarget().OnKeyUp(event);
}

void CLightWidgetAdapter::CInputManager::OnChar(const IKeyEvent& event) {
    if (focus_) focus_->GetLightKeyboardTarget().OnChar(event);
}

bool CLightWidgetAdapter::CInputManager::AcceptsKey(const IKeyEvent& event) {
    return focus_ && focus_->GetLightKeyboardTarget().AcceptsKey(event);
}

void CLightWidgetAdapter::CInputManager::OnMouseWheel(const IMouseWheelEvent& event) {
    // That one would have taken the focus, had the keyboard not been the host's.
    ILightWidget* widget = mouseOver_ && mouseOver_->IsFocusOnMouseOver() ? mouseOver_ : focus_;
    if (widget) widget->GetLightMouseTarget().OnMouseWheel(event);
}

// The buttons

ILightWidget* CLightWidgetAdapter::CInputManager::SetCapture(ILightWidget* widget) {
    return std::exchange(capture_, widget);
}

ILightWidget* CLightWidgetAdapter::CInputManager::FindWidgetAt(const C2DPoint& point) const {
    if (!adapter_ || !adapter_->GetLightWidget()->IsShown()) return nullptr;
    return FindLightWidgetAt(*adapter_->GetLightWidget(), point);
}

ILightWidget* CLightWidgetAdapter::CInputManager::FindTarget(const IMouseEvent& event) const {
    return capture_ ? capture_ : FindWidgetAt(event.GetPosition());
}

void CLightWidgetAdapter::CInputManager::Press(Operation press, EMouseButton other,
                                               const IMouseEvent& event) {
    // A dialog that the last press opened has swallowed its release.
    if (!event.IsButtonDown(other)) capture_ = nullptr;
    capture_ = FindTarget(event);
    Deliver(press, event, capture_);
}

void CLightWidgetAdapter::CInputManager::Release(Operation release, Operation click,
                                                 const IMouseEvent& event) {
    const auto self = shared_from_this();
    Deliver(release, event, FindTarget(event));
    Deliver(click, event, capture_);
    if (!event.IsAnyButtonDown()) capture_ = nullptr;
}

void CLightWidgetAdapter::CInputManager::OnLeftButtonDown(const IMouseEvent& event) {
    Press(&IMouseTarget::OnLeftButtonDown, EMouseButton::Right, event);
}

void CLightWidgetAdapter::CInputManager::OnLeftButtonUp(const IMouseEvent& event) {
    Release(&IMouseTarget::OnLeftButtonUp, &IMouseTarget::OnLeftClick, event);
}

void CLightWidgetAdapter::CInputManager::OnLeftDoubleClick(const IMouseEvent& event) {
    Deliver(&IMouseTarget::OnLeftDoubleClick, event, FindTarget(event));
}

void CLightWidgetAdapter::CInputManager::OnRightButtonDown(const IMouseEvent& event) {
    Press(&IMouseTarget::OnRightButtonDown, EMouseButton::Left, event);
}

void CLightWidgetAdapter::CInputManager::OnRightButtonUp(const IMouseEvent& event) {
    Release(&IMouseTarget::OnRightButtonUp, &IMouseTarget::OnRightClick, event);
}

void CLightWidgetAdapter::CInputManager::OnRightDoubleClick(const IMouseEvent& event) {
    Deliver(&IMouseTarget::OnRightDoubleClick, event, FindTarget(event));
}

// The moves

void CLightWidgetAdapter::CInputManager::Enter(ILightWidget* widget, const IMouseEvent& event) {
    mouseOver_ = widget;
    Deliver(&IMouseTarget::OnMouseEnter, event, widget);
}

void CLightWidgetAdapter::CInputManager::LeaveCaptureIfOutside(const IMouseEvent& event) {
    if (!capture_ || !capture_->IsMouseOver() || Hits(event, *capture_)) return;
    mouseOver_ = nullptr;
    capture_->GetLightMouseTarget().OnMouseLeave(Translate(event, *capture_));
}

void CLightWidgetAdapter::CInputManager::OnMouseEnter(const IMouseEvent& event) {
    Enter(FindWidgetAt(event.GetPosition()), event);
}

void CLightWidgetAdapter::CInputManager::OnMouseLeave(const IEvent& event) {
    if (mouseOver_) std::exchange(mouseOver_, nullptr)->GetLightMouseTarget().OnMouseLeave(event);
}

void CLightWidgetAdapter::CInputManager::OnMouseHover(const IMouseEvent& event) {
    Deliver(&IMouseTarget::OnMouseHover, event, FindWidgetAt(event.GetPosition()));
}

void CLightWidgetAdapter::CInputManager::OnMouseMove(const IMouseEvent& event) {
    const auto self = shared_from_this();
    LeaveCaptureIfOutside(event);
    // A dialog has swallowed the release. By this move the widget learns that, too.
    if (!event.IsAnyButtonDown())
        Deliver(&IMouseTarget::OnMouseMove, event, std::exchange(capture_, nullptr));
    if (mouseOver_ && mouseOver_ == FindTarget(event))
        return Deliver(&IMouseTarget::OnMouseMove, event, mouseOver_);

    OnMouseLeave(Private::CEvent(event.GetNativeEvent()));
    if (capture_ && !Hits(event, *capture_))
        Deliver(&IMouseTarget::OnMouseMove, event, capture_);
    else
        Enter(FindTarget(event), event);
}

void CLightWidgetAdapter::CInputManager::OnMouseDrag(const IMouseEvent& event) {
    const auto self = shared_from_this();
    if (capture_ && !mouseOver_ && Hits(event, *capture_)) Enter(capture_, event);
    Deliver(&IMouseTarget::OnMouseDrag, event, capture_);
    if (mouseOver_) LeaveCaptureIfOutside(event);
}

} // namespace Vantor::GUI
