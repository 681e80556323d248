#include "plugin_gui/dialogs/CMIDITable.h"

#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/widgets/texts/CGUIParamTextControl.h"
#include "gui/Layout/CTableLayoutCell.h"
#include "gui/system/CCursor.h"
#include "plugin_gui/dialogs/CSettingsForm.h"

namespace Vantor::Audio::Plugin {

using namespace DataModel::GUIWidgets;
using namespace Layout;

namespace {

/// Between the learn button and the curve.
constexpr int kGapColumns = 2;
constexpr Graphics::CColor kDisabledTextColor{140, 140, 140};

CTableLayoutCell& AddTable(IGroupLayoutCell& parent) {
    auto* const table = new CTableLayoutCell(0, 0, 0, 0, 10, 5);
    parent.AddChild(table, {}, true);
    return *table;
}

Graphics::CSharedFont MakeFont(bool isBold) {
    Graphics::CSharedFont font(Graphics::GetFontManager(), Graphics::GetDefaultFont());
    font.SetSize(14);
    if (isBold) font.SetWeight(Graphics::kBoldWeight);
    return font;
}

} // namespace

CMIDITable::CMIDITable(CSettingsForm& form, IGroupLayoutCell& parent, EParamSide side, ENames names)
    : form_(form), table_(AddTable(parent)), isOutput_(side == EParamSide::Output),
      hasNames_(names == ENames::Shown), plainFont_(MakeFont(false)), boldFont_(MakeFont(true)) {
    AddHeadings();
}

void CMIDITable::AddHeadings() {
    table_.AddRow();
    if (hasNames_) {
        form_.AddLabel(table_, "Parameter Name", &boldFont_,
                       Aligned(EHAlign::Center, EVAlign::Top));
        AddEmptyCells(1);
    }
    if (isOutput_) AddHeading("Enable", "Autom.", boldFont_);
    AddHeading("Enable", "MIDI", boldFont_);
    AddHeading("Channel", isOutput_ ? "(1-16)" : "(0-16)", plainFont_);
    AddHeading("CC", "(0-127)", plainFont_);
    AddEmptyCells(1 + kGapColumns);
    for (const char* const second : {"Response", "Min", "Max"})
        AddHeading("Control", second, boldFont_);
}

void CMIDITable::AddHeading(const char* first, const char* second,
                            const Graphics::IFont& secondFont) {
    CGroupLayoutCell& lines =
        AddGroup(table_, ELayoutType::Column, 0, Aligned(EHAlign::Center, EVAlign::Top));
    form_.AddLabel(lines, first, &boldFont_);
    form_.AddLabel(lines, second, &secondFont);
}

void CMIDITable::AddAllParametersRow(const CCommonParams& params) {
    Graphics::CSharedFont font = boldFont_;
    font.SetItalic(true);
    table_.AddRow();
    StartRow("All Parameters ", font); // the blank is room for the slant
    AddSwitches(params.automation, params.midi);
    AddNumberBox(params.channel);
    AddEmptyCells(2 + kGapColumns);
    AddCurveList(params.curve);
    table_.AddRow({.height = 5});
}

void CMIDITable::AddSettingRow(const char* name, const CMIDISettingParams& params, Param& learn) {
    StartRow(name, plainFont_);
    AddSwitches(*params.automation, *params.midi);
    AddNumberBox(*params.channel);
    AddNumberBox(*params.number);
    AddLearnButton(learn);
    AddEmptyCells(kGapColumns);
    AddCurveList(*params.curve);
    AddRangeEnd(*params.min);
    AddRangeEnd(*params.max);
}

void CMIDITable::StartRow(const char* name, const Graphics::IFont& font) {
    table_.AddRow();
    if (!hasNames_) return;
    form_.AddLabel(table_, name, &font, Aligned(EHAlign::Left));
    AddEmptyCells(1);
}

void CMIDITable::AddEmptyCells(int count) {
    for (int i = 0; i < count; ++i)
        AddEmptyCell(table_);
}

template <class Control, class... Arguments>
Control& CMIDITable::AddControl(Arguments&&... arguments) {
    Control& control = form_.AddControl<Control>(table_, std::forward<Arguments>(arguments)...);
    form_.DisableWhileGlobal(control);
    return control;
}

void CMIDITable::AddSwitches(Param& automation, Param& midi) {
    if (isOutput_) AddControl<CGUISysParamCheckBox>(automation);
    AddControl<CGUISysParamCheckBox>(midi);
}

void CMIDITable::AddNumberBox(Param& param) {
    auto& box = AddControl<CGUISysParamTextEditBox>(param);
    box.GetControl().GetConverter().SetTemplate("{value}");
    box.SetSize({30, 20});
}

void CMIDITable::AddLearnButton(Param& param) {
    auto& button = AddControl<CGUISysParamCheckBox>(param);
    button.SetToggleButtonStyle(true);
    button.SetText("Learn");
    button.SetSize({60, 25});
}

void CMIDITable::AddCurveList(Param& param) {
    const auto& names = DataModel::Objects::kParamValueCurveDisplayNames;
    auto& list = AddControl<CGUISysParamDropDownList>(param);
    // An output goes through its curve backwards, which makes a fast one slow.
    for (size_t i = 0; i < names.size(); ++i)
        list.AddItem(names[isOutput_ ? names.size() - 1 - i : i]);
    list.SetSize({72, 22});
    list.SetFont(plainFont_);
    list.Invalidate();
}

void CMIDITable::AddRangeEnd(Param& param) {
    auto& text = AddControl<CGUIParamTextControl>(param, true);
    auto& converter = text.GetViewer().GetConverter();
    converter.SetTemplate(*param.GetInfo().GetUnit() ? "{text_value} {unit}" : "{text_value}");
    converter.SetSIPrefix(true);

    CTextControlGraphics& drawer = text.GetDrawer();
    Graphics::CTextOptions options = drawer.GetTextOptions();
    options.horizontalAlignment = Graphics::EHorizontalAlignment::Right;
    drawer.SetTextOptions(options);
    drawer.SetFont(plainFont_);
    drawer.SetStateTextColor(PushableWidget::EStateValue::Disabled, kDisabledTextColor);
    drawer.SetAutoSize(false, true);
    text.SetSize({70, text.GetSize().GetHeight()});

    text.SetPixelRange(100);
    text.SetCursor(GUI::CreateSystemCursor(GUI::ECursorKind::SizeVertical).get());
}

} // namespace Vantor::Audio::Plugin
