/*
 * Implements the common window behaviour on top of the native window functions and looks after the
 * content widget. Values are stored here and passed on, while the getters of title, position and
 * size ask the native window as soon as there is one. KeepContent takes a widget and listens for
 * its deletion, FollowContent starts or stops listening to its size, and ForgetContent lets go of
 * a widget that is dying. KeepContent also ends the listening to the size, so FollowContent has to
 * come after it.
 */
#include "gui/windows/CWindowRoot.h"

#include "gui/osx/windows/NativeWindows.h"

#include <utility>

namespace Vantor::GUI {

CWindowRoot::~CWindowRoot() {
    // Detaches the listeners and lets go of the content while the members they use still exist.
    KeepContent(nullptr, false);
}

// State

void CWindowRoot::SetEnabled(bool isEnabled) {
    // The native window is not told; only listeners learn of the change.
    if (std::exchange(isEnabled_, isEnabled) != isEnabled) enabledChangedEvent_.Notify();
}

void CWindowRoot::SetVisible(bool isVisible) {
    if (std::exchange(isVisible_, isVisible) == isVisible) return;
    ShowNativeWindow(handle_, isVisible);
    visibleChangedEvent_.Notify();
}

bool CWindowRoot::IsShown() const {
    return IsNativeWindowShown(handle_);
}

bool CWindowRoot::IsTransparent() const {
    return !IsNativeWindowAlphaFull(handle_);
}

void CWindowRoot::SetOpacity(float opacity) {
    if (!StoreOpacity(opacity)) return;
    // Passes opacity_ and not the argument, because StoreOpacity has limited it: 1.5 arrives as 1.
    SetNativeWindowAlpha(handle_, opacity_);
    opacityChangedEvent_.Notify();
}

void CWindowRoot::SetFocus(bool hasFocus) {
    // False does nothing: a window does not give up the focus by this call.
    if (hasFocus) MakeNativeWindowKey(handle_);
}

bool CWindowRoot::HasFocus() const {
    return IsNativeWindowKey(handle_);
}

void CWindowRoot::BringToFront() {
    BringNativeWindowToFront(handle_);
}

void CWindowRoot::SetAlwaysOnTop() {
    ShowNativeWindowTopmost(handle_);
}

NativeHandle CWindowRoot::GetWindow() const {
    return GetNativeWindowOwner(handle_);
}

void CWindowRoot::SetTitle(const char* title) {
    // A std::string must not be assigned a null pointer, so null becomes the empty title.
    title_ = title ? title : "";
    SetNativeWindowTitle(handle_, title_.c_str());
}

const char* CWindowRoot::GetTitle() const {
    if (handle_) title_ = GetNativeWindowTitle(handle_);
    // The pointer leads into title_, so it holds only until the next SetTitle or GetTitle.
    return title_.c_str();
}

// Geometry

void CWindowRoot::SetPosition(const Core::C2DPoint& position) {
    // GetPosition writes position_, so it has to be asked before the new value is stored.
    const bool moves = position != GetPosition();
    position_ = position;
    if (moves) SetNativeWindowPosition(handle_, position);
}

void CWindowRoot::Move(const Core::C2DVector& offset) {
    if (handle_)
        MoveNativeWindow(handle_, offset);
    else
        position_ += offset;
}

Core::C2DPoint CWindowRoot::GetPosition() const {
    if (handle_) position_ = GetNativeWindowPosition(handle_);
    return position_;
}

void CWindowRoot::SetSize(const Core::C2DSize& size) {
    const bool changes = size != GetSize();
    size_ = size;
    if (changes) SetNativeWindowSize(handle_, size);
}

Core::C2DSize CWindowRoot::GetSize() const {
    // Without a native window the size is empty, even if SetSize has already stored one in size_.
    if (!handle_) return {};
    return size_ = GetNativeWindowSize(handle_);
}

Core::C2DSize CWindowRoot::GetClientSize() const {
    return GetNativeWindowClientSize(handle_);
}

Core::C2DRectangle CWindowRoot::GetClientRect() const {
    return GetNativeWindowClientRect(handle_);
}

// The content

void CWindowRoot::KeepContent(IWidget* widget, bool isOwned) {
    contentSizeListener_.ListenTo(nullptr);
    // The delete listener leaves the old widget before content_ lets go of it, so a deletion
    // caused by Set does not come back here as an event.
    contentDeleteListener_.ListenTo(widget ? &widget->GetDeleteEvent() : nullptr);
    content_.Set(widget, isOwned);
}

void CWindowRoot::FollowContent(bool follows) {
    IWidget* content = follows ? content_.GetObject() : nullptr;
    contentSizeListener_.ListenTo(content ? &content->GetSizeChangedEvent() : nullptr);
}

void CWindowRoot::ForgetContent() {
    // Setting the same widget as not owned keeps the KeepContent below from deleting it a second
    // time.
    content_.Set(content_.GetObject(), false); // it is being deleted already
    KeepContent(nullptr, false);
}

void CWindowRoot::FitToContent() {
    const IWidget* widget = GetContentWidget();
    if (!widget) return;
    const Core::C2DSize client = GetClientSize();
    const Core::C2DSize content = widget->GetSize();
    const Core::C2DSize frame = GetSize();
    // Frame minus client is the border, which is added to the content. A frame of 420 x 330 with a
    // client area of 400 x 300 and content of 500 x 200 gives 520 x 230.
    SetSize({frame.GetWidth() - client.GetWidth() + content.GetWidth(),
             frame.GetHeight() - client.GetHeight() + content.GetHeight()});
}

} // namespace Vantor::GUI
