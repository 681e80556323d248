/*
 * Shows a modal window with a prompt, a list and two buttons. The entries gathered beforehand
 * enter the list while the window is created, the choice is read when a button is pressed, and Run
 * hands it over afterwards.
 */
#include "gui/controls/CDropDownDialog.h"

#include "gui/Layout/DialogLayout.h"

namespace Vantor::GUI::Dialogs {

using namespace Layout;

bool CDropDownDialog::Run(int* selectedIndex) {
    // Clears the answer of an earlier run, so closing without a button gives -1.
    selectedIndex_ = -1;
    const bool isAccepted = ShowModal();
    *selectedIndex = selectedIndex_;
    return isAccepted;
}

void CDropDownDialog::CreateList(IWidget& parent) {
    list_.CreateInWidget(&parent);
    list_.ReserveItems(static_cast<int>(entries_.size()));
    for (const std::string& entry : entries_)
        list_.AddItem(entry.c_str());
    list_.SetSelectedIndex(0);
}

bool CDropDownDialog::OnCreate(const IWindowCreateEvent&) {
    IWidget* const content = GetContentWidget();
    if (!content) return false;
    CWidgetLayoutCell root(content, 20, 10, 5);

    promptHost_.CreateInWidget(content);
    AddWidgetCell(root, promptHost_);

    CreateList(*content);
    CLayoutOptions fullWidth;
    fullWidth.SetWidthRatio(1);
    AddWidgetCell(root, list_, fullWidth);

    // With the spacing of 5 on both sides of it, the buttons stand 10 below the list.
    AddEmptyCell(root);
    CreateButtons(*content, AddGroup(root, ELayoutType::Row, 10, Aligned(EHAlign::Right)));
    UseDefaultButton();

    PlaceAndFit(root);
    Center();
    list_.SetFocus(true);
    return true;
}

} // namespace Vantor::GUI::Dialogs
