#include "plugin_gui/dialogs/CPluginSettingsDialog.h"

#include "gui/system/CCursor.h"
#include "gui/system/SystemServices.h"

namespace Vantor::Audio::Plugin {

using namespace Layout;

namespace {

constexpr int kTabsWidth = 700;
constexpr int kTabsHeight = 460; // so that a screen of 600 also has room for a title and a panel
constexpr int kPageWidth = 685;
constexpr int kPageHeight = 430;

/// Shown for as long as it lives.
class CBusyCursor {
public:
    CBusyCursor() { GUI::SetCurrentCursorHandle(busy_.GetHandle()); }
    ~CBusyCursor() { GUI::SetCurrentCursorHandle(previous_); }

private:
    const GUI::NativeHandle previous_ = GUI::GetCurrentCursorHandle();
    const GUI::CCursor busy_{GUI::ECursorKind::Working};
};

} // namespace

CPluginSettingsDialog::CPluginSettingsDialog(const IConstMIDICCMessage& lastMessage,
                                             const CGeneralSettings& general,
                                             const CMIDISideSettings& inputs,
                                             const CMIDISideSettings& outputs)
    : generalPane_(general), inputPane_(lastMessage, inputs, EParamSide::Input),
      outputPane_(lastMessage, outputs, EParamSide::Output) {}

bool CPluginSettingsDialog::OnCreate(const GUI::IWindowCreateEvent&) {
    const CBusyCursor cursor;
    GUI::IWidget* const content = GetContentWidget();
    if (!content) return false;
    GUI::CWidgetLayoutCell root(content, 4, 4, 4);

    tabs_.SetSize({kTabsWidth, kTabsHeight});
    tabs_.CreateInWidget(content);
    AddWidgetCell(root, tabs_);
    AddPage(generalPane_, "General");
    if (inputPane_.HasSettings()) AddPage(inputPane_, "Control Input");
    if (outputPane_.HasSettings()) AddPage(outputPane_, "Control Output");

    CGroupLayoutCell& buttons = AddGroup(root, ELayoutType::Row, 5, Aligned(EHAlign::Right));
    buttons.SetHMargin(2);
    buttons.SetVMargin(2);
    CreateButtons(*content, buttons);

    PlaceAndFit(root);
    return true;
}

void CPluginSettingsDialog::AddPage(CSettingsPane& page, const char* label) {
    page.SetSize({kPageWidth, kPageHeight});
    tabs_.AddTab(&page, label);
}

bool CPluginSettingsDialog::Serialize(Serialization::IWriteDataStream& stream) const {
    return stream.WriteInt("v", 0) & stream.WriteInt("tab", tabs_.GetSelectedIndex());
}

bool CPluginSettingsDialog::DeSerialize(const Serialization::IReadDataStream& stream) {
    int version = 0;
    int tab = 0;
    if (!stream.ReadInt("v", version) || !stream.ReadInt("tab", tab)) return false;
    tabs_.SetSelectedIndex(tab);
    return true;
}

} // namespace Vantor::Audio::Plugin
