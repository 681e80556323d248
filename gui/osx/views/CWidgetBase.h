#pragma once

#include "foundation/Core/events/TCommand.h"
#include "gui/osx/events/NativeEvents.h"
#include "gui/osx/runtime/CNativeRef.h"
#include "gui/osx/runtime/COSXThreadInvoker.h"
#include "gui/osx/runtime/COSXTimerProvider.h"
#include "gui/widgets/CWidgetRoot.h"

namespace Vantor::GUI {

/// The platform's half of a native widget, whether the toolkit made the view (CWidget) or adopted
/// it (CWidgetAdapter). The view is of a class derived at run time, whose methods call the OnNative
/// operations; here these leave the message to the platform's class.
///
/// The superview holds the view's only reference, so the view also goes when its parent does. A
/// widget belongs to the thread that created its view; others reach it through its invoker.
class CWidgetBase : public CWidgetRoot {
public:
    ~CWidgetBase() override;

    void DestroyNative() override;
    bool HasFocus() const override { return hasFocus_; }
    void SetOpacity(float opacity) override;
    void Invalidate() override;
    void InvalidateRect(const Core::C2DRectangle& area) override;
    void SetDelayedRedraw(bool isDelayed) override { hasDelayedRedraw_ = isDelayed; }
    bool CanBecomeKeyView() const override;
    void SetCanBecomeKeyView(bool canBecome) override { canBecomeKeyView_ = canBecome; }
    void HandleNativeEvent(const INativeEvent& event) override { CallNativeDefault(event); }
    /// Ends what the user is doing here, without its result. That may be the end of the widget.
    virtual void DropEdit() {}

    System::ITimerProvider* GetTimerProvider() override { return &timerProvider_; }
    System::IThreadInvoker* GetThreadInvoker() override { return &threadInvoker_; }
    /// Any thread may ask. False for all while there is no view.
    bool IsOwnerThread() const { return threadInvoker_.IsBoundToCurrentThread(); }

protected:
    CWidgetBase();

    /// The class for the widget's view. Widgets that add methods need a stem of their own.
    Class GetObjCClass(Class appKitClass, const char* stem);
    /// Allocates and fills that class, when the first widget needs it.
    virtual Class CreateObjCClass(Class superclass, const char* name);
    Class GetAppKitClass() const { return appKitClass_; }

    /// Makes it the widget's view: on this thread, and observed.
    void AttachView(id view);
    /// Undoes that and tells nobody.
    virtual void DetachView();
    /// Whether the view still has its widget. To be asked after whatever may have deleted it.
    static bool HasWidget(id view);

    void CallNativeDefault(const INativeEvent& event) const;
    void BroadcastInputEvent(const IEvent& event) { inputEvent_.Notify(event); }
    void HandleFrameChanged();

    virtual void OnNativeInputEvent(const Private::COSXNativeNSEvent& event);
    /// The mouse entered, moved or left.
    virtual void OnNativeTrackingEvent(const Private::COSXNativeNSEvent&) {}
    virtual void OnNativeHitTest(const Private::COSXNativeHitTestEvent& event);
    virtual void OnNativeAcceptsFirstResponder(const Private::COSXNativeBoolReturnEvent& event);
    virtual void OnNativeBecomeFirstResponder(const Private::COSXNativeBoolReturnEvent& event);
    virtual void OnNativeResignFirstResponder(const Private::COSXNativeBoolReturnEvent& event);
    /// The view keeps the focus of its window, but the keys go to another window now.
    virtual void OnNativeKeysLost() {}
    virtual void OnNativeSetEnabled(const Private::COSXNativeBoolEvent&) {}
    virtual void OnNativeFrameChanged() {}
    /// The view goes while the widget stays. It is still the widget's during the call.
    virtual void OnNativeDestroy(const Private::COSXNativeEvent&) {}
    /// The view is deallocated, or has been removed for good.
    virtual void OnNativeDealloc(const Private::COSXNativeEvent& event);

private:
    struct CViewMethods;

    void BindToCurrentThread();
    void StartNativeObservation();
    void StopNativeObservation();
    void HandleTrackingEvent(const Private::COSXNativeNSEvent& event);
    void ShowCursor() const;
    void RequestForcedRedraw();
    void ForceRedraw();

    Class appKitClass_ = Nil;
    COSXTimerProvider timerProvider_;
    COSXThreadInvoker threadInvoker_;
    CNativeRef tracker_;
    CNativeRef trackingArea_;
    Core::C2DSize lastSize_;
    Core::C2DPoint lastPosition_;
    bool hasFocus_ = false;
    bool canBecomeKeyView_ = false;
    bool shouldNotMoveWhileResize_ = false;
    bool hasDelayedRedraw_ = false;
    bool isRedrawPending_ = false;
    Core::TCommand<CWidgetBase> redrawCommand_{this, &CWidgetBase::ForceRedraw};
};

} // namespace Vantor::GUI
