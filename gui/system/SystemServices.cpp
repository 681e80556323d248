/*
 * Carries calls from platform-neutral code to the native functions under gui/osx. Apart from three
 * functions, each call is handed on unchanged. IsNativeWindowOpaque, SetNativeWindowOpacity and
 * SetNativeViewParent first look up the toolkit object behind a handle and go through it if there
 * is one, so that its overrides, stored state and events take part. A handle that belongs to
 * nobody in the toolkit goes straight to the platform call.
 */
#include "gui/system/SystemServices.h"

#include "gui/osx/system/NativeServices.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/osx/windows/NativeWindows.h"
#include "gui/widgets/IWidget.h"
#include "gui/windows/IWindow.h"

namespace Vantor::GUI {

Graphics::CColor GetSystemColor(ESystemColor kind) {
    return GetNativeSystemColor(kind);
}

NativeHandle GetSystemCursorHandle(ECursorKind kind) {
    return CreateNativeSystemCursor(kind);
}

NativeHandle LoadCursorHandle(const char* path) {
    return LoadNativeCursor(path);
}

NativeHandle GetCurrentCursorHandle() {
    return GetCurrentNativeCursor();
}

void SetCurrentCursorHandle(NativeHandle cursor) {
    SetNativeCursor(cursor);
}

Core::C2DPoint GetMouseScreenPosition() {
    return GetNativeMouseScreenPosition();
}

int RunMessageBox(const CMessageBoxDescription& description) {
    return RunNativeMessageBox(description);
}

void ShowErrorMessage(NativeHandle parent, const char* message, const char* title) {
    ShowNativeErrorMessage(parent, message, title);
}

void ShowWarningMessage(NativeHandle parent, const char* message, const char* title) {
    ShowNativeWarningMessage(parent, message, title);
}

void ShowInfoMessage(NativeHandle parent, const char* message, const char* title) {
    ShowNativeInfoMessage(parent, message, title);
}

Core::C2DPoint ConstrainWindowPosition(const Core::C2DRectangle& frame) {
    return ConstrainNativeWindowPosition(frame);
}

bool IsNativeWindowOpaque(NativeHandle window) {
    const IWindow* own = GetIWindowOfNativeWindow(window);
    // A toolkit window answers for itself; for any other, the alpha alone decides.
    return own ? !own->IsTransparent() : IsNativeWindowAlphaFull(window);
}

void SetNativeWindowOpacity(NativeHandle window, float opacity) {
    // Setting the alpha of a toolkit window directly would leave its stored opacity behind and
    // fire no event. For a foreign window the value goes on as it came, without being limited
    // here.
    if (IWindow* own = GetIWindowOfNativeWindow(window))
        own->SetOpacity(opacity);
    else
        SetNativeWindowAlpha(window, opacity);
}

void SetNativeViewParent(NativeHandle view, NativeHandle parent) {
    IWidget* child = GetIWidgetOfNativeView(view);
    IWidget* parentWidget = GetIWidgetOfNativeView(parent);
    // SetParent takes a widget and ignores null, so one side without a widget is enough to move
    // the view directly.
    if (child && parentWidget)
        child->SetParent(parentWidget);
    else
        ReparentNativeView(view, parent);
}

void ScreenToNativeViewPoint(NativeHandle view, Core::C2DPoint& point) {
    ScreenToNativeView(view, point);
}

void DropEdits(NativeHandle window) {
    DropNativeEdits(window);
}

} // namespace Vantor::GUI
