#include "gui/osx/views/CWidget.h"

#include "graphics/images/CSharedBitmap.h"
#include "graphics/surfaces/CSimple2DRegion.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "gui/light/ILightWidget.h"
#include "gui/osx/events/WidgetEvents.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"
#include "gui/osx/system/NativeServices.h"
#include "gui/osx/views/CViewCanvas.h"
#include "gui/osx/views/Coordinates.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/osx/views/ViewOwners.h"
#include "gui/system/CCursor.h"
#include "gui/windows/IWindow.h"

#include <AppKit/NSEvent.h>

namespace Vantor::GUI {

using namespace Private;

namespace {

NSInteger GetClickCount(const COSXNativeNSEvent& event) {
    return SendMessage<NSInteger>(event.GetNSEvent(), "clickCount");
}

/// Every second click of a series completes a double click. With the right button only the second
/// of all does.
bool IsSingleClick(const COSXNativeNSEvent& event) {
    return GetClickCount(event) % 2 != 0;
}

} // namespace

struct CWidget::CViewMethods {
    static void AddTo(Class cls) {
        AddWidgetVariable(cls);
        AddMethod(cls, "drawRect:", DrawRect);
        AddMethod(cls, "isOpaque", IsOpaque);
        AddMethod(cls, "acceptsFirstMouse:", AcceptsFirstMouse);
    }

    static void DrawRect(id self, SEL selector, NSRect rect) {
        if (auto* widget = static_cast<CWidget*>(GetWidgetOfNativeView(self)))
            widget->Paint(COSXNativeDrawEvent(self, selector, rect));
    }

    static BOOL IsOpaque(id self, SEL) {
        const CWidgetBase* widget = GetWidgetOfNativeView(self);
        return widget ? !widget->IsTransparent()
                      : IsOpaqueAs(class_getSuperclass(object_getClass(self)), self);
    }

    static bool IsOpaqueAs(Class superclass, id view) {
        const COSXNativeBoolReturnEvent event(view, sel_registerName("isOpaque"));
        event.CallDefault(superclass);
        return event.GetAnswer();
    }

    static BOOL AcceptsFirstMouse(id self, SEL, id) { return HasWidget(self); }
};

CWidget::CWidget() {
    const CCursor arrow(ECursorKind::Normal);
    SetCursor(&arrow);
}

CWidget::~CWidget() = default;

// Creation

bool CWidget::CreateInLightWidget(ILightWidget* parent) {
    IWidget* host = parent ? parent->GetRoot() : nullptr;
    if (!host) return false;
    Move(Core::C2DVector(parent->GetAbsolutePosition()));
    return CreateInWidget(host);
}

bool CWidget::CreateInWindow(IWindow* parent) {
    if (!parent) return false;
    IWidget* content = parent->GetContentWidget();
    const bool isCreated = content && (content == this || CreateInWidget(content));
    parent->SetContentWidget(this, false);
    return isCreated;
}

Class CWidget::CreateObjCClass(Class superclass, const char* name) {
    const Class cls = CWidgetBase::CreateObjCClass(superclass, name);
    CViewMethods::AddTo(cls);
    return cls;
}

bool CWidget::CreateNativeView(id parentView, Class appKitClass, const char* stem) {
    DestroyNative();
    if (handle_ || !CastToNSView(parentView)) return false;
    const Core::C2DRectangle frame(position_, size_);
    const auto held =
        CNativeRef::Adopt(SendMessage<id>(class_createInstance(GetObjCClass(appKitClass, stem), 0),
                                          "initWithFrame:", ToNativeViewRect(parentView, frame)));
    const id view = held.Get();
    if (!view) return false;

    isLeftButtonDown_ = isRightButtonDown_ = false;
    SetWidgetOfNativeView(view, this);
    // Before anybody is told: what the events target builds must follow the size that it then sets.
    AttachView(view);
    SetNativeViewVisible(view, isVisible_);
    SetNativeViewEnabled(view, isEnabled_);
    SendMessage(view, "setAlphaValue:", CGFloat(opacity_));
    SendMessage(parentView, "addSubview:", view);

    if (!OnNativeCreate(COSXOpenEvent(frame))) DestroyNative();
    if (HasWidget(view)) HandleFrameChanged();
    if (HasWidget(view)) sizeChangedEvent_.Notify();
    return HasWidget(view);
}

bool CWidget::CreateNativeControl(IWidget* parent, const char* appKitClass, const char* stem) {
    return CreateNativeView(parent ? parent->GetNativeHandle() : nil, objc_getClass(appKitClass),
                            stem);
}

bool CWidget::CreateDefaultNativeView(id parentView) {
    return CreateNativeView(parentView, objc_getClass("NSView"), "CWidget");
}

bool CWidget::CreateDefaultNativeViewInWidget(IWidget* parent) {
    return CreateDefaultNativeView(parent ? parent->GetNativeHandle() : nil);
}

// The events target

bool CWidget::OnNativeCreate(const IWindowCreateEvent& event) {
    return GetEventsTarget().OnCreate(event);
}

void CWidget::OnNativeDestroy(const COSXNativeEvent& event) {
    cachedBitmap_.reset();
    GetEventsTarget().OnDestroy(event);
}

void CWidget::NotifyNativeEvent(const INativeEvent& event) {
    GetEventsTarget().OnNativeEvent(CEvent(event));
}

void CWidget::OnNativeFrameChanged() {
    const id view = handle_;
    GetEventsTarget().OnSize(COSXSizeEvent(GetSize()));
    if (HasWidget(view)) GetEventsTarget().OnMove(COSXPositionEvent(GetPosition()));
}

void CWidget::OnNativeSetEnabled(const COSXNativeBoolEvent& event) {
    GetEventsTarget().OnEnable(COSXEnableEvent(event));
}

// Focus

bool CWidget::HasOwnInputTarget() {
    return &GetKeyboardTarget() != &nativeKeyboardTarget_ ||
           &GetMouseTarget() != &nativeMouseTarget_;
}

void CWidget::OnNativeAcceptsFirstResponder(const COSXNativeBoolReturnEvent& event) {
    HasOwnInputTarget() ? event.SetAnswer(true) : CallNativeDefault(event);
}

void CWidget::OnNativeBecomeFirstResponder(const COSXNativeBoolReturnEvent& event) {
    const bool isForced = HasOwnInputTarget();
    GetKeyboardTarget().OnSetFocus(event);
    if (isForced) event.SetAnswer(true);
}

void CWidget::OnNativeResignFirstResponder(const COSXNativeBoolReturnEvent& event) {
    const bool isForced = HasOwnInputTarget();
    GetKeyboardTarget().OnKillFocus(event);
    if (isForced) event.SetAnswer(true);
}

// Input

bool CWidget::HitTestPoint(const Core::C2DPoint& point) const {
    if (!IsMouseEnabled()) return false;
    const Graphics::I2DGraphics* graphics = GetGraphics();
    return !graphics || !IsTransparent() || graphics->HitTest(point);
}

void CWidget::OnNativeHitTest(const COSXNativeHitTestEvent& event) {
    CallNativeDefault(event);
    if (event.GetResult() != handle_) return;
    const auto point = SendMessage<NSPoint>(handle_, "convertPoint:fromView:", event.GetPoint(),
                                            SendMessage<id>(handle_, "superview"));
    if (!HitTestPoint(FromNativeViewPoint(handle_, point))) event.SetResult(nil);
}

COSXMouseEvent CWidget::MakeMouseEvent(const COSXNativeNSEvent& event) const {
    return {event, {.left = isLeftButtonDown_, .right = isRightButtonDown_}};
}

void CWidget::OnNativeInputEvent(const COSXNativeNSEvent& event) {
    switch (event.GetType()) {
    case NSLeftMouseDown:
        return OnLeftMouseDown(event);
    case NSLeftMouseUp:
        return OnLeftMouseUp(event);
    case NSRightMouseDown:
        return OnRightMouseDown(event);
    case NSRightMouseUp:
        return OnRightMouseUp(event);
    case NSLeftMouseDragged:
    case NSRightMouseDragged:
    case NSOtherMouseDragged:
        return GetMouseTarget().OnMouseDrag(MakeMouseEvent(event));
    case NSScrollWheel:
        return GetMouseTarget().OnMouseWheel(COSXMouseWheelEvent(event));
    case NSKeyDown:
    case NSKeyUp:
        if (!OfferKey(COSXKeyEvent(event), event.GetType() == NSKeyDown)) CallNativeDefault(event);
        return;
    case NSFlagsChanged:
        return OnModifiersChanged(event);
    default:
        return CallNativeDefault(event);
    }
}

void CWidget::OnLeftMouseDown(const COSXNativeNSEvent& event) {
    isLeftButtonDown_ = true;
    if (IsSingleClick(event)) GetMouseTarget().OnLeftButtonDown(MakeMouseEvent(event));
}

void CWidget::OnLeftMouseUp(const COSXNativeNSEvent& event) {
    const bool wasPressedHere = std::exchange(isLeftButtonDown_, false);
    const COSXMouseEvent mouse = MakeMouseEvent(event);
    GetMouseTarget().OnLeftButtonUp(mouse);
    if (!wasPressedHere || !HasWidget(event.GetReceiver())) return;
    if (IsSingleClick(event))
        GetMouseTarget().OnLeftClick(mouse);
    else if (GetClickCount(event) != 0)
        GetMouseTarget().OnLeftDoubleClick(mouse);
}

void CWidget::OnRightMouseDown(const COSXNativeNSEvent& event) {
    const COSXMouseEvent mouse = MakeMouseEvent(event);
    isRightButtonDown_ = true;
    if (IsSingleClick(event)) GetMouseTarget().OnRightButtonDown(mouse);
}

void CWidget::OnRightMouseUp(const COSXNativeNSEvent& event) {
    const bool wasPressedHere = std::exchange(isRightButtonDown_, false);
    const COSXMouseEvent mouse = MakeMouseEvent(event);
    GetMouseTarget().OnRightButtonUp(mouse);
    if (!wasPressedHere || !HasWidget(event.GetReceiver())) return;
    if (IsSingleClick(event))
        GetMouseTarget().OnRightClick(mouse);
    else if (GetClickCount(event) == 2)
        GetMouseTarget().OnRightDoubleClick(mouse);
}

bool CWidget::OfferKey(const IKeyEvent& key, bool isDown) {
    IKeyboardTarget& target = GetKeyboardTarget();
    if (!target.AcceptsKey(key)) return false;
    isDown ? target.OnKeyDown(key) : target.OnKeyUp(key);
    return true;
}

void CWidget::OnModifiersChanged(const COSXNativeNSEvent& event) {
    const auto flags = SendMessage<NSUInteger>(event.GetNSEvent(), "modifierFlags");
    const NSUInteger changed = flags ^ std::exchange(modifierFlags_, flags);
    for (const auto& [mask, key] :
         {std::pair{NSAlternateKeyMask, EKeyCode::Alt}, {NSShiftKeyMask, EKeyCode::Shift}}) {
        if (changed & mask) OfferKey(COSXModifierKeyEvent(event, key), flags & mask);
        if (!HasWidget(event.GetReceiver())) return;
    }
    CallNativeDefault(event);
}

void CWidget::OnNativeTrackingEvent(const COSXNativeNSEvent& event) {
    const NSUInteger type = event.GetType();
    // Entering is noticed with the first move inside.
    if (type != NSMouseMoved && type != NSMouseExited) return;
    // With a button held it would be a drag: a dialog has taken the release.
    if (type == NSMouseMoved) isLeftButtonDown_ = isRightButtonDown_ = false;
    const id view = handle_;
    const COSXMouseEvent mouse = MakeMouseEvent(event);
    const bool isOver = type == NSMouseMoved && HitTestPoint(mouse.GetPosition());
    if (std::exchange(isMouseOver_, isOver) != isOver) {
        if (isOver)
            GetMouseTarget().OnMouseEnter(mouse);
        else if (type == NSMouseMoved)
            GetMouseTarget().OnMouseLeave(mouse);
        else
            GetMouseTarget().OnMouseLeave(event);
        if (HasWidget(view)) mouseOverEvent_.Notify();
    }
    if (isOver && HasWidget(view)) GetMouseTarget().OnMouseMove(mouse);
}

void CWidget::DropEdit() {
    if (!isLeftButtonDown_ && !isRightButtonDown_) return;
    isLeftButtonDown_ = isRightButtonDown_ = false;
    Core::C2DPoint pointer = GetNativeMouseScreenPosition();
    ScreenToNativeView(handle_, pointer);
    GetMouseTarget().OnMouseMove(COSXFreeMouseEvent(pointer));
}

// Drawing

bool CWidget::IsTransparent() const {
    if (opacity_ < 1) return true;
    if (const Graphics::I2DGraphics* graphics = GetGraphics()) return graphics->IsTransparent();
    return !CViewMethods::IsOpaqueAs(GetAppKitClass(), handle_);
}

void CWidget::SetSize(const Core::C2DSize& size) {
    Graphics::I2DGraphics* graphics = GetGraphics();
    if (graphics && !handle_) graphics->SetSize(size);
    CWidgetBase::SetSize(size);
}

void CWidget::SetOffscreenType(EOffscreenType type) {
    offscreenType_ = type;
    if (type != EOffscreenType::Bitmap) cachedBitmap_.reset();
}

void CWidget::Paint(const COSXNativeDrawEvent& event) {
    Graphics::I2DGraphics* graphics = GetGraphics();
    if (!graphics) return CallNativeDefault(event);
    const CViewCanvas canvas(handle_);
    Graphics::IDrawSurface* surface = canvas.GetSurface();
    if (!surface) return;

    const std::vector<Core::C2DRectangle> areas = canvas.GetDirtyAreas();
    Graphics::CSimple2DRegion region{Core::C2DRectangle()};
    for (const Core::C2DRectangle& area : areas)
        region.Union(area);
    if (offscreenType_ != EOffscreenType::Bitmap) return graphics->Draw(*surface, &region);

    Graphics::IBitmap* bitmap = GetCachedBitmap();
    if (!bitmap) return;
    if (IsTransparent()) bitmap->Clear();
    graphics->Draw(*bitmap->GetDrawSurface(), &region);
    constexpr std::uint8_t kOpaque = 255;
    for (const Core::C2DRectangle& area : areas)
        surface->DrawBitmapAlpha(*bitmap, area.GetOrigin(), area.GetOrigin(), area.GetSize(),
                                 kOpaque);
}

Graphics::IBitmap* CWidget::GetCachedBitmap() {
    // With alpha, since the widget may be transparent, or become so.
    constexpr int kBitsPerPixel = 32;
    const Core::C2DSize size = GetSize();
    if (!cachedBitmap_ || cachedBitmap_->GetSize() != size)
        cachedBitmap_ = std::make_unique<Graphics::CDIBBitmap>(size, kBitsPerPixel);
    if (!cachedBitmap_->GetNativeContext()) cachedBitmap_.reset();
    return cachedBitmap_.get();
}

} // namespace Vantor::GUI
