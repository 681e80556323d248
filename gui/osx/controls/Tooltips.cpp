#include "gui/osx/controls/Tooltips.h"

#include "gui/light/ILightWidget.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"
#include "gui/osx/views/Coordinates.h"
#include "gui/widgets/IWidget.h"
#include "gui/windows/IWindow.h"

namespace Vantor::GUI::Widgets {

namespace {
constexpr TBackPointer<CTooltipBase> kTooltip("m_CallbackDataMember");
}

struct CTooltipBase::COwnerMethods {
    static CNativeRef CreateOwner() {
        const Class cls = GetHelperClass("CTooltipBase_COSXTooltipOwner", [](Class newClass) {
            AddMethod(newClass, "view:stringForToolTip:point:userData:", GetText);
            kTooltip.AddTo(newClass);
        });
        return CNativeRef::Adopt(class_createInstance(cls, 0));
    }

    static id GetText(id self, SEL, id view, NSInteger, NSPoint point, void*) {
        const CTooltipBase* const tooltip = kTooltip.Get(self);
        if (!tooltip || !tooltip->IsOverHost(FromNativeViewPoint(view, point))) return nil;
        const CNativeRef text = CreateNSString(tooltip->text_.GetValue());
        return SendMessage<id>(SendMessage<id>(text.Get(), "retain"), "autorelease");
    }
};

CTooltipBase::CTooltipBase(const TextValue* text)
    : text_(*text), owner_(COwnerMethods::CreateOwner()) {
    kTooltip.Set(owner_.Get(), this);
}

CTooltipBase::~CTooltipBase() {
    Detach();
    kTooltip.Set(owner_.Get(), nullptr);
}

bool CTooltipBase::CreateInLightWidget(ILightWidget* host) {
    Detach();
    if (!host) return false;
    lightWidget_ = host;
    Attach(*host, host->GetDeleteEvent());
    return host->GetRoot() != nullptr;
}

bool CTooltipBase::CreateInWidget(IWidget* host) {
    Detach();
    if (!host) return false;
    widget_ = host;
    Attach(*host, host->GetDeleteEvent());
    return true;
}

bool CTooltipBase::CreateInWindow(IWindow* host) {
    return CreateInWidget(host ? host->GetContentWidget() : nullptr);
}

void CTooltipBase::Attach(IWidgetBase& host, Core::IEventProvider& deleteEvent) {
    sizeListener_.ListenTo(&host.GetSizeChangedEvent());
    positionListener_.ListenTo(&host.GetGeometryEvent());
    hostDeleteListener_.ListenTo(&deleteEvent);
    OnGeometryChanged();
}

void CTooltipBase::Detach() {
    LeaveView();
    sizeListener_.ListenTo(nullptr);
    positionListener_.ListenTo(nullptr);
    hostDeleteListener_.ListenTo(nullptr);
    widget_ = nullptr;
    lightWidget_ = nullptr;
}

void CTooltipBase::OnGeometryChanged() {
    UseViewOf(widget_ ? widget_ : lightWidget_->GetRoot());
    RemoveArea();
    if (!viewWidget_ || !viewWidget_->IsCreated()) return;
    const id view = viewWidget_->GetNativeHandle();
    const Core::C2DRectangle area =
        widget_ ? widget_->GetClientRect() : GetLightWidgetVisibleRect(*lightWidget_);
    areaTag_ =
        SendMessage<NSInteger>(view, "addToolTipRect:owner:userData:", ToNativeViewRect(view, area),
                               owner_.Get(), static_cast<void*>(this));
}

void CTooltipBase::UseViewOf(IWidget* widget) {
    if (widget == viewWidget_) return;
    RemoveArea();
    viewWidget_ = widget;
    // The platform counts from the bottom of the view, so an area moves when the view is resized.
    // A new view is announced by the same event.
    viewSizeListener_.ListenTo(widget && lightWidget_ ? &widget->GetSizeChangedEvent() : nullptr);
    viewDestroyListener_.ListenTo(widget ? &widget->GetDestroyEvent() : nullptr);
    viewDeleteListener_.ListenTo(widget ? &widget->GetDeleteEvent() : nullptr);
}

void CTooltipBase::RemoveArea() {
    if (areaTag_) SendMessage(viewWidget_->GetNativeHandle(), "removeToolTip:", *areaTag_);
    areaTag_.reset();
}

bool CTooltipBase::IsOverHost(Core::C2DPoint point) const {
    if (widget_) return widget_->IsShown() && widget_->HitTest(point);
    if (!lightWidget_ || !lightWidget_->IsShown()) return false;
    const Core::C2DPoint origin = lightWidget_->GetAbsolutePosition();
    return point.IsInside({origin, lightWidget_->GetSize()}) &&
           lightWidget_->HitTest({point.GetX() - origin.GetX(), point.GetY() - origin.GetY()});
}

} // namespace Vantor::GUI::Widgets
