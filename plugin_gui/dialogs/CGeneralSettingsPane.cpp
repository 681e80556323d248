#include "plugin_gui/dialogs/CGeneralSettingsPane.h"

#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/wrappers/WrapValue.h"
#include "datamodel/CCaptureText.h"
#include "foundation/System/files/Files.h"
#include "gui/osx/dialogs/FileDialogs.h"

namespace Vantor::Audio::Plugin {

using namespace Layout;

void CGeneralSettingsPane::Fill(CSettingsForm& form, IGroupLayoutCell& column) {
    const CLayoutOptions left = Aligned(EHAlign::Left);
    if (settings_.usesGlobalSkin)
        form.AddUseGlobalSwitch(column, "Use global skin", *settings_.usesGlobalSkin);
    AddEmptyCell(column);
    form.AddLabel(column, "Skin file path:", nullptr, left);
    AddSkinPath(form, AddGroup(column, ELayoutType::Row, 10, left));
    if (settings_.refreshRate) AddRefreshRate(form, AddGroup(column, ELayoutType::Row, 5, left));
}

void CGeneralSettingsPane::AddSkinPath(CSettingsForm& form, IGroupLayoutCell& row) {
    auto& box = form.AddControl<GUI::Widgets::CTextEditBoxBase>(row, &settings_.skinPath);
    box.SetSize({450, 20});
    form.DisableWhileGlobal(box);

    auto& button = form.AddControl<GUI::Widgets::CButton>(row);
    button.SetText("Browse...");
    button.GetClickEvent().Connect(&browseCommand_);
    form.DisableWhileGlobal(button);
}

void CGeneralSettingsPane::AddRefreshRate(CSettingsForm& form, IGroupLayoutCell& row) {
    using Value = Core::TIValue<double>;
    auto& rate =
        form.Keep(DataModel::WrapParam(DataModel::MakeFloatInfo(1, 500, 20), *settings_.refreshRate,
                                       &Value::GetValue, &Value::SetValue));
    form.AddLabel(row, "Output data refresh rate:");
    auto& box = form.AddControl<DataModel::GUIWidgets::CGUISysParamTextEditBox>(row, rate);
    box.SetSize({35, box.GetSize().GetHeight()});
    box.GetControl().GetConverter().SetFormat("%.0f");
    box.GetControl().GetConverter().SetTemplate("{value}");
    form.AddLabel(row, "Hz");
}

void CGeneralSettingsPane::OnBrowse() {
    GUI::Dialogs::CFileOpenDialog dialog;
    dialog.AddFilter("Skin Files (*.xml)", "*.xml");
    const char* const current = settings_.skinPath.GetValue();
    if (System::FileExists(current)) dialog.SetInitialFile(current);
    if (const auto path = dialog.Run(GetNativeHandle())) settings_.skinPath.SetValue(path->c_str());
}

} // namespace Vantor::Audio::Plugin
