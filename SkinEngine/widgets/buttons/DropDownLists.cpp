/*
 * Shows the steps of a parameter as a popup menu and applies the entry that is picked. Execute
 * fills the menu, shows it within a gesture and turns the chosen index into a position by the same
 * formula that AddEntries used for the texts. A separate input class adds the reset to the default
 * value and forwards other keys.
 */
#include "SkinEngine/widgets/buttons/DropDownLists.h"

#include "SkinEngine/widgets/ParamInput.h"
#include "gui/osx/menus/Menus.h"

namespace Vantor::DataModel::GUIWidgets {

namespace {

// Enough for every value of a 14-bit controller. A longer menu would only freeze the host.
constexpr int kMostEntries = 1 << 15;

// The first entry stands apart because a menu of one entry would give 0 / 0. Of 5 entries, index 3
// lies at 0.75.
double GetPositionOfEntry(int index, int count) {
    return index == 0 ? 0 : index / (count - 1.0);
}

Core::C2DPoint GetMiddleOnScreen(const GUI::ILightWidget& widget) {
    Core::C2DPoint middle(widget.GetSize().GetWidth() / 2, widget.GetSize().GetHeight() / 2);
    GUI::LightWidgetToScreen(widget, middle);
    return middle;
}

} // namespace

void CDropDownListButtonAction::Execute() {
    GUI::IWidget* root = widget_ ? widget_->GetRoot() : nullptr;
    const int count = control_.GetSubdividedStepsCount();
    if (!root || count <= 0 || count > kMostEntries) return;

    GUI::CPopupMenu menu;
    AddEntries(menu, count);
    int chosen = -1;
    // The menu can outlast the gesture, so a false answer returns before a member is used again.
    if (!gesture_.Continue([&] { chosen = menu.Show(root, GetMiddleOnScreen(*widget_)); })) return;
    gesture_.Finish([&] {
        if (chosen >= 0) control_.SetPosition(GetPositionOfEntry(chosen, count));
    });
}

void CDropDownListButtonAction::AddEntries(GUI::IMenu& menu, int count) {
    // The texts come from a parameter of the action's own, so listing the values does not move the
    // real one.
    entry_.GetInfo().CopyFrom(*control_.GetParamInfo());
    for (int i = 0; i < count; ++i) {
        entry_.SetValue(control_.PositionToValue(GetPositionOfEntry(i, count)));
        menu.AddItem(textViewer_.GetValue());
    }
    // Checks the nearest entry: position 0.7 among 5 entries gives 2.8 + 0.5, cut to 3.
    menu.SetItemChecked(Core::TruncateToInt(control_.GetPosition() * (count - 1) + 0.5), true);
}

void CSkinParamDropDownUserControl::OnRightClick(const GUI::IMouseEvent& event) {
    CMouseTarget::OnRightClick(event);
    if (widget_.IsEnabled()) reset_.Finish([this] { control_.ResetToDefault(); });
}

void CSkinParamDropDownUserControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (GetKeyCommand(event) == EKeyCommand::Reset && widget_.IsEnabled())
        return reset_.Finish([this] { control_.ResetToDefault(); });
    CKeyboardTarget::OnKeyDown(event);
}

bool CSkinParamDropDownUserControl::AcceptsKey(const GUI::IKeyEvent& event) {
    return GetKeyCommand(event) == EKeyCommand::Reset || CKeyboardTarget::AcceptsKey(event);
}

} // namespace Vantor::DataModel::GUIWidgets
