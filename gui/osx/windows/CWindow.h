#pragma once

#include "gui/input/NativeTargets.h"
#include "gui/osx/windows/CWindowBase.h"

namespace Vantor::GUI {

/// The base of every window and dialog. It can be created again after it was closed. A dialog
/// derives from CWidgetEventsTarget too, constructs that with CWindow::GetEventsTarget(), answers
/// itself as the events target and builds its content in OnCreate.
class CWindow : public CWindowBase, public virtual ICreatableWindow {
public:
    ~CWindow() override;

    bool Create(NativeHandle owner) override { return CreateNative(owner); }
    /// In these three the parent's native window becomes the owner.
    bool CreateInLightWidget(ILightWidget* parent) override;
    bool CreateInWidget(IWidget* parent) override;
    bool CreateInWindow(IWindow* parent) override;

    /// Returns when the window has been closed; at once where nobody could close it.
    void RunModal();
    void Center();

    virtual IWidgetEventsTarget& GetEventsTarget() { return nativeEventsHandler_; }
    virtual IKeyboardTarget& GetKeyboardTarget() { return nativeKeyboardTarget_; }

protected:
    CWindow() = default;

    /// Calls one of the operations that follow.
    virtual bool CreateNative(NativeHandle owner) = 0;
    /// With a small title bar and no close button.
    bool CreateNativePanel(NativeHandle owner);
    bool CreateNativeClosablePanel(NativeHandle owner);
    bool CreateNativeDialogWindow(NativeHandle owner);
    bool CreateNativeFrameWindow(NativeHandle owner) { return CreateNativeDialogWindow(owner); }
    /// Replaces the native window. False when the events target refuses.
    bool CreateNativeWindow(id owner, Class appKitClass, const char* stem, NSUInteger style);

    void OnNativeKeyEvent(const Private::COSXNativeNSEvent& event) override;
    void OnNativeCanBecomeKeyWindow(const Private::COSXNativeBoolReturnEvent& event) override;
    void OnNativeWillClose() override { StopModal(); }
    void OnNativeDestroy(const IEvent& event) override;

private:
    bool CreatePanelWithStyle(id owner, NSUInteger style);
    void StopModal();

    CNativeWidgetEventsHandler nativeEventsHandler_{*this};
    CNativeKeyboardTarget nativeKeyboardTarget_{*this};
    bool isModal_ = false;
};

/// A plain window with a title and a close button.
class CFrameWindow : public CWindow {
protected:
    bool CreateNative(NativeHandle owner) override { return CreateNativeFrameWindow(owner); }
};

} // namespace Vantor::GUI
