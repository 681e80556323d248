#include "plugin_gui/skin/CSkinChooser.h"

#include "foundation/System/files/Files.h"
#include "gui/osx/dialogs/FileDialogs.h"
#include "gui/system/SystemServices.h"
#include "plugin/settings/IAudioPluginDefaultSettings.h"
#include "plugin_gui/CEditorCore.h"

namespace Vantor::Audio::Plugin {
namespace {

constexpr const char* kInvalidSkin = "Could not load skin. Please choose a valid skin file.";

std::optional<std::string> AskForSkinFile(bool isGlobal, const std::string& initialFile,
                                          GUI::NativeHandle parent) {
    GUI::Dialogs::CFileOpenDialog dialog;
    dialog.SetTitle(isGlobal ? "Choose global skin" : "Choose skin for current preset");
    dialog.AddFilter("Skin Files (*.xml)", "*.xml");
    if (System::FileExists(initialFile.c_str())) dialog.SetInitialFile(initialFile.c_str());
    return dialog.Run(parent);
}

} // namespace

bool CSkinChooser::LoadSkin() {
    const CSkinChoice choice = core_.GetRecord().GetSkinChoice();
    const bool hasOwnSkin = !choice.usesGlobalSkin && !choice.file.empty();
    if (hasOwnSkin ? loadSkinFile_() : LoadGlobalSkin()) return true;

    ShowError(kInvalidSkin);
    if (!ChooseSkin() && !LoadFallback()) return false;
    MakeGlobalIfUsed();
    return true;
}

bool CSkinChooser::Load(const std::string& file) {
    core_.GetRecord().SetSkinFile(file);
    return loadSkinFile_();
}

bool CSkinChooser::LoadGlobalSkin() {
    core_.GetRecord().SetUsesGlobalSkin(true);
    return core_.GetPlugin().defaultSettings ? Load(GetGlobalSkinFile()) : loadSkinFile_();
}

bool CSkinChooser::LoadFallback() {
    if (!core_.GetRecord().GetSkinChoice().usesGlobalSkin) {
        GUI::ShowInfoMessage(core_.GetHostWidget().GetNativeHandle(), "Loading global skin.",
                             "Information");
        if (LoadGlobalSkin()) return true;
        ShowError("Could not load global skin. Loading factory default skin instead.");
    }
    const IAudioPluginDefaultSettings* settings = core_.GetPlugin().defaultSettings;
    if (settings ? Load(settings->GetFactoryDefaultSkinFile().GetString()) : loadSkinFile_())
        return true;
    ShowError("Could not load factory default skin. Please reinstall the software.");
    return false;
}

/// Until a skin loads or the user gives up.
bool CSkinChooser::ChooseSkin() {
    const CSkinChoice start = core_.GetRecord().GetSkinChoice();
    while (const auto file = AskForSkinFile(start.usesGlobalSkin, start.file,
                                            core_.GetHostWidget().GetNativeHandle())) {
        if (Load(*file)) return true;
        ShowError(kInvalidSkin);
    }
    return false;
}

void CSkinChooser::MakeGlobalIfUsed() {
    const CSkinChoice choice = core_.GetRecord().GetSkinChoice();
    IAudioPluginDefaultSettings* settings = core_.GetPlugin().defaultSettings;
    if (!settings || !choice.usesGlobalSkin || choice.file == GetGlobalSkinFile()) return;
    settings->SetSkinFile(choice.file.c_str());
    settings->Save();
}

bool CSkinChooser::SwitchTo(const std::string& file) {
    if (file == core_.GetRecord().GetSkinChoice().file) return false;
    core_.GetRecord().SetSkinFile(file);
    if (core_.GetHostWidget().IsCreated()) LoadSkin();
    return true;
}

std::string CSkinChooser::GetGlobalSkinFile() const {
    const IAudioPluginDefaultSettings* settings = core_.GetPlugin().defaultSettings;
    return settings ? settings->GetSkinFile().GetString() : "";
}

void CSkinChooser::SetPresetSkin() {
    CEditorRecord& record = core_.GetRecord();
    const CSkinChoice old = record.GetSkinChoice();
    const Core::C2DPoint position = core_.GetSkinWindow().GetPosition();
    record.SetUsesGlobalSkin(false);
    bool isLoaded = ChooseSkin();
    // A broken skin that was tried has taken the place of the old one.
    if (!isLoaded &&
        (record.GetSkinChoice().file != old.file || !core_.GetSkinWindow().IsLoaded())) {
        record.SetSkinFile(old.file);
        isLoaded = LoadSkin();
    }
    if (!isLoaded) return record.SetUsesGlobalSkin(old.usesGlobalSkin);
    core_.GetSkinWindow().SetPosition(position);
    core_.CommitEdit();
}

void CSkinChooser::UseGlobalSkin() {
    if (core_.GetRecord().GetSkinChoice().usesGlobalSkin) return;
    core_.GetRecord().SetUsesGlobalSkin(true);
    if (SwitchTo(GetGlobalSkinFile())) core_.CommitEdit();
}

void CSkinChooser::ShowError(const char* message) {
    GUI::ShowErrorMessage(core_.GetHostWidget().GetNativeHandle(), message, "Error");
}

} // namespace Vantor::Audio::Plugin
