/*
 * Implements the common widget behaviour on top of the native view functions. The setters for
 * flags, opacity, position and size compare with the present value first, so an unchanged one
 * causes no native call and no event. Position and size also flow back: their getters refresh the
 * stored copy from the view, which therefore wins over what was set. Several native functions are
 * called without a check of the handle, so they must accept the null that it is before the
 * creation.
 */
#include "gui/widgets/CWidgetRoot.h"

#include "gui/osx/views/CWidgetIterator.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/osx/windows/NativeWindows.h"

#include <utility>

namespace Vantor::GUI {

// State

void CWidgetRoot::SetEnabled(bool isEnabled) {
    // The exchange stores the new flag before the view and the listeners hear of it, so a listener
    // that asks IsEnabled gets the new value.
    if (std::exchange(isEnabled_, isEnabled) == isEnabled) return;
    SetNativeViewEnabled(handle_, isEnabled);
    enabledChangedEvent_.Notify();
}

void CWidgetRoot::SetVisible(bool isVisible) {
    if (std::exchange(isVisible_, isVisible) == isVisible) return;
    SetNativeViewVisible(handle_, isVisible);
    visibleChangedEvent_.Notify();
}

bool CWidgetRoot::IsShown() const {
    return IsNativeViewShown(handle_);
}

bool CWidgetRoot::IsTransparent() const {
    return !IsNativeViewOpaque(handle_);
}

void CWidgetRoot::SetOpacity(float opacity) {
    if (!StoreOpacity(opacity)) return;
    // Unlike a window's, the opacity is not handed to the native part; the widget is invalidated
    // instead.
    Invalidate();
    opacityChangedEvent_.Notify();
}

void CWidgetRoot::SetFocus(bool hasFocus) {
    hasFocus ? FocusNativeView(handle_) : UnfocusNativeView(handle_);
}

bool CWidgetRoot::HitTest(const Core::C2DPoint& point) const {
    return HitTestNativeView(handle_, point);
}

void CWidgetRoot::SetCursor(const ICursor* cursor) {
    // Clone runs before reset deletes the old cursor, so the result of the widget's own GetCursor
    // may be passed in.
    cursor_.reset(cursor ? cursor->Clone() : nullptr);
}

// Geometry

void CWidgetRoot::SetPosition(const Core::C2DPoint& position) {
    // The comparison must come before the store: GetPosition may overwrite position_ with the
    // view's value, and the new one would be lost.
    const bool moves = position != GetPosition();
    position_ = position;
    if (moves) SetNativeViewPosition(handle_, position);
}

void CWidgetRoot::Move(const Core::C2DVector& offset) {
    // With a view, position_ stays as it is until GetPosition reads it back. Without one, (10, 20)
    // moved by (5, -5) is stored as (15, 15).
    if (handle_)
        MoveNativeView(handle_, offset);
    else
        position_ += offset;
}

Core::C2DPoint CWidgetRoot::GetPosition() const {
    if (IsNativeViewPlaced(handle_)) position_ = GetNativeViewPosition(handle_);
    return position_;
}

Core::C2DPoint CWidgetRoot::GetScreenPosition() const {
    // Without a view there is nothing to convert with, so the stored position is returned as it
    // is, in the parent's coordinates.
    return handle_ ? GetNativeViewScreenPosition(handle_) : position_;
}

void CWidgetRoot::SetSize(const Core::C2DSize& size) {
    const bool changes = size != GetSize();
    size_ = size;
    if (changes) SetNativeViewSize(handle_, size);
}

Core::C2DSize CWidgetRoot::GetSize() const {
    if (handle_) size_ = GetNativeViewSize(handle_);
    return size_;
}

Core::C2DRectangle CWidgetRoot::GetClientRect() const {
    return GetNativeViewBounds(handle_);
}

// The tree

NativeHandle CWidgetRoot::GetWindow() const {
    return GetNativeViewWindow(handle_);
}

IWidget* CWidgetRoot::GetParent() const {
    return GetOrCreateWidgetOfNativeView(GetNativeParentView(handle_));
}

void CWidgetRoot::SetParent(IWidget* parent) {
    if (parent) ReparentNativeView(handle_, parent->GetNativeHandle());
}

std::unique_ptr<Containers::I2WaysIterator<IWidget>> CWidgetRoot::CreateChildIterator() const {
    return std::make_unique<CWidgetIterator>(*this);
}

void CWidgetRoot::BringToFront() {
    BringNativeViewToFront(handle_);
}

void CWidgetRoot::PlaceAbove(IWidget* sibling) {
    PlaceNativeViewAbove(handle_, sibling ? sibling->GetNativeHandle() : nullptr);
}

bool IsInKeyWindow(const IWidget& widget) {
    return IsNativeWindowKey(widget.GetWindow());
}

void WidgetToScreen(const IWidget& widget, Core::C2DPoint& point) {
    NativeViewToScreen(widget.GetNativeHandle(), point);
}

} // namespace Vantor::GUI
