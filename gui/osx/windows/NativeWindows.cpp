#include "gui/osx/windows/NativeWindows.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/Coordinates.h"

#include <CoreGraphics/CGWindowLevel.h>

namespace Vantor::GUI {
namespace {

template <class Result = void, class... Arguments>
Result SendToWindow(id window, const char* name, Arguments... arguments) {
    return SendMessage<Result>(CastToNSWindow(window), name, arguments...);
}

NSRect GetFrame(id window) {
    return SendToWindow<NSRect>(window, "frame");
}

} // namespace

id GetNativeWindowOwner(id window) {
    const bool knowsOwner = RespondsTo(window, kGetOwningWindowMethod);
    return SendToWindow<id>(window, knowsOwner ? kGetOwningWindowMethod : "parentWindow");
}

// Order

bool IsNativeWindowKey(id window) {
    return SendToWindow<BOOL>(window, "isKeyWindow");
}

void MakeNativeWindowKey(id window) {
    SendToWindow(window, "makeKeyWindow");
}

bool IsNativeWindowShown(id window) {
    return SendToWindow<BOOL>(window, "isVisible");
}

void ShowNativeWindow(id window, bool isShown) {
    SendToWindow(window, isShown ? "orderFront:" : "orderOut:", id(nil));
}

void BringNativeWindowToFront(id window) {
    SendToWindow(window, "makeKeyAndOrderFront:", id(nil));
}

void ShowNativeWindowTopmost(id window) {
    SendToWindow(window, "setLevel:", NSInteger(CGWindowLevelForKey(kCGScreenSaverWindowLevelKey)));
    BringNativeWindowToFront(window);
}

void CloseNativeWindow(id window) {
    const CNSAutoreleasePool pool;
    SendMessage(SendToWindow<id>(window, "parentWindow"), "removeChildWindow:", window);
    SendToWindow(window, "close");
}

// Appearance

bool IsNativeWindowAlphaFull(id window) {
    return SendToWindow<CGFloat>(window, "alphaValue") == 1;
}

void SetNativeWindowAlpha(id window, float alpha) {
    SendToWindow(window, "setAlphaValue:", CGFloat(alpha));
}

std::string GetNativeWindowTitle(id window) {
    const CNSAutoreleasePool pool;
    return GetTextOfNSString(SendToWindow<id>(window, "title"));
}

void SetNativeWindowTitle(id window, const char* title) {
    const CNSAutoreleasePool pool;
    SendToWindow(window, "setTitle:", CreateNSString(title).Get());
}

// Position

Core::C2DPoint GetNativeWindowPosition(id window) {
    Core::C2DPoint corner;
    NativeWindowToScreen(window, corner);
    return corner;
}

void SetNativeWindowPosition(id window, const Core::C2DPoint& position) {
    if (CastToNSWindow(window))
        SendMessage(window, "setFrameTopLeftPoint:", ToNativePoint(GetMainScreen(), position));
}

void MoveNativeWindow(id window, const Core::C2DVector& offset) {
    const NSPoint origin = GetFrame(window).origin;
    SendToWindow(
        window, "setFrameOrigin:", NSMakePoint(origin.x + offset.GetX(), origin.y - offset.GetY()));
}

Core::C2DPoint ConstrainNativeWindowPosition(const Core::C2DRectangle& frame) {
    return frame.GetOrigin();
}

void NativeWindowToScreen(id window, Core::C2DPoint& point) {
    if (!CastToNSWindow(window)) return;
    point = FromNativePoint(GetMainScreen(), SendMessage<NSPoint>(window, "convertBaseToScreen:",
                                                                  ToNativePoint(window, point)));
}

void ScreenToNativeWindow(id window, Core::C2DPoint& point) {
    if (!CastToNSWindow(window)) return;
    point = FromNativePoint(window, SendMessage<NSPoint>(window, "convertScreenToBase:",
                                                         ToNativePoint(GetMainScreen(), point)));
}

// Size

Core::C2DSize GetNativeWindowSize(id window) {
    return FromNativeSize(GetFrame(window).size);
}

void SetNativeWindowSize(id window, const Core::C2DSize& size) {
    NSRect frame = GetFrame(window);
    frame.origin.y -= GetTopShift(frame.size.height, size.GetHeight());
    frame.size = ToNativeSize(size);
    SendToWindow(window, "setFrame:display:", frame, YES);
}

Core::C2DSize GetNativeWindowClientSize(id window) {
    return GetNativeWindowClientRect(window).GetSize();
}

Core::C2DRectangle GetNativeWindowClientRect(id window) {
    return FromNativeViewRect(
        nil, SendToWindow<NSRect>(window, "contentRectForFrameRect:", GetFrame(window)));
}

} // namespace Vantor::GUI
