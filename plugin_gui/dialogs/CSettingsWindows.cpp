#include "plugin_gui/dialogs/CSettingsWindows.h"

#include "datamodel/CCaptureText.h"
#include "dsp/CFilterProductInfo.h"
#include "foundation/Containers/TVectorAdapter.h"
#include "foundation/Core/values/TValue.h"
#include "gui/system/SystemServices.h"
#include "plugin/MIDI/IMIDIController.h"
#include "plugin/settings/IAudioPluginDefaultSettings.h"
#include "plugin_gui/CEditorCore.h"
#include "plugin_gui/dialogs/CPluginSettingsDialog.h"
#include "plugin_gui/skin/CSkinChooser.h"

#include <optional>

namespace Vantor::Audio::Plugin {

using DataModel::Objects::ICaptureParam;
using DataModel::Objects::IConstCaptureParam;

namespace {

template <class T>
T* OrNull(std::optional<T>& value) {
    return value ? &*value : nullptr;
}

} // namespace

/// The window offers what is there.
struct CSettingsWindows::CCopies {
    DataModel::CCaptureText skinFile;
    CMIDICCSettingsCopy inputs;
    CMIDICCSettingsCopy outputs;
    std::optional<Core::TValue<double>> refreshRate = {};
    std::optional<Core::TValue<bool>> usesGlobalSkin = {};
    std::optional<Core::TValue<bool>> usesGlobalInputs = {};
    std::optional<Core::TValue<bool>> usesGlobalOutputs = {};
};

bool CSettingsWindows::CanShow() const {
    const CGUIConnections& plugin = core_.GetPlugin();
    return plugin.midiController && plugin.inputParams && plugin.outputParams;
}

bool CSettingsWindows::Edit(CCopies& copies, const char* title,
                            Serialization::CMemDataObject& windowState) {
    const CGUIConnections& plugin = core_.GetPlugin();
    const Containers::TVectorAdapter<ICaptureParam, IConstCaptureParam> inputParams(
        *plugin.inputParams);
    CPluginSettingsDialog dialog(
        *core_.GetLastMIDIMessage(),
        {copies.skinFile, OrNull(copies.usesGlobalSkin), OrNull(copies.refreshRate)},
        {inputParams, copies.inputs, OrNull(copies.usesGlobalInputs)},
        {*plugin.outputParams, copies.outputs, OrNull(copies.usesGlobalOutputs)});
    const std::string product =
        plugin.productInfo ? std::string(plugin.productInfo->GetName()) + " " : "";
    dialog.SetTitle((product + title).c_str());
    dialog.SetVisible(false);
    if (!dialog.CreateInWidget(&core_.GetSkinWindow())) return false;
    dialog.Center();
    dialog.DeSerialize(windowState);
    dialog.SetVisible(true);
    const bool isConfirmed = dialog.ShowModal();
    windowState.Clear();
    dialog.Serialize(windowState);
    if (isConfirmed) core_.UpdateHistory(); // what is applied next is a step
    return isConfirmed;
}

// The preset's settings

void CSettingsWindows::ShowPresetSettings() {
    if (!CanShow()) return;
    const CGUIConnections& plugin = core_.GetPlugin();
    const CSkinChoice skin = core_.GetRecord().GetSkinChoice();
    CCopies copies{DataModel::CCaptureText(skin.file.c_str()),
                   CMIDICCSettingsCopy(plugin.midiController->GetInputSettings()),
                   CMIDICCSettingsCopy(plugin.midiController->GetOutputSettings())};
    copies.usesGlobalSkin.emplace(skin.usesGlobalSkin);
    if (plugin.defaultSettings && plugin.useDefaultMIDIInputSettings)
        copies.usesGlobalInputs.emplace(plugin.useDefaultMIDIInputSettings->GetValue());
    if (plugin.defaultSettings && plugin.useDefaultMIDIOutputSettings)
        copies.usesGlobalOutputs.emplace(plugin.useDefaultMIDIOutputSettings->GetValue());
    if (Edit(copies, "Current Preset Settings", presetWindowState_)) ApplyToPreset(copies);
}

void CSettingsWindows::ApplyToPreset(const CCopies& copies) {
    const CGUIConnections& plugin = core_.GetPlugin();
    const auto applySide = [&](const CMIDICCSettingsCopy& edited, const auto& usesGlobal,
                               IMIDIController::CSettings& settings, Core::TIValue<bool>* flag,
                               auto getDefaults) {
        if (usesGlobal && usesGlobal->GetValue())
            (plugin.defaultSettings->*getDefaults)(settings);
        else
            CopyMIDICCSettings(edited, settings);
        if (usesGlobal) flag->SetValue(usesGlobal->GetValue());
    };
    applySide(copies.inputs, copies.usesGlobalInputs, plugin.midiController->GetInputSettings(),
              plugin.useDefaultMIDIInputSettings, &IAudioPluginDefaultSettings::GetInputCCSettings);
    applySide(copies.outputs, copies.usesGlobalOutputs, plugin.midiController->GetOutputSettings(),
              plugin.useDefaultMIDIOutputSettings,
              &IAudioPluginDefaultSettings::GetOutputCCSettings);

    const bool usesGlobalSkin = copies.usesGlobalSkin->GetValue();
    core_.GetRecord().SetUsesGlobalSkin(usesGlobalSkin);
    skins_.SwitchTo(usesGlobalSkin ? skins_.GetGlobalSkinFile() : copies.skinFile.GetValue());
    core_.CommitEdit();
    core_.GetStateChangedEvent().Notify();
}

// The global settings

void CSettingsWindows::ShowGlobalSettings() {
    const CGUIConnections& plugin = core_.GetPlugin();
    IAudioPluginDefaultSettings* settings = plugin.defaultSettings;
    if (!settings || !CanShow()) return;
    settings->Load(); // another host may have changed them
    CCopies copies{DataModel::CCaptureText(settings->GetSkinFile()),
                   CMIDICCSettingsCopy(plugin.inputParams->GetCount()),
                   CMIDICCSettingsCopy(plugin.outputParams->GetCount())};
    settings->GetInputCCSettings(copies.inputs);
    settings->GetOutputCCSettings(copies.outputs);
    copies.refreshRate.emplace(settings->GetOutputRefreshRate());
    if (Edit(copies, "Global Settings", globalWindowState_)) ApplyGlobally(copies);
}

void CSettingsWindows::ApplyGlobally(const CCopies& copies) {
    IAudioPluginDefaultSettings& settings = *core_.GetPlugin().defaultSettings;
    settings.SetInputCCSettings(copies.inputs);
    settings.SetOutputCCSettings(copies.outputs);
    settings.SetSkinFile(copies.skinFile.GetValue());
    settings.SetOutputRefreshRate(copies.refreshRate->GetValue());
    // They hold for this session all the same.
    if (!settings.Save())
        GUI::ShowErrorMessage(core_.GetSkinWindow().GetNativeHandle(),
                              "Could not save global settings.", "Global Settings Error");
    if (!core_.GetRecord().GetSkinChoice().usesGlobalSkin) return;
    if (skins_.SwitchTo(skins_.GetGlobalSkinFile())) core_.CommitEdit();
}

} // namespace Vantor::Audio::Plugin
