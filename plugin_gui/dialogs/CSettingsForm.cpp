#include "plugin_gui/dialogs/CSettingsForm.h"

#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/wrappers/WrapValue.h"
#include "gui/light/SimpleLightWidgets.h"
#include "gui/system/SystemServices.h"

namespace Vantor::Audio::Plugin {

using namespace Layout;

namespace {

GUI::ILightWidget* CreateBackground() {
    const Graphics::CColor color = GUI::GetSystemColor(GUI::ESystemColor::DialogBackground);
    return new GUI::LightWidgets::CGraphicsLightWidget(new Graphics::CColorDrawer(color, false),
                                                       true);
}

} // namespace

CSettingsForm::CSettingsForm() : host_(CreateBackground(), true) {}

CSettingsForm::~CSettingsForm() {
    Clear();
}

void CSettingsForm::Clear() {
    usesGlobalListener_.ListenTo(nullptr);
    usesGlobal_ = nullptr;
    replacedByGlobal_.clear();
    controls_.clear();
    while (!objects_.empty())
        objects_.pop_back();
}

void CSettingsForm::AddLabel(IGroupLayoutCell& parent, const char* text,
                             const Graphics::IFont* font, const CLayoutOptions& options) {
    auto& label = Make<GUI::LightWidgets::CTextLightWidget>(true);
    if (font) label.GetTextDrawer().SetFont(*font);
    label.GetTextValue().SetValue(text);
    Show(label);
    AddWidgetCell(parent, label, options);
}

void CSettingsForm::AddUseGlobalSwitch(IGroupLayoutCell& parent, const char* text,
                                       Core::TIValue<bool>& usesGlobal) {
    using Value = Core::TIValue<bool>;
    auto& param = Keep(DataModel::WrapParam(DataModel::MakeBooleanInfo(), usesGlobal,
                                            &Value::GetValue, &Value::SetValue));
    CGroupLayoutCell& row = AddGroup(parent, ELayoutType::Row, 5, Aligned(EHAlign::Left));
    AddControl<DataModel::GUIWidgets::CGUISysParamCheckBox>(row, param);
    AddLabel(row, text);
    usesGlobal_ = &usesGlobal;
    usesGlobalListener_.ListenTo(&param.GetValueChangedEvent());
}

void CSettingsForm::DisableWhileGlobal(Core::IEnable& control) {
    if (!usesGlobal_) return;
    replacedByGlobal_.push_back(&control);
    control.SetEnabled(!usesGlobal_->GetValue());
}

void CSettingsForm::OnUsesGlobalChanged() {
    for (Core::IEnable* control : replacedByGlobal_)
        control->SetEnabled(!usesGlobal_->GetValue());
}

} // namespace Vantor::Audio::Plugin
