#include "gui/osx/windows/CWindow.h"

#include "gui/light/ILightWidget.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/events/WidgetEvents.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/Coordinates.h"
#include "gui/osx/windows/NativeWindows.h"

#include <AppKit/NSEvent.h>
#include <AppKit/NSWindow.h>

namespace Vantor::GUI {

using namespace Private;

namespace {

constexpr const char* kStem = "CWindow";

} // namespace

CWindow::~CWindow() {
    StopModal();
}

// Creation

bool CWindow::CreateInLightWidget(ILightWidget* parent) {
    IWidget* host = parent ? parent->GetRoot() : nullptr;
    if (!host) return false;
    Move(Core::C2DVector(parent->GetAbsolutePosition()));
    return CreateInWidget(host);
}

bool CWindow::CreateInWidget(IWidget* parent) {
    return Create(parent ? parent->GetWindow() : nil);
}

bool CWindow::CreateInWindow(IWindow* parent) {
    return Create(parent ? parent->GetNativeHandle() : nil);
}

bool CWindow::CreateNativePanel(id owner) {
    return CreatePanelWithStyle(owner, NSTitledWindowMask);
}

bool CWindow::CreateNativeClosablePanel(id owner) {
    return CreatePanelWithStyle(owner, NSTitledWindowMask | NSClosableWindowMask);
}

bool CWindow::CreateNativeDialogWindow(id owner) {
    return CreateNativeWindow(owner, objc_getClass("NSWindow"), kStem,
                              NSTitledWindowMask | NSClosableWindowMask);
}

bool CWindow::CreatePanelWithStyle(id owner, NSUInteger style) {
    if (!CreateNativeWindow(owner, objc_getClass("NSPanel"), kStem, style | NSUtilityWindowMask))
        return false;
    for (const NSWindowButton button : {NSWindowZoomButton, NSWindowMiniaturizeButton})
        SendMessage(SendMessage<id>(handle_, "standardWindowButton:", button), "setHidden:", YES);
    return true;
}

bool CWindow::CreateNativeWindow(id owner, Class appKitClass, const char* stem, NSUInteger style) {
    const CNSAutoreleasePool pool;
    DestroyNative();
    if (handle_) return false;
    const Core::C2DRectangle frame(position_, size_);
    const auto content = SendClassMessage<NSRect>("NSWindow", "contentRectForFrameRect:styleMask:",
                                                  ToNativeRect(GetMainScreen(), frame), style);
    // The reference that it is born with is its own, until it is closed.
    const auto held =
        CNativeRef::Retain(SendMessage<id>(class_createInstance(GetObjCClass(appKitClass, stem), 0),
                                           "initWithContentRect:styleMask:backing:defer:", content,
                                           style, NSBackingStoreBuffered, YES));
    const id window = held.Get();
    if (!window) return false;

    SendMessage(window, "setReleasedWhenClosed:", YES);
    SendMessage(window, "setAutorecalculatesKeyViewLoop:", YES);
    SendMessage(window, "recalculateKeyViewLoop");
    SetNativeWindowPosition(window, frame.GetOrigin());
    SetNativeWindowTitle(window, title_.c_str());
    SetNativeWindowAlpha(window, opacity_);
    AttachWindow(window);
    CDefaultButtonManager& buttons = GetDefaultButtonManager();
    buttons.SetDefaultButton(buttons.GetDefaultButton());
    SetParentWindow(owner, false);
    ShowNativeWindow(window, isVisible_);

    if (!GetEventsTarget().OnCreate(COSXOpenEvent(frame))) DestroyNative();
    return GetWindowOfNativeWindow(window) != nullptr;
}

void CWindow::Center() {
    SendMessage(handle_, "center");
}

// Modal runs

void CWindow::RunModal() {
    const CNSAutoreleasePool pool;
    const auto window = CNativeRef::Retain(handle_);
    if (!window) return;
    isModal_ = true;
    SendMessage<NSInteger>(NSApp, "runModalForWindow:", window.Get());
    // This object may have been deleted meanwhile.
    if (GetWindowOfNativeWindow(window.Get())) isModal_ = false;
}

void CWindow::StopModal() {
    if (std::exchange(isModal_, false)) SendMessage(NSApp, "stopModal");
}

// Messages

void CWindow::OnNativeKeyEvent(const COSXNativeNSEvent& event) {
    const bool isEscape =
        event.GetType() == NSKeyDown && COSXKeyEvent(event).GetKeyCode() == EKeyCode::Escape;
    if (isEscape && ClosesOnEscape()) return DestroyNative();
    CWindowBase::OnNativeKeyEvent(event);
}

void CWindow::OnNativeCanBecomeKeyWindow(const COSXNativeBoolReturnEvent& event) {
    event.SetAnswer(true);
}

void CWindow::OnNativeDestroy(const IEvent& event) {
    GetEventsTarget().OnDestroy(event);
}

} // namespace Vantor::GUI
