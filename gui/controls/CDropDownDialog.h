#pragma once

#include "gui/controls/CDropDownList.h"
#include "gui/controls/COkCancelDialog.h"
#include "gui/light/CLightWidgetAdapter.h"
#include "gui/light/SimpleLightWidgets.h"

#include <string>
#include <vector>

namespace Vantor::GUI::Dialogs {

/// Asks the user for one of several entries. It is given its texts, then created, then run.
class CDropDownDialog : public COkCancelDialog {
public:
    void SetPrompt(const char* text) { prompt_.GetTextValue().SetValue(text); }
    void AddEntry(const char* text) { entries_.emplace_back(Core::OrEmpty(text)); }

    /// True after "Ok". The index is that of the entry shown when either button was pressed, else
    /// -1.
    bool Run(int* selectedIndex);

private:
    bool OnCreate(const IWindowCreateEvent& event) override;
    void OnAnswered() override { selectedIndex_ = list_.GetSelectedIndex(); }
    void CreateList(IWidget& parent);

    LightWidgets::CTextLightWidget prompt_{true};
    CLightWidgetAdapter promptHost_{&prompt_, false};
    Widgets::CDropDownList list_;
    std::vector<std::string> entries_;
    int selectedIndex_ = -1;
};

} // namespace Vantor::GUI::Dialogs
