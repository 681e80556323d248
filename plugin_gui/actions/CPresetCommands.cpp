/*
 * Carries out what the user asks of presets, the clipboard and the MIDI settings. What changes the
 * plug-in's state follows one pattern: the history first takes in what is not in a snapshot yet,
 * then the change is made, and on success a new snapshot ends the step and announces it. LoadWith
 * and Save hold that pattern for presets and take the actual work as a function that returns
 * whether it succeeded. Objects the plug-in does not offer are null, and the command then does
 * nothing.
 */
#include "plugin_gui/actions/CPresetCommands.h"

#include "dsp/CFilterProductInfo.h"
#include "dsp/CPackageInfo.h"
#include "foundation/Serialization/CObjectClipboard.h"
#include "gui/osx/dialogs/FileDialogs.h"
#include "gui/osx/system/CClipboard.h"
#include "gui/system/SystemServices.h"
#include "plugin/MIDI/IMIDIController.h"
#include "plugin/presets/CXMLPresetFile.h"
#include "plugin/presets/IPresetsManager.h"
#include "plugin/settings/IAudioPluginDataPath.h"
#include "plugin/settings/IAudioPluginDefaultSettings.h"
#include "plugin_gui/CEditorCore.h"

namespace Vantor::Audio::Plugin {
namespace {

// Serves dialogs for opening and saving alike. Gives no path when the user cancels, which callers
// must test. Folder and name are suggested just when the plug-in has data paths.
std::optional<std::string> AskForPresetFile(GUI::Dialogs::CFileDialog&& dialog, const char* title,
                                            const char* initialName, CEditorCore& core) {
    dialog.SetTitle(title);
    dialog.AddFilter("Presets Files (*.preset)", kPresetFiles);
    if (const IAudioPluginDataPath* paths = core.GetPlugin().dataPath) {
        dialog.SetInitialFolder(paths->GetUserPresetsFolderPath());
        dialog.SetInitialFile(initialName);
    }
    return dialog.Run(core.GetSkinWindow().GetNativeHandle());
}

Serialization::CObjectClipboard GetClipboard() {
    return Serialization::CObjectClipboard(*System::GetSystemClipboard());
}

} // namespace

// Loading

template <class Read>
void CPresetCommands::LoadWith(Read read) {
    // Comes before the read, which replaces the state: edits still outside a snapshot could not be
    // brought back by undo afterwards. A failed read ends here with a message, without a new step
    // and without touching the mark.
    core_.UpdateHistory();
    if (!read())
        return ShowError("Could not load preset file. Invalid preset file.", "Load Preset Error");
    // A state can bring a mark of its own. A preset just loaded counts as unmodified, and the
    // snapshot that follows has to hold that.
    core_.SetModified(false);
    core_.TakeHistorySnapshot();
}

void CPresetCommands::LoadFromFile() {
    IPresetsManager* presets = core_.GetPlugin().presetsManager;
    if (!presets) return;
    const auto path =
        AskForPresetFile(GUI::Dialogs::CFileOpenDialog(), "Load Preset", "Preset File", core_);
    // After a cancelled dialog not even the history is updated.
    if (path) LoadWith([&] { return presets->LoadPreset(path->c_str()); });
}

void CPresetCommands::LoadNext() {
    if (IPresetsManager* presets = core_.GetPlugin().presetsManager)
        LoadWith([&] { return presets->LoadNextPreset(); });
}

void CPresetCommands::LoadPrevious() {
    if (IPresetsManager* presets = core_.GetPlugin().presetsManager)
        LoadWith([&] { return presets->LoadPreviousPreset(); });
}

void CPresetCommands::Load(IPreset& preset) {
    // Needs no manager, as the preset loads itself, but makes the same step of the history.
    LoadWith([&] { return preset.Load(); });
}

// Saving

template <class Write>
void CPresetCommands::Save(Write write) {
    core_.UpdateHistory();
    // The mark is part of what is written.
    const bool wasModified = core_.GetRecord().IsModified();
    // Cleared before writing, so the file does not call itself modified. If the mark was set and
    // the write fails, it is set again below; if it succeeds, the snapshot is taken with the mark
    // cleared. The old value comes from the record because the one shown in the skin may lag
    // behind.
    core_.SetModified(false);
    if (write()) return core_.TakeHistorySnapshot();
    core_.SetModified(wasModified);
    ShowError("Could not save preset file.", "Save Preset Error");
}

/// The user may have moved it away, or deleted it, since the plug-in made it.
void CPresetCommands::RestorePresetsFolder() {
    if (const IAudioPluginDataPath* paths = core_.GetPlugin().dataPath)
        System::CreateFolders(paths->GetUserPresetsFolderPath());
}

void CPresetCommands::SaveToFile() {
    IPresetsManager* presets = core_.GetPlugin().presetsManager;
    if (!presets) return;
    // Before the dialog, which starts in this folder.
    RestorePresetsFolder();
    auto path = AskForPresetFile(GUI::Dialogs::CFileSaveDialog(), "Save Preset As",
                                 core_.GetPresetName(), core_);
    if (!path) return;
    // No other file is listed as a preset.
    if (!IsPresetFile(path->c_str())) *path += kPresetSuffix;
    Save([&] { return presets->SavePreset(path->c_str()); });
}

void CPresetCommands::SaveAsDefault() {
    IPresetsManager* presets = core_.GetPlugin().presetsManager;
    if (!presets) return;
    RestorePresetsFolder();
    // The manager knows the place, so no dialog is needed; the mark and the history are treated as
    // for a file.
    Save([&] { return presets->SaveDefaultPreset(); });
}

void CPresetCommands::ResetDefault() {
    IPresetsManager* presets = core_.GetPlugin().presetsManager;
    // Removes the stored default and leaves the current state alone, hence no step of the history
    // and no change of the mark. Without a manager there is no message either.
    if (presets && !presets->RemoveDefaultPreset())
        ShowError("Could not remove preset file.", "Reset Default Error");
}

// The clipboard

std::string CPresetCommands::GetPresetClipboardType() const {
    // Copy, Paste and CanPaste must agree on this text, which keeps presets of different products
    // apart. Vendor V, family F and sub-name S give Preset_V_F_S; without package information,
    // vendor V and short name N give Preset_V_N_. With neither, the bare prefix is left.
    const std::string prefix = "Preset_";
    if (const IPackageInfo* package = core_.GetPlugin().packageInfo) {
        return prefix + package->GetVendor() + "_" + package->GetFamilyName() + "_" +
               package->GetSubName();
    }
    if (const DSP::IConstFilterProductInfo* product = core_.GetPlugin().productInfo)
        return prefix + product->GetVendor() + "_" + product->GetShortName() + "_";
    return prefix;
}

void CPresetCommands::Copy() {
    const Serialization::ISerializable* state = core_.GetPlugin().pluginState;
    if (!state) return;
    Serialization::CObjectClipboard clipboard = GetClipboard();
    // Emptied first, so that after a failed copy the former contents are not taken for the new
    // ones.
    clipboard.Clear();
    if (!clipboard.CopyObject(*state, GetPresetClipboardType().c_str(), nullptr))
        ShowError("Failed to copy preset to clipboard.", "Copy Preset Error");
}

void CPresetCommands::Paste() {
    Serialization::ISerializable* state = core_.GetPlugin().pluginState;
    if (!state) return;
    // As in LoadWith, the pasted state replaces what no snapshot holds yet. Unlike there, the mark
    // is not cleared afterwards.
    core_.UpdateHistory();
    if (!GetClipboard().PasteObject(*state, GetPresetClipboardType().c_str(), nullptr))
        return ShowError("Could not paste preset from clipboard.", "Paste Preset Error");
    core_.TakeHistorySnapshot();
}

bool CPresetCommands::CanPaste() const {
    // Tests for a state first, so the clipboard is not looked at when there is nothing to paste
    // into.
    return core_.GetPlugin().pluginState &&
           GetClipboard().CanPasteObject(GetPresetClipboardType().c_str(), nullptr);
}

// MIDI

void CPresetCommands::ResetMIDISettings() {
    const CGUIConnections& plugin = core_.GetPlugin();
    // Both are needed, one as the source and one as the target; the test comes before the history
    // is touched, so a refusal changes nothing.
    if (!plugin.defaultSettings || !plugin.midiController) return;
    core_.UpdateHistory();
    // The defaults are filled straight into the settings the controller holds.
    plugin.defaultSettings->GetInputCCSettings(plugin.midiController->GetInputSettings());
    plugin.defaultSettings->GetOutputCCSettings(plugin.midiController->GetOutputSettings());
    // The settings now equal the defaults, so the flags that say so are set too, before the
    // snapshot. Either may be null on its own.
    for (auto* flag : {plugin.useDefaultMIDIInputSettings, plugin.useDefaultMIDIOutputSettings})
        if (flag) flag->SetValue(true);
    core_.TakeHistorySnapshot();
}

void CPresetCommands::ShowError(const char* message, const char* title) {
    GUI::ShowErrorMessage(core_.GetSkinWindow().GetNativeHandle(), message, title);
}

} // namespace Vantor::Audio::Plugin
