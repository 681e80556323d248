#include "plugin_gui/dialogs/CSettingsPane.h"

#include <algorithm>

namespace Vantor::Audio::Plugin {

bool CSettingsPane::OnCreate(const GUI::IWindowCreateEvent&) {
    if (!form_.GetHost().CreateInWidget(this)) return false;
    SetContent(&form_.GetHost(), false);

    Layout::CGroupLayoutCell column(0, 0, 15, 5, rowSpacing_, Layout::ELayoutType::Column);
    Fill(form_, column);
    column.PlaceAt({0, 0});
    neededSize_ = column.GetSize();
    FitForm();
    return true;
}

// The form's background covers the pane, except where room is kept for a scroller.
void CSettingsPane::FitForm() {
    const Core::C2DSize room = GetSize();
    const bool scrolls =
        neededSize_.GetWidth() > room.GetWidth() || neededSize_.GetHeight() > room.GetHeight();
    form_.GetHost().SetSize(scrolls ? neededSize_ : room);
}

} // namespace Vantor::Audio::Plugin
