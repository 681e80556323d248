/*
 * Runs a modal window whose two buttons both lead to Answer, which stores the result and closes
 * the window, whereupon ShowModal returns it. ShowModal starts from false, so a window closed in
 * another way counts as cancelled.
 */
#include "gui/controls/COkCancelDialog.h"

#include "gui/Layout/DialogLayout.h"
#include "gui/windows/CDefaultButtonManager.h"

namespace Vantor::GUI::Dialogs {

COkCancelDialog::COkCancelDialog() {
    SetCloseOnEscape(true);
    okListener_.ListenTo(&ok_.GetClickEvent());
    cancelListener_.ListenTo(&cancel_.GetClickEvent());
}

bool COkCancelDialog::ShowModal() {
    isAccepted_ = false;
    RunModal();
    return isAccepted_;
}

void COkCancelDialog::CreateButtons(IWidget& parent, Layout::IGroupLayoutCell& row) {
    for (const auto& [button, text] : {std::pair(&ok_, "Ok"), std::pair(&cancel_, "Cancel")}) {
        button->CreateInWidget(&parent);
        button->SetText(text);
        Layout::AddWidgetCell(row, *button);
    }
}

void COkCancelDialog::UseDefaultButton() {
    GetDefaultButtonManager().SetDefaultButton(&ok_);
    GetDefaultButtonManager().RegisterButton(&cancel_);
}

void COkCancelDialog::Answer(bool isAccepted) {
    isAccepted_ = isAccepted;
    // Comes before DestroyNative, while a derived dialog can still read its controls.
    OnAnswered();
    DestroyNative();
}

} // namespace Vantor::GUI::Dialogs
