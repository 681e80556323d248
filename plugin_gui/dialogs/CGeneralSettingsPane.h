#pragma once

#include "plugin_gui/dialogs/CSettingsPane.h"

namespace Vantor::DataModel {
class CCaptureText;
}

namespace Vantor::Audio::Plugin {

/// What the "General" page edits. None of it is owned; what is null is not offered.
struct CGeneralSettings {
    DataModel::CCaptureText& skinPath;
    Core::TIValue<bool>* usesGlobalSkin = nullptr;
    /// Of the output data, in Hz.
    Core::TIValue<double>* refreshRate = nullptr;
};

/// The page with the skin file and, of the global settings, the refresh rate. A member of the
/// settings dialog, on its thread.
class CGeneralSettingsPane : public CSettingsPane {
public:
    explicit CGeneralSettingsPane(const CGeneralSettings& settings)
        : CSettingsPane(5), settings_(settings) {}

private:
    void Fill(CSettingsForm& form, Layout::IGroupLayoutCell& column) override;
    void AddSkinPath(CSettingsForm& form, Layout::IGroupLayoutCell& row);
    void AddRefreshRate(CSettingsForm& form, Layout::IGroupLayoutCell& row);
    void OnBrowse();

    const CGeneralSettings settings_;
    Core::TCommand<CGeneralSettingsPane> browseCommand_{this, &CGeneralSettingsPane::OnBrowse};
};

} // namespace Vantor::Audio::Plugin
