#include "SkinEngine/widgets/native/FineEditDialogs.h"

#include "gui/Layout/DialogLayout.h"
#include "gui/light/ILightWidget.h"
#include "gui/osx/events/Keys.h"

namespace Vantor::DataModel::GUIWidgets {

CFineEditDialog::CFineEditDialog(GUI::Widgets::CTextEditBoxBase& field, Core::ICapture& edited)
    : field_(field), gesture_({&edited}) {
    SetCloseOnEscape(true);
    returnListener_.ListenTo(&field.GetReturnEvent());
}

CFineEditDialog::~CFineEditDialog() {
    EndEditing();
}

void CFineEditDialog::OpenAt(GUI::ILightWidget& widget, Core::C2DPoint point) {
    SetVisible(false);
    if (!Create(widget.GetWindow())) return;
    GUI::LightWidgetToScreen(widget, point);
    // Where the keyboard follows the pointer, it must not leave with the least move. Nor must it
    // lie over the text: a third click would drop the selection.
    const int titleHeight = GetSize().GetHeight() - GetContentWidget()->GetSize().GetHeight();
    point += Core::C2DVector(-GetSize().GetWidth() / 2, -titleHeight * 3 / 4);
    SetPosition(point);
    BringToFront();
    SetVisible(true);
    gesture_.Begin();
}

bool CFineEditDialog::OnCreate(const GUI::IWindowCreateEvent&) {
    GUI::IWidget* const content = GetContentWidget();
    if (!content || !field_.CreateInWidget(content)) return false;
    SetTitle(GetEditedInfo().GetName());

    GUI::CWidgetLayoutCell root(content, 2, 1);
    Layout::AddWidgetCell(root, field_);
    Layout::PlaceAndFit(root);

    field_.SelectAll();
    field_.SetFocus(true);
    fieldFocusListener_.ListenTo(&field_.GetFocusEvent());
    windowFocusListener_.ListenTo(&GetFocusEvent());
    return true;
}

void CFineEditDialog::EndEditing() {
    fieldFocusListener_.ListenTo(nullptr);
    windowFocusListener_.ListenTo(nullptr);
    // The field's last value belongs inside the gesture.
    if (life_.Survives([this] { field_.DestroyNative(); })) gesture_.End();
}

void CFineEditDialog::OnNativeKeyEvent(const GUI::Private::COSXNativeNSEvent& event) {
    if (GUI::TranslateKeyEvent(event.GetNSEvent()) == GUI::EKeyCode::Escape) field_.CancelEditing();
    CWindow::OnNativeKeyEvent(event);
}

void CFineEditDialog::OnFocusChanged() {
    if (HasFocus() && field_.HasFocus()) return;
    // Not in the middle of the platform's change of focus. The call goes with the native window.
    GetThreadInvoker()->InvokeAsync(&closeCommand_, false);
    // The gesture cannot wait for that: the press that took the focus is about to begin the next.
    gesture_.End();
}

CGUISysParamFineEditDialog::CGUISysParamFineEditDialog(Controls::IParamControl& control)
    : THolder(*control.GetControlledParam()), CFineEditDialog(held_, control), control_(control) {
    infoListener_.ListenTo(&control.GetParamInfoChangedEvent());
}

void CGUISysParamFineEditDialog::Rebind() {
    Objects::ICaptureParam* const param = control_.GetControlledParam();
    if (param == held_.GetControl().GetControlledParam()) return;
    held_.CancelEditing(); // it was typed for the other one
    held_.GetControl().Connect(*param);
    SetTitle(GetEditedInfo().GetName());
}

} // namespace Vantor::DataModel::GUIWidgets
