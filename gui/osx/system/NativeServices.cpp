/*
 * Provides alerts, cursors, system colours, the mouse position and the dropping of edits through
 * messages to AppKit. A message box builds an alert, may arm a timer that ends it, runs it modally
 * and turns the return code into a button index or a special code of the description. The error,
 * warning and info messages share one path and give no answer. Everything here works on the
 * calling thread's run loop or on AppKit's shared objects.
 */
#include "gui/osx/system/NativeServices.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/COSXTimerProvider.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/CWidgetBase.h"
#include "gui/osx/views/Coordinates.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/osx/windows/NativeWindows.h"

#include <algorithm>

namespace Vantor::GUI {

namespace {

/// Closes an alert after a time, as long as it lives itself.
class CAlertTimeout {
public:
    // The timer keeps a bare pointer to the alert, so the alert must outlive this object. Both
    // ends ask for the current run loop, so it has to be destroyed on the thread that made it.
    CAlertTimeout(id alert, int seconds) {
        // Zero or less means no limit: timer_ stays null and the destructor has nothing to undo.
        if (seconds < 1) return;
        CFRunLoopTimerContext context{0, alert, nullptr, nullptr, nullptr};
        // An interval of 0 makes the timer fire once.
        timer_ = CFRunLoopTimerCreate(kCFAllocatorDefault, CFAbsoluteTimeGetCurrent() + seconds, 0,
                                      0, 0, MessageBoxTimeoutCallback, &context);
        // A modal alert turns the run loop in the modal panel mode, where a timer added just to
        // the default mode would not fire.
        AddTimerInAllModes(GetCurrentNativeRunLoop(), timer_);
    }
    ~CAlertTimeout() {
        if (!timer_) return;
        RemoveTimerInAllModes(GetCurrentNativeRunLoop(), timer_);
        CFRelease(timer_);
    }
    CAlertTimeout(const CAlertTimeout&) = delete;
    CAlertTimeout& operator=(const CAlertTimeout&) = delete;

private:
    static void MessageBoxTimeoutCallback(CFRunLoopTimerRef, void* alert) {
        const id window = SendMessage<id>(static_cast<id>(alert), "window");
        // RunNativeMessageBox looks for this same code to tell a timeout from a button.
        SendMessage(NSApp, "endSheet:returnCode:", window,
                    NSInteger(CMessageBoxDescription::kNoAnswer));
        SendMessage(window, "orderOut:", id(nil));
        SendMessage(window, "close");
    }

    CFRunLoopTimerRef timer_ = nullptr;
};

CNativeRef CreateAlert(const char* message, const char* title, NSAlertStyle style) {
    CNativeRef alert = CNativeRef::Adopt(CreateNativeObject("NSAlert"));
    // NSAlert shows its message text as the bold headline and the informative text below it, so
    // the title goes into the former and the message here.
    SendMessage(alert.Get(), "setInformativeText:", CreateNSString(message).Get());
    SendMessage(alert.Get(), "setMessageText:", CreateNSString(title).Get());
    SendMessage(alert.Get(), "setAlertStyle:", NSUInteger(style));
    return alert;
}

NSAlertStyle GetAlertStyle(EMessageBoxType type) {
    if (type == EMessageBoxType::Error) return NSCriticalAlertStyle;
    return type == EMessageBoxType::Warning ? NSWarningAlertStyle : NSInformationalAlertStyle;
}

// The names are class methods of NSCursor, which GetNativeSystemCursor sends as they are.
const char* GetCursorMethod(ECursorKind kind) {
    switch (kind) {
    case ECursorKind::Hand:
        return "pointingHandCursor";
    case ECursorKind::Cross:
        return "crosshairCursor";
    case ECursorKind::Up:
        return "resizeUpCursor";
    case ECursorKind::Size:
    case ECursorKind::SizeHorizontal:
        return "resizeLeftRightCursor";
    case ECursorKind::SizeVertical:
        return "resizeUpDownCursor";
    case ECursorKind::No:
        return "operationNotAllowedCursor";
    case ECursorKind::IBeam:
        return "IBeamCursor";
    case ECursorKind::OpenHand:
        return "openHandCursor";
    default:
        return "arrowCursor";
    }
}

// Follows the owners upwards, so a window belongs to itself and to each owner above it. A null
// window or a null owner gives false, since the walk then ends at null.
bool BelongsTo(id window, id owner) {
    while (window && window != owner)
        window = GetNativeWindowOwner(window);
    return window;
}

} // namespace

int RunNativeMessageBox(const CMessageBoxDescription& description) {
    constexpr int kMostButtons = CMessageBoxDescription::kMostButtons;
    const CNSAutoreleasePool pool;
    const CNativeRef alert =
        CreateAlert(description.message, description.title, GetAlertStyle(description.type));
    // Titles beyond the limit are dropped. With a count of 0 or less none is added, and the alert
    // shows a button of its own.
    const int buttonCount = std::min(description.buttonCount, kMostButtons);
    for (int i = 0; i < buttonCount; ++i) {
        // The order matters: AppKit numbers the buttons as they are added, and the result is
        // computed from that number.
        SendMessage<id>(alert.Get(),
                        "addButtonWithTitle:", CreateNSString(description.buttonTitles[i]).Get());
    }

    // Declared after the alert and therefore destroyed before it, while the timer's pointer is
    // still good.
    const CAlertTimeout timeout(alert.Get(), description.timeoutSeconds);
    const auto code = SendMessage<NSInteger>(alert.Get(), "runModal");
    if (code == 0 && buttonCount <= 0) return 0; // the alert's own button, on older systems
    // Tested before the subtraction, which would turn this code into an index.
    if (code == CMessageBoxDescription::kNoAnswer) return CMessageBoxDescription::kNoAnswer;
    // The first button returns 1000, so 1002 gives index 2. A code below 1000 gives a negative
    // index and ends as kTakenAway.
    const NSInteger button = code - NSAlertFirstButtonReturn;
    return button >= 0 && button < kMostButtons ? static_cast<int>(button)
                                                : CMessageBoxDescription::kTakenAway;
}

void ShowNativeAlert(id, const char* message, const char* title, NSAlertStyle style) {
    const CNSAutoreleasePool pool;
    // The temporary alert lives until runModal returns. Its code is dropped, as there is one
    // button to press.
    SendMessage<NSInteger>(CreateAlert(message, title, style).Get(), "runModal");
}

void ShowNativeErrorMessage(id parent, const char* message, const char* title) {
    ShowNativeAlert(parent, message, title, NSCriticalAlertStyle);
}

void ShowNativeWarningMessage(id parent, const char* message, const char* title) {
    ShowNativeAlert(parent, message, title, NSWarningAlertStyle);
}

void ShowNativeInfoMessage(id parent, const char* message, const char* title) {
    ShowNativeAlert(parent, message, title, NSInformationalAlertStyle);
}

id GetNativeSystemCursor(ECursorKind kind) {
    // The cursor is not retained for the caller, who must not release it.
    return SendClassMessage("NSCursor", GetCursorMethod(kind));
}

id CreateNativeSystemCursor(ECursorKind kind) {
    // Here the caller gets a reference and owes a release.
    return SendMessage<id>(GetNativeSystemCursor(kind), "retain");
}

id LoadNativeCursor(const char*) {
    return nil;
}

id GetCurrentNativeCursor() {
    return SendClassMessage("NSCursor", "currentCursor");
}

void SetNativeCursor(id cursor) {
    // An object that is no cursor is cast to nil, and a message to nil does nothing.
    if (cursor != GetCurrentNativeCursor()) SendMessage(CastToNSCursor(cursor), "set");
}

Graphics::CColor GetNativeSystemColor(ESystemColor kind) {
    const CNSAutoreleasePool pool;
    switch (kind) {
    case ESystemColor::Text:
        // System colours are named colours, so they pass through the conversion to RGB before
        // their components are read.
        return GetRGBOfNSColor(SendClassMessage("NSColor", "textColor"));
    case ESystemColor::TextBackground:
    case ESystemColor::DialogBackground:
        return GetRGBOfNSColor(SendClassMessage("NSColor", "textBackgroundColor"));
    }
    return {};
}

Core::C2DPoint GetNativeMouseScreenPosition() {
    const CNSAutoreleasePool pool;
    // The location is that of the moment of the call, not that of the event being handled.
    return FromNativePoint(GetMainScreen(), SendClassMessage<NSPoint>("NSEvent", "mouseLocation"));
}

// A press takes the focus of its window, and only the key window is typed into.
void DropNativeEdits(id window) {
    if (IsWaitingForUser()) return;
    // Both windows are retained for the loop, so that nothing DropEdit sets off can leave the
    // second one dangling.
    const auto own = CNativeRef::Retain(window);
    const auto keyWindow = CNativeRef::Retain(SendMessage<id>(NSApp, "keyWindow"));
    for (const id edited : {own.Get(), keyWindow.Get()}) {
        // The key window counts when it is this window or is owned by it, directly or through
        // others. An unrelated key window keeps its edit.
        if (!BelongsTo(edited, own.Get())) continue;
        // Asked afresh in each pass: when both entries are the same window, the first pass may
        // have changed its focus.
        const id focused = SendMessage<id>(edited, "firstResponder");
        if (CWidgetBase* widget = GetWidgetOfNativeView(focused)) widget->DropEdit();
    }
}

} // namespace Vantor::GUI
