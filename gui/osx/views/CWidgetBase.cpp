#include "gui/osx/views/CWidgetBase.h"

#include "gui/input/PlainEvents.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"
#include "gui/osx/system/NativeServices.h"
#include "gui/osx/views/Coordinates.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/osx/views/ViewOwners.h"

#include <AppKit/NSEvent.h>
#include <AppKit/NSTrackingArea.h>

namespace Vantor::GUI {

using namespace Private;

namespace {

constexpr TBackPointer<CWidgetBase> kTrackedWidget("m_GUIWidgetBaseDataMember");
constexpr const char* kFrameChangedNotification = "NSViewFrameDidChangeNotification";
constexpr const char* kFrameChangedMethod = "CWidgetBase_OnFrameChanged:";
constexpr const char* kResignedKeyNotification = "NSWindowDidResignKeyNotification";
constexpr const char* kResignedKeyMethod = "CWidgetBase_OnWindowResignedKey:";
constexpr NSUInteger kTrackingOptions = NSTrackingMouseEnteredAndExited | NSTrackingMouseMoved |
                                        NSTrackingActiveInActiveApp | NSTrackingInVisibleRect |
                                        NSTrackingEnabledDuringMouseDrag;

/// False also when the mouse is over a child or over something that covers the view.
bool IsUnderMouse(id view, id event) {
    id top = nil;
    for (id above = view; (above = SendMessage<id>(above, "superview"));)
        top = above;
    const auto point = SendMessage<NSPoint>(
        top, "convertPoint:fromView:", SendMessage<NSPoint>(event, "locationInWindow"), id(nil));
    return SendMessage<id>(top, "hitTest:", point) == view;
}

} // namespace

/// A view may outlive its widget, and a widget may be deleted by whoever it tells of a message:
/// every method looks for it first, and again before it goes on.
struct CWidgetBase::CViewMethods {
    using AnswerHandler = void (CWidgetBase::*)(const COSXNativeBoolReturnEvent&);

    static void AddTo(Class cls) {
        for (const char* name :
             {"mouseDown:", "mouseDragged:", "mouseUp:", "rightMouseDown:", "rightMouseDragged:",
              "rightMouseUp:", "otherMouseDown:", "otherMouseDragged:", "otherMouseUp:", "keyDown:",
              "keyUp:", "flagsChanged:", "scrollWheel:"})
            AddMethod(cls, name, OnInput);
        AddMethod(cls, "hitTest:", HitTest);
        AddMethod(cls, "acceptsFirstResponder", AcceptsFirstResponder);
        AddMethod(cls, "becomeFirstResponder", BecomeFirstResponder);
        AddMethod(cls, "resignFirstResponder", ResignFirstResponder);
        AddMethod(cls, "canBecomeKeyView", CanBecomeKeyView);
        AddMethod(cls, "dealloc", Dealloc);
        AddMethod(cls, "viewDidHide", OnVisibilityChanged);
        AddMethod(cls, "viewDidUnhide", OnVisibilityChanged);
        AddMethod(cls, "setEnabled:", SetEnabled);
        AddMethod(cls, kFrameChangedMethod, OnFrameChanged);
        AddMethod(cls, kResignedKeyMethod, OnWindowResignedKey);
        AddMethod(cls, "viewDidMoveToWindow", OnWindowChanged);
        AddMethod(cls, "mvxExtSetShouldNotMoveWhileResize:", SetShouldNotMove);
        AddMethod(cls, "mvxExtShouldNotMoveWhileResize", ShouldNotMove);
    }

    static void AddToTracker(Class cls) {
        kTrackedWidget.AddTo(cls);
        for (const char* name : {"mouseMoved:", "mouseEntered:", "mouseExited:", "cursorUpdate:"})
            AddMethod(cls, name, OnTracked);
    }

    static void OnInput(id self, SEL selector, id argument) {
        CWidgetBase* widget = GetWidgetOfNativeView(self);
        const COSXNativeNSEvent event(self, selector, argument);
        if (!widget || !event.GetNSEvent()) return;
        const auto held = CNativeRef::Retain(self);
        widget->OnNativeInputEvent(event);
        if (HasWidget(self)) widget->BroadcastInputEvent(event);
    }

    static void OnTracked(id tracker, SEL selector, id argument) {
        CWidgetBase* widget = kTrackedWidget.Get(tracker);
        if (!widget || !widget->handle_) return;
        const auto held = CNativeRef::Retain(widget->handle_);
        const COSXNativeNSEvent event(held.Get(), selector, argument);
        if (event.GetNSEvent()) widget->HandleTrackingEvent(event);
    }

    static id HitTest(id self, SEL selector, NSPoint point) {
        const COSXNativeHitTestEvent event(self, selector, point);
        if (CWidgetBase* widget = GetWidgetOfNativeView(self)) widget->OnNativeHitTest(event);
        return event.GetResult();
    }

    static BOOL AcceptsFirstResponder(id self, SEL selector) {
        const COSXNativeBoolReturnEvent event(self, selector);
        if (CWidgetBase* widget = GetWidgetOfNativeView(self))
            widget->OnNativeAcceptsFirstResponder(event);
        return event.GetAnswer();
    }

    static BOOL BecomeFirstResponder(id self, SEL selector) {
        return ChangeFocus({self, selector}, &CWidgetBase::OnNativeBecomeFirstResponder, true);
    }

    static BOOL ResignFirstResponder(id self, SEL selector) {
        return ChangeFocus({self, selector}, &CWidgetBase::OnNativeResignFirstResponder, false);
    }

    static BOOL ChangeFocus(const COSXNativeBoolReturnEvent& event, AnswerHandler handler,
                            bool hasFocus) {
        const id view = event.GetReceiver();
        CWidgetBase* widget = GetWidgetOfNativeView(view);
        if (!widget) return YES;
        const auto held = CNativeRef::Retain(view);
        (widget->*handler)(event);
        if (!HasWidget(view)) return YES;
        if (!event.GetAnswer()) return NO;
        if (std::exchange(widget->hasFocus_, hasFocus) == hasFocus) return YES;
        ObserveKeyWindow(view, hasFocus ? SendMessage<id>(view, "window") : nil);
        widget->focusEvent_.Notify();
        return YES;
    }

    static void ObserveKeyWindow(id view, id window) {
        StopObservingNotification(view, kResignedKeyNotification, nil);
        if (window) ObserveNotification(view, kResignedKeyMethod, kResignedKeyNotification, window);
    }

    static BOOL CanBecomeKeyView(id self, SEL) {
        const CWidgetBase* widget = GetWidgetOfNativeView(self);
        return !widget || widget->canBecomeKeyView_;
    }

    static void Dealloc(id self, SEL selector) {
        const COSXNativeEvent event(self, selector);
        CWidgetBase* widget = GetWidgetOfNativeView(self);
        const Class superclass =
            widget ? widget->appKitClass_ : class_getSuperclass(object_getClass(self));
        if (widget) widget->OnNativeDealloc(event);
        event.CallDefault(superclass);
    }

    static void OnVisibilityChanged(id self, SEL) {
        CWidgetBase* widget = GetWidgetOfNativeView(self);
        const bool isVisible = !SendMessage<BOOL>(self, "isHidden");
        if (widget && std::exchange(widget->isVisible_, isVisible) != isVisible)
            widget->visibleChangedEvent_.Notify();
    }

    static void SetEnabled(id self, SEL selector, bool isEnabled) {
        CWidgetBase* widget = GetWidgetOfNativeView(self);
        if (!widget) return;
        const COSXNativeBoolEvent event(self, selector, isEnabled);
        widget->CallNativeDefault(event);
        widget->OnNativeSetEnabled(event);
        if (std::exchange(widget->isEnabled_, isEnabled) != isEnabled)
            widget->enabledChangedEvent_.Notify();
    }

    static void OnFrameChanged(id self, SEL, id) {
        if (CWidgetBase* widget = GetWidgetOfNativeView(self)) widget->HandleFrameChanged();
    }

    static void OnWindowResignedKey(id self, SEL, id) {
        if (CWidgetBase* widget = GetWidgetOfNativeView(self)) widget->OnNativeKeysLost();
    }

    static void OnWindowChanged(id self, SEL selector) {
        CWidgetBase* widget = GetWidgetOfNativeView(self);
        if (!widget) return;
        widget->CallNativeDefault(COSXNativeEvent(self, selector));
        widget->windowChangedEvent_.Notify();
    }

    static void SetShouldNotMove(id self, SEL, BOOL shouldNotMove) {
        if (CWidgetBase* widget = GetWidgetOfNativeView(self))
            widget->shouldNotMoveWhileResize_ = shouldNotMove;
    }

    static BOOL ShouldNotMove(id self, SEL) {
        const CWidgetBase* widget = GetWidgetOfNativeView(self);
        return !widget || widget->shouldNotMoveWhileResize_;
    }
};

CWidgetBase::CWidgetBase() {
    LoadApplicationKit();
    tracker_ = CNativeRef::Adopt(class_createInstance(
        GetHelperClass("CWidgetBase_ObjCAreaTrackerClass", CViewMethods::AddToTracker), 0));
    kTrackedWidget.Set(tracker_.Get(), this);
}

CWidgetBase::~CWidgetBase() {
    kTrackedWidget.Set(tracker_.Get(), nullptr);
    if (const id view = handle_) {
        const bool isRemoved = isNativeGoing_;
        CWidgetBase::DetachView();
        if (!isRemoved) RemoveNativeView(view);
    }
    // Here, so that listeners can still take their timers back.
    deleteEvent_.Notify();
}

// The view's class

Class CWidgetBase::GetObjCClass(Class appKitClass, const char* stem) {
    appKitClass_ = appKitClass;
    return FindOrCreateObjCClass(MakeObjCClassName(stem, appKitClass), [&](const char* name) {
        return CreateObjCClass(appKitClass, name);
    });
}

Class CWidgetBase::CreateObjCClass(Class superclass, const char* name) {
    const Class cls = AllocateObjCClass(name, class_getName(superclass));
    CViewMethods::AddTo(cls);
    return cls;
}

// The view's life

void CWidgetBase::AttachView(id view) {
    handle_ = view;
    lastSize_ = GetSize();
    lastPosition_ = GetPosition();
    BindToCurrentThread();
    StartNativeObservation();
}

void CWidgetBase::DetachView() {
    threadInvoker_.SetThread(nil);
    threadInvoker_.CancelPending();
    timerProvider_.SetRunLoop(nullptr);
    StopNativeObservation();
    SetWidgetOfNativeView(handle_, nullptr);
    handle_ = nil;
    appKitClass_ = Nil;
    isNativeGoing_ = isRedrawPending_ = shouldNotMoveWhileResize_ = false;
    hasFocus_ = isMouseOver_ = false;
}

bool CWidgetBase::HasWidget(id view) {
    return GetWidgetOfNativeView(view) != nullptr;
}

void CWidgetBase::DestroyNative() {
    if (!handle_ || isNativeGoing_) return;
    // Held, so that the widget lets go in the same way whether or not others hold the view too.
    const auto view = CNativeRef::Retain(handle_);
    RemoveNativeView(view.Get());
    if (HasWidget(view.Get())) OnNativeDealloc(COSXNativeEvent(nil, nullptr));
}

void CWidgetBase::OnNativeDealloc(const COSXNativeEvent& event) {
    const id view = handle_;
    isNativeGoing_ = true;
    destroyEvent_.Notify();
    if (HasWidget(view)) OnNativeDestroy(event);
    if (HasWidget(view)) BroadcastInputEvent(event);
    if (HasWidget(view)) DetachView();
}

void CWidgetBase::BindToCurrentThread() {
    threadInvoker_.SetThread(GetCurrentNativeThread());
    timerProvider_.SetRunLoop(GetCurrentNativeRunLoop());
}

void CWidgetBase::StartNativeObservation() {
    ObserveNotification(handle_, kFrameChangedMethod, kFrameChangedNotification, handle_);
    SendMessage(handle_, "setPostsFrameChangedNotifications:", YES);
    trackingArea_ = CNativeRef::Adopt(SendMessage<id>(
        SendClassMessage("NSTrackingArea", "alloc"), "initWithRect:options:owner:userInfo:",
        SendMessage<NSRect>(handle_, "bounds"), kTrackingOptions, tracker_.Get(), id(nil)));
    SendMessage(handle_, "addTrackingArea:", trackingArea_.Get());
}

void CWidgetBase::StopNativeObservation() {
    StopObservingNotification(handle_, kFrameChangedNotification, handle_);
    CViewMethods::ObserveKeyWindow(handle_, nil);
    SendMessage(handle_, "removeTrackingArea:", trackingArea_.Get());
    trackingArea_ = {};
}

// State and drawing

void CWidgetBase::SetOpacity(float opacity) {
    SendMessage(handle_, "setAlphaValue:", CGFloat(LimitOpacity(opacity)));
    CWidgetRoot::SetOpacity(opacity);
}

bool CWidgetBase::CanBecomeKeyView() const {
    return SendMessage<BOOL>(handle_, "canBecomeKeyView");
}

void CWidgetBase::Invalidate() {
    RedrawNativeView(handle_);
    RequestForcedRedraw();
}

void CWidgetBase::InvalidateRect(const Core::C2DRectangle& area) {
    InvalidateNativeRect(handle_, area);
    RequestForcedRedraw();
}

void CWidgetBase::RequestForcedRedraw() {
    if (hasDelayedRedraw_ && !isRedrawPending_)
        isRedrawPending_ = threadInvoker_.InvokeAsync(&redrawCommand_, false);
}

void CWidgetBase::ForceRedraw() {
    isRedrawPending_ = false;
    SendMessage(handle_, "displayIfNeeded");
}

// Messages

void CWidgetBase::CallNativeDefault(const INativeEvent& event) const {
    if (handle_) event.CallDefault(appKitClass_);
}

void CWidgetBase::OnNativeInputEvent(const COSXNativeNSEvent& event) {
    CallNativeDefault(event);
}

void CWidgetBase::OnNativeHitTest(const COSXNativeHitTestEvent& event) {
    CallNativeDefault(event);
}

void CWidgetBase::OnNativeAcceptsFirstResponder(const COSXNativeBoolReturnEvent& event) {
    CallNativeDefault(event);
}

void CWidgetBase::OnNativeBecomeFirstResponder(const COSXNativeBoolReturnEvent& event) {
    CallNativeDefault(event);
}

void CWidgetBase::OnNativeResignFirstResponder(const COSXNativeBoolReturnEvent& event) {
    CallNativeDefault(event);
}

void CWidgetBase::HandleFrameChanged() {
    const auto held = CNativeRef::Retain(handle_);
    const id view = held.Get();
    const Core::C2DSize size = GetSize();
    const Core::C2DPoint position = GetPosition();
    // Noted first: whoever hears of the change may make the next one.
    const Core::C2DSize oldSize = std::exchange(lastSize_, size);
    const Core::C2DPoint oldPosition = std::exchange(lastPosition_, position);

    KeepSubviewsAtTop(view, GetTopShift(oldSize.GetHeight(), size.GetHeight()));
    if (HasWidget(view)) OnNativeFrameChanged();
    if (size != oldSize && HasWidget(view)) sizeChangedEvent_.Notify();
    if (position != oldPosition && HasWidget(view)) geometryEvent_.Notify();
    if (HasWidget(view)) BroadcastInputEvent(CDummyEvent());
}

void CWidgetBase::HandleTrackingEvent(const COSXNativeNSEvent& event) {
    const id view = handle_;
    const NSUInteger type = event.GetType();
    const bool isInside = type == NSMouseMoved || type == NSMouseEntered;
    if (isInside && !IsUnderMouse(view, event.GetNSEvent())) {
        if (type != NSMouseMoved || !isMouseOver_) return;
        OnNativeTrackingEvent(event);
        if (HasWidget(view) && std::exchange(isMouseOver_, false)) mouseOverEvent_.Notify();
        return;
    }
    OnNativeTrackingEvent(event);
    if (!HasWidget(view)) return;
    if (isInside) ShowCursor(); // that of the light widget which the event has just found
    BroadcastInputEvent(event);
}

void CWidgetBase::ShowCursor() const {
    const ICursor* cursor = GetCursor();
    SetNativeCursor(cursor ? cursor->GetHandle() : GetNativeSystemCursor(ECursorKind::Normal));
}

} // namespace Vantor::GUI
