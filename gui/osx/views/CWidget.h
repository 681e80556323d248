#pragma once

#include "gui/input/NativeTargets.h"
#include "gui/osx/views/CWidgetBase.h"

namespace Vantor::Graphics {
class IBitmap;
}

namespace Vantor::GUI {

namespace Private {
class COSXMouseEvent;
}

/// The base of every widget that creates its own view. It turns the platform's messages into calls
/// of three targets and draws with a drawer; a derived class replaces those it has a use for. A
/// widget can be created, destroyed and created again.
///
/// A control derives from this class; what draws itself, from CCustomWidget. What needs no view of
/// its own is better a light widget.
class CWidget : public CWidgetBase, public virtual ICreatableWidget {
public:
    ~CWidget() override;

    /// The stored position counts from the light widget.
    bool CreateInLightWidget(ILightWidget* parent) override;
    bool CreateInWidget(IWidget* parent) override { return CreateNativeInWidget(parent); }
    /// The widget becomes the window's content.
    bool CreateInWindow(IWindow* parent) override;

    bool IsTransparent() const override;
    void SetSize(const Core::C2DSize& size) override;
    void SetOffscreenType(EOffscreenType type) override;
    /// As if a dialog had taken the release of the mouse.
    void DropEdit() override;

    /// Null: the platform draws the view.
    virtual Graphics::I2DGraphics* GetGraphics() const { return nullptr; }
    virtual IWidgetEventsTarget& GetEventsTarget() { return nativeEventsHandler_; }
    /// A widget with a mouse or keyboard target of its own takes the focus when it is clicked.
    virtual IMouseTarget& GetMouseTarget() { return nativeMouseTarget_; }
    virtual IKeyboardTarget& GetKeyboardTarget() { return nativeKeyboardTarget_; }

protected:
    CWidget();

    /// Calls one of the three operations that follow.
    virtual bool CreateNativeInWidget(IWidget* parent) = 0;
    /// Replaces the view that the widget has. False without a parent view, and when the events
    /// target refuses.
    bool CreateNativeView(id parentView, Class appKitClass, const char* stem);
    bool CreateNativeControl(IWidget* parent, const char* appKitClass, const char* stem);
    bool CreateDefaultNativeView(id parentView);
    bool CreateDefaultNativeViewInWidget(IWidget* parent);

    /// Whether the mouse stops at that point of the widget or reaches what lies behind.
    virtual bool HitTestPoint(const Core::C2DPoint& point) const;
    virtual bool OnNativeCreate(const IWindowCreateEvent& event);
    virtual void Paint(const Private::COSXNativeDrawEvent& event);
    virtual void NotifyNativeEvent(const INativeEvent& event);

    Class CreateObjCClass(Class superclass, const char* name) override;
    void OnNativeInputEvent(const Private::COSXNativeNSEvent& event) override;
    void OnNativeTrackingEvent(const Private::COSXNativeNSEvent& event) override;
    void OnNativeHitTest(const Private::COSXNativeHitTestEvent& event) override;
    void OnNativeAcceptsFirstResponder(const Private::COSXNativeBoolReturnEvent& event) override;
    void OnNativeBecomeFirstResponder(const Private::COSXNativeBoolReturnEvent& event) override;
    void OnNativeResignFirstResponder(const Private::COSXNativeBoolReturnEvent& event) override;
    void OnNativeSetEnabled(const Private::COSXNativeBoolEvent& event) override;
    void OnNativeFrameChanged() override;
    void OnNativeDestroy(const Private::COSXNativeEvent& event) override;

private:
    struct CViewMethods;

    bool HasOwnInputTarget();
    Private::COSXMouseEvent MakeMouseEvent(const Private::COSXNativeNSEvent& event) const;
    void OnLeftMouseDown(const Private::COSXNativeNSEvent& event);
    void OnLeftMouseUp(const Private::COSXNativeNSEvent& event);
    void OnRightMouseDown(const Private::COSXNativeNSEvent& event);
    void OnRightMouseUp(const Private::COSXNativeNSEvent& event);
    bool OfferKey(const IKeyEvent& key, bool isDown);
    void OnModifiersChanged(const Private::COSXNativeNSEvent& event);
    Graphics::IBitmap* GetCachedBitmap();

    CNativeWidgetEventsHandler nativeEventsHandler_{*this};
    CNativeMouseTarget nativeMouseTarget_{*this};
    CNativeKeyboardTarget nativeKeyboardTarget_{*this};
    bool isLeftButtonDown_ = false;
    bool isRightButtonDown_ = false;
    NSUInteger modifierFlags_ = 0;
    EOffscreenType offscreenType_ = EOffscreenType::Card;
    std::unique_ptr<Graphics::IBitmap> cachedBitmap_;
};

} // namespace Vantor::GUI
