#pragma once

#include "gui/osx/events/NativeEvents.h"
#include "gui/osx/runtime/CNativeRef.h"
#include "gui/osx/runtime/COSXThreadInvoker.h"
#include "gui/osx/runtime/COSXTimerProvider.h"
#include "gui/windows/CWindowRoot.h"

namespace Vantor::GUI {

/// The platform's half of a window. The native window is of a class derived at run time, whose
/// methods call the OnNative operations; it frees itself when it is closed. A window belongs to the
/// thread that created its native window.
///
/// Listeners of the closed and the destroy event may delete the window.
class CWindowBase : public CWindowRoot {
public:
    ~CWindowBase() override;

    void DestroyNative() override;
    IWidget* GetContentWidget() const override;
    void SetContentWidget(IWidget* widget, bool isOwned) override;
    void SetOwner(NativeHandle owner) override { SetParentWindow(owner, false); }
    System::ITimerProvider* GetTimerProvider() override { return &timerProvider_; }
    System::IThreadInvoker* GetThreadInvoker() override { return &threadInvoker_; }
    void HandleNativeEvent(const INativeEvent& event) override;

    /// A child moves with its parent; any other window only closes with it.
    void SetParentWindow(id parent, bool asChild);
    id GetParentWindow() const;

protected:
    CWindowBase();

    Class GetObjCClass(Class appKitClass, const char* stem);
    /// Allocates and fills that class, when the first window needs it.
    virtual Class CreateObjCClass(Class superclass, const char* name);
    /// Makes it the native window: on this thread, and observed.
    void AttachWindow(id window);

    virtual void OnNativeKeyEvent(const Private::COSXNativeNSEvent& event);
    virtual void OnNativeAcceptsFirstResponder(const Private::COSXNativeBoolReturnEvent& event);
    virtual void OnNativeCanBecomeKeyWindow(const Private::COSXNativeBoolReturnEvent& event);
    virtual void OnNativeResized() {}
    virtual void OnNativeMoved() {}
    virtual void OnNativeWillClose() {}
    /// The native window goes while this object stays. It is still attached during the call.
    virtual void OnNativeDestroy(const IEvent&) {}

private:
    struct CWindowMethods;

    void BindToCurrentThread();
    void StartNativeObservation();
    void StopNativeObservation();
    void OnNativeDealloc(const Private::COSXNativeEvent& event);
    void DetachWindow();
    void NoteGeometry();

    Class appKitClass_ = Nil;
    COSXTimerProvider timerProvider_;
    COSXThreadInvoker threadInvoker_;
    CNativeRef owner_;
    bool isCloseRequested_ = false; // by the user
    bool isClosed_ = false;         // and waiting for its last reference to go
};

} // namespace Vantor::GUI
