#include "gui/osx/windows/CWindowBase.h"

#include "gui/input/PlainEvents.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/osx/windows/NativeWindows.h"

#include <AppKit/NSWindow.h>

namespace Vantor::GUI {

using namespace Private;

namespace {

constexpr TBackPointer<CWindowBase> kWindow("m_GUIWindowBaseMember");

struct CObservation {
    const char* notification;
    const char* method;
};

constexpr CObservation kResized{"NSWindowDidResizeNotification", "CWindowBase_OnResized:"};
constexpr CObservation kMoved{"NSWindowDidMoveNotification", "CWindowBase_OnMoved:"};
constexpr CObservation kWillClose{"NSWindowWillCloseNotification", "CWindowBase_OnWillClose:"};
constexpr CObservation kOwnerWillClose{kWillClose.notification, "CWindowBase_OnParentWillClose:"};

/// To be asked after whatever may have deleted the toolkit's window.
bool IsAttached(id window) {
    return kWindow.Get(window) != nullptr;
}

Class GetSuperclass(id window) {
    return class_getSuperclass(object_getClass(window));
}

} // namespace

struct CWindowBase::CWindowMethods {
    static void AddTo(Class cls) {
        kWindow.AddTo(cls);
        AddMethod(cls, "keyDown:", KeyDown);
        AddMethod(cls, "acceptsFirstResponder",
                  Answer<&CWindowBase::OnNativeAcceptsFirstResponder>);
        AddMethod(cls, "canBecomeKeyWindow", Answer<&CWindowBase::OnNativeCanBecomeKeyWindow>);
        AddMethod(cls, "becomeKeyWindow", OnKeyWindowChanged);
        AddMethod(cls, "resignKeyWindow", OnKeyWindowChanged);
        AddMethod(cls, "windowShouldClose:", ShouldClose);
        AddMethod(cls, kWillClose.method, OnWillClose);
        AddMethod(cls, kOwnerWillClose.method, OnOwnerWillClose);
        AddMethod(cls, "dealloc", Dealloc);
        AddMethod(cls, kResized.method, OnResized);
        AddMethod(cls, kMoved.method, OnMoved);
        AddMethod(cls, kGetOwningWindowMethod, GetOwningWindow);
    }

    static void KeyDown(id self, SEL selector, id argument) {
        CWindowBase* window = kWindow.Get(self);
        const COSXNativeNSEvent event(self, selector, argument);
        if (window && event.GetNSEvent()) window->OnNativeKeyEvent(event);
    }

    template <auto Handler>
    static BOOL Answer(id self, SEL selector) {
        const COSXNativeBoolReturnEvent event(self, selector);
        if (CWindowBase* window = kWindow.Get(self)) (window->*Handler)(event);
        return event.GetAnswer();
    }

    static void OnKeyWindowChanged(id self, SEL selector) {
        COSXNativeEvent(self, selector).CallDefault(GetSuperclass(self));
        if (CWindowBase* window = kWindow.Get(self)) window->focusEvent_.Notify();
    }

    static BOOL ShouldClose(id self, SEL selector, id sender) {
        const COSXNativeShouldCloseEvent event(self, selector, sender);
        if (CWindowBase* window = kWindow.Get(self)) {
            window->HandleNativeEvent(event);
            window->isCloseRequested_ = true;
        }
        return event.GetAnswer();
    }

    static void OnWillClose(id self, SEL, id) {
        CWindowBase* window = kWindow.Get(self);
        if (!window) return;
        window->isClosed_ = true;
        window->OnNativeWillClose();
        window->SetParentWindow(nil, false);
    }

    static void OnOwnerWillClose(id self, SEL, id) {
        if (CWindowBase* window = kWindow.Get(self)) window->DestroyNative();
    }

    static void Dealloc(id self, SEL selector) {
        const COSXNativeEvent event(self, selector);
        if (CWindowBase* window = kWindow.Get(self)) window->OnNativeDealloc(event);
        event.CallDefault(GetSuperclass(self));
    }

    static void OnResized(id self, SEL, id) {
        CWindowBase* window = kWindow.Get(self);
        if (!window) return;
        window->NoteGeometry();
        window->OnNativeResized();
        window->geometryEvent_.Notify();
        if (IsAttached(self)) window->sizeChangedEvent_.Notify();
        if (IsAttached(self)) window->inputEvent_.Notify(CDummyEvent());
    }

    static void OnMoved(id self, SEL, id) {
        CWindowBase* window = kWindow.Get(self);
        if (!window) return;
        window->NoteGeometry();
        window->OnNativeMoved();
        window->geometryEvent_.Notify();
        if (IsAttached(self)) window->inputEvent_.Notify(CDummyEvent());
    }

    static id GetOwningWindow(id self, SEL) {
        const CWindowBase* window = kWindow.Get(self);
        return window ? window->GetParentWindow() : nil;
    }
};

CWindowBase* GetWindowOfNativeWindow(id window) {
    return kWindow.Get(window);
}

IWindow* GetIWindowOfNativeWindow(id window) {
    return GetWindowOfNativeWindow(window);
}

CWindowBase::CWindowBase() {
    LoadApplicationKit();
}

CWindowBase::~CWindowBase() {
    if (const id window = handle_) {
        const bool isOpen = !isClosed_;
        DetachWindow();
        if (isOpen) CloseNativeWindow(window);
    }
    // Here, so that listeners can still take their timers back.
    deleteEvent_.Notify();
}

// The native window's class

Class CWindowBase::GetObjCClass(Class appKitClass, const char* stem) {
    appKitClass_ = appKitClass;
    const auto create = [&](const char* name) { return CreateObjCClass(appKitClass, name); };
    return FindOrCreateObjCClass(MakeObjCClassName(stem, appKitClass), create);
}

Class CWindowBase::CreateObjCClass(Class superclass, const char* name) {
    const Class cls = AllocateObjCClass(name, class_getName(superclass));
    CWindowMethods::AddTo(cls);
    return cls;
}

// The native window's life

void CWindowBase::AttachWindow(id window) {
    kWindow.Set(window, this);
    handle_ = window;
    BindToCurrentThread();
    StartNativeObservation();
}

void CWindowBase::DetachWindow() {
    threadInvoker_.SetThread(nil);
    threadInvoker_.CancelPending();
    timerProvider_.SetRunLoop(nullptr);
    StopNativeObservation();
    kWindow.Set(handle_, nullptr);
    handle_ = nil;
    appKitClass_ = Nil;
    isNativeGoing_ = isCloseRequested_ = isClosed_ = false;
}

void CWindowBase::DestroyNative() {
    if (!handle_ || isNativeGoing_) return;
    // Held, so that the window lets go in the same way whether or not a modal run holds it too.
    const auto window = CNativeRef::Retain(handle_);
    if (!isClosed_) CloseNativeWindow(window.Get());
    if (IsAttached(window.Get())) OnNativeDealloc(COSXNativeEvent(nil, nullptr));
}

void CWindowBase::OnNativeDealloc(const COSXNativeEvent& event) {
    const id window = handle_;
    isNativeGoing_ = true;
    if (isCloseRequested_) closedEvent_.Notify();
    if (IsAttached(window)) destroyEvent_.Notify();
    if (IsAttached(window)) OnNativeDestroy(event);
    if (IsAttached(window)) inputEvent_.Notify(event);
    if (IsAttached(window)) DetachWindow();
}

void CWindowBase::BindToCurrentThread() {
    threadInvoker_.SetThread(GetCurrentNativeThread());
    timerProvider_.SetRunLoop(GetCurrentNativeRunLoop());
}

void CWindowBase::StartNativeObservation() {
    for (const auto& [notification, method] : {kResized, kMoved, kWillClose})
        ObserveNotification(handle_, method, notification, handle_);
}

void CWindowBase::StopNativeObservation() {
    for (const CObservation& observation : {kResized, kMoved, kWillClose})
        StopObservingNotification(handle_, observation.notification, handle_);
    FollowContent(false);
    SetParentWindow(nil, false);
}

void CWindowBase::NoteGeometry() {
    size_ = GetNativeWindowSize(handle_);
    position_ = GetNativeWindowPosition(handle_);
}

// Content and owner

IWidget* CWindowBase::GetContentWidget() const {
    return GetOrCreateWidgetOfNativeView(SendMessage<id>(handle_, "contentView"));
}

void CWindowBase::SetContentWidget(IWidget* widget, bool isOwned) {
    // The new view may lie inside the previous one, which is about to go.
    const auto view = CNativeRef::Retain(widget ? widget->GetNativeHandle() : nil);
    KeepContent(widget, isOwned);
    if (view) {
        const NSSize size = SendMessage<NSRect>(view.Get(), "frame").size;
        SendMessage(handle_, "setContentView:", view.Get());
        SendMessage(handle_, "setContentSize:", size);
    }
    FollowContent(true);
}

void CWindowBase::SetParentWindow(id parent, bool asChild) {
    if (owner_) StopObservingNotification(handle_, kOwnerWillClose.notification, owner_.Get());
    owner_ = {};
    SendMessage(SendMessage<id>(handle_, "parentWindow"), "removeChildWindow:", handle_);
    if (!handle_ || !CastToNSWindow(parent)) return;

    if (asChild) {
        SendMessage(parent, "addChildWindow:ordered:", handle_, NSInteger(NSWindowAbove));
    } else {
        owner_ = CNativeRef::Retain(parent);
        ObserveNotification(handle_, kOwnerWillClose.method, kOwnerWillClose.notification, parent);
    }
    const auto level = SendMessage<NSUInteger>(parent, "level");
    if (SendMessage<NSUInteger>(handle_, "level") < level) SendMessage(handle_, "setLevel:", level);
}

id CWindowBase::GetParentWindow() const {
    return owner_ ? owner_.Get() : SendMessage<id>(handle_, "parentWindow");
}

// Messages

void CWindowBase::HandleNativeEvent(const INativeEvent& event) {
    if (handle_) event.CallDefault(appKitClass_);
}

void CWindowBase::OnNativeKeyEvent(const COSXNativeNSEvent& event) {
    HandleNativeEvent(event);
}

void CWindowBase::OnNativeAcceptsFirstResponder(const COSXNativeBoolReturnEvent& event) {
    HandleNativeEvent(event);
}

void CWindowBase::OnNativeCanBecomeKeyWindow(const COSXNativeBoolReturnEvent& event) {
    HandleNativeEvent(event);
}

} // namespace Vantor::GUI
