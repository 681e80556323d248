/*
 * Joins a tree of light widgets to one native widget. Mouse and keyboard events go to the shared
 * input manager, the picture comes from the top widget's recursive graphics, and size and enabled
 * state are passed both ways. The constructor gives the tree its root, and the destructor takes it
 * away while the manager still exists.
 */
#include "gui/light/CLightWidgetAdapter.h"

#include "gui/input/PlainEvents.h"
#include "gui/light/CInputManager.h"

namespace Vantor::GUI {

CLightWidgetAdapter::CLightWidgetAdapter(ILightWidget* lightWidget, bool isOwned)
    : CWidgetEventsTarget(CWidget::GetEventsTarget()), lightWidget_(lightWidget, isOwned),
      inputManager_(std::make_shared<CInputManager>(*this)) {
    SetOffscreenType(EOffscreenType::Bitmap);
    lightWidget->SetRoot(this, inputManager_.get());
    enableListener_.ListenTo(&lightWidget->GetEnabledChangedEvent());
    resizeListener_.ListenTo(&lightWidget->GetGraphics().GetSizeChangedEvent());
    // The listeners report only later changes, so the light widget's present size and enabled
    // state are copied once by hand.
    OnLightWidgetResized();
    OnLightWidgetEnabledChanged();
}

CLightWidgetAdapter::~CLightWidgetAdapter() {
    // An owned light widget is deleted after the manager member is released, so it must drop its
    // pointer to the manager here.
    lightWidget_->SetRoot(nullptr, nullptr);
    inputManager_->LeaveAdapter();
}

void CLightWidgetAdapter::RemoveAllLightWidgets() {
    // Done first, so that removing the children finds no focus to take away.
    inputManager_->Reset();
    lightWidget_->RemoveAllChildren();
}

void CLightWidgetAdapter::SetMouseEnabled(bool isEnabled) {
    lightWidget_->SetMouseEnabled(isEnabled);
    CWidget::SetMouseEnabled(isEnabled);
}

const ICursor* CLightWidgetAdapter::GetCursor() const {
    const ILightWidget* widget = inputManager_->GetMouseOver();
    return widget ? widget->GetCursor() : nullptr;
}

Graphics::I2DGraphics* CLightWidgetAdapter::GetGraphics() const {
    return &lightWidget_->GetRecursiveGraphics();
}

IMouseTarget& CLightWidgetAdapter::GetMouseTarget() {
    return *inputManager_;
}

IKeyboardTarget& CLightWidgetAdapter::GetKeyboardTarget() {
    return *inputManager_;
}

void CLightWidgetAdapter::OnSize(const ISizeEvent& event) {
    // If the drawer reports a new size, resizeListener_ passes the size actually taken back to
    // SetSize.
    lightWidget_->SetSize(event.GetSize());
    CWidgetEventsTarget::OnSize(event);
}

void CLightWidgetAdapter::OnEnable(const IEnableEvent& event) {
    // The listener answers with SetEnabled; CLightWidget ignores an unchanged value, which ends
    // the exchange.
    lightWidget_->SetEnabled(event.IsEnabled());
    CWidgetEventsTarget::OnEnable(event);
}

void CLightWidgetAdapter::OnDestroy(const IEvent& event) {
    inputManager_->Reset();
    CWidgetEventsTarget::OnDestroy(event);
}

bool CLightWidgetAdapter::CreateNativeInWidget(IWidget* parent) {
    return CreateDefaultNativeViewInWidget(parent);
}

// The widget would wait in vain for the release of a key. It is told as if it lost the focus, but
// keeps that for the time when the user comes back.
void CLightWidgetAdapter::OnNativeKeysLost() {
    if (ILightWidget* focus = inputManager_->GetFocus())
        focus->GetLightKeyboardTarget().OnKillFocus(Private::CDummyEvent());
}

bool CLightWidgetAdapter::HitTestPoint(const Core::C2DPoint& point) const {
    // Where no light widget takes the mouse, the point does not count as a hit, even inside the
    // view's bounds.
    return IsMouseEnabled() && inputManager_->FindWidgetAt(point);
}

} // namespace Vantor::GUI
