#pragma once

#include "gui/osx/controls/CDropDownListWidgetBase.h"

namespace Vantor::GUI::Widgets {

/// A drop-down list that tells nobody of a choice: its owner asks when it needs to know.
class CDropDownList : public CDropDownListWidgetBase, private IDropDownListEventsHandler {
private:
    IDropDownListEventsHandler& GetEventsHandler() override { return *this; }
    void OnSelectionBegin() override {}
    void OnSelectionChanged(int) override {}
    void OnSelectionEnd() override {}
};

} // namespace Vantor::GUI::Widgets
