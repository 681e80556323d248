#pragma once

#include "foundation/Core/events/TListener.h"
#include "gui/input/TOwnEventsTarget.h"
#include "gui/osx/controls/Buttons.h"
#include "gui/osx/windows/CWindow.h"

namespace Vantor::Layout {
class IGroupLayoutCell;
}

namespace Vantor::GUI::Dialogs {

/// The base of the modal dialogs that end with "Ok" or "Cancel". Escape and the close button cancel
/// too.
class COkCancelDialog : public TOwnEventsTarget<CWindow> {
public:
    /// Returns when the window, which must have been created, is closed. True after "Ok".
    bool ShowModal();

protected:
    COkCancelDialog();

    bool CreateNative(NativeHandle owner) override { return CreateNativeDialogWindow(owner); }
    /// Creates the two buttons and adds their cells to the row.
    void CreateButtons(IWidget& parent, Layout::IGroupLayoutCell& row);
    /// Lets the Return key press "Ok", or whichever button has had the focus last.
    void UseDefaultButton();
    /// One of the buttons is about to close the window.
    virtual void OnAnswered() {}

private:
    void OnOk() { Answer(true); }
    void OnCancel() { Answer(false); }
    void Answer(bool isAccepted);

    Widgets::CButton ok_;
    Widgets::CButton cancel_;
    Core::TListener<COkCancelDialog> okListener_{this, &COkCancelDialog::OnOk};
    Core::TListener<COkCancelDialog> cancelListener_{this, &COkCancelDialog::OnCancel};
    bool isAccepted_ = false;
};

} // namespace Vantor::GUI::Dialogs
