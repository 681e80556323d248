#pragma once

#include "gui/input/TOwnEventsTarget.h"
#include "gui/osx/controls/CScrollablePane.h"
#include "plugin_gui/dialogs/CSettingsForm.h"

namespace Vantor::Audio::Plugin {

/// A page of the settings dialog: a form that scrolls, and is filled anew with each creation.
class CSettingsPane : public GUI::TOwnEventsTarget<GUI::Widgets::CScrollablePane> {
protected:
    explicit CSettingsPane(int rowSpacing) : rowSpacing_(rowSpacing) {}

    /// What is added must not refer to the derived pane's members, which go before the form does.
    virtual void Fill(CSettingsForm& form, Layout::IGroupLayoutCell& column) = 0;

private:
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnSize(const GUI::ISizeEvent&) override { FitForm(); }
    void OnDestroy(const GUI::IEvent&) override { form_.Clear(); }
    void FitForm();

    const int rowSpacing_;
    CSettingsForm form_;
    Core::C2DSize neededSize_;
};

} // namespace Vantor::Audio::Plugin
