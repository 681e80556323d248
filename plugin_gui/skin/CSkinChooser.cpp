/*
 * Finds a skin that loads and notes it in the editor's record. LoadSkin takes the recorded choice
 * to LoadOrReplace, which tries it, then lets the user pick, then falls back to the global and the
 * factory skin. A new state can arrive while a dialog is open, so loads and error messages ask
 * IsOvertaken first, and LoadSkin starts again with the newer choice. The two user commands put
 * their change between UpdateHistory and CommitEdit.
 */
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
    do {
        // Load refuses while a reload is due, so each round has to take the choice from the record
        // anew. A false result means either that a newer state came, which gives another round, or
        // that nothing could be loaded, which ends the loop.
        if (LoadOrReplace(core_.GetRecord().TakeSkinChoice())) return true;
    } while (IsOvertaken());
    return false;
}

/// By a state. Nothing is loaded, asked or told then for the choice before it.
bool CSkinChooser::IsOvertaken() const {
    return core_.GetRecord().IsReloadDue();
}

// A choice that was overtaken fails just like a broken file; callers that must tell the two apart
// ask IsOvertaken.
bool CSkinChooser::Load(const CSkinChoice& choice) {
    return !IsOvertaken() && loadSkinFile_(choice.file);
}

bool CSkinChooser::LoadOrReplace(CSkinChoice choice) {
    CEditorRecord& record = core_.GetRecord();
    // A preset's choice without a file counts as the global one: {false, ""} becomes {true, the
    // global file}.
    if (choice.usesGlobalSkin || choice.file.empty()) choice = GetGlobalChoice(choice);
    if (Load(choice)) {
        record.Choose(choice);
        return true;
    }

    core_.GetSkinWindow().GetRecord().Reserve();
    // When nobody saw the message, no file dialog is opened either, and the fallback is tried at
    // once.
    const bool isUserThere = ShowError(kInvalidSkin);
    std::optional<CSkinChoice> other = isUserThere ? ChooseSkin(choice) : std::nullopt;
    if (!other)
        other = LoadFallback(choice);
    else if (!choice.usesGlobalSkin) // which is no part of the project
        core_.AnnounceEdit();
    // A replacement that nobody was told about is shown but not recorded, so the record keeps the
    // choice that failed.
    if (other && isUserThere && record.Choose(*other)) MakeGlobalIfUsed(*other);
    return other.has_value();
}

std::optional<CSkinChoice> CSkinChooser::LoadFallback(const CSkinChoice& broken) {
    CSkinChoice choice = GetGlobalChoice(broken);
    // Only a broken preset skin leads to the global one. When the global skin itself was broken,
    // the factory's is next.
    if (!broken.usesGlobalSkin && !IsOvertaken()) {
        GUI::ShowInfoMessage(core_.GetHostWidget().GetNativeHandle(), "Loading global skin.",
                             "Information");
        if (Load(choice)) return choice;
        ShowError("Could not load global skin. Loading factory default skin instead.");
    }
    // The choice still says that it uses the global skin, so LoadOrReplace may save the factory's
    // file as the global skin.
    if (const IAudioPluginDefaultSettings* settings = core_.GetPlugin().defaultSettings)
        choice.file = settings->GetFactoryDefaultSkinFile().GetString();
    if (Load(choice)) return choice;
    ShowError("Could not load factory default skin. Please reinstall the software.");
    return std::nullopt;
}

/// Until a skin loads or the user gives up.
std::optional<CSkinChoice> CSkinChooser::ChooseSkin(const CSkinChoice& start) {
    // A state that arrives during the dialog makes Load fail and ShowError stay silent, and this
    // test then ends the loop. Each new dialog starts from the first file, not from the one that
    // just failed.
    while (!IsOvertaken()) {
        const auto file = AskForSkinFile(start.usesGlobalSkin, start.file,
                                         core_.GetHostWidget().GetNativeHandle());
        if (!file) break;
        const CSkinChoice choice{start.usesGlobalSkin, *file};
        if (Load(choice)) return choice;
        ShowError(kInvalidSkin);
    }
    return std::nullopt;
}

CSkinChoice CSkinChooser::GetGlobalChoice(const CSkinChoice& current) const {
    IAudioPluginDefaultSettings* settings = core_.GetPlugin().defaultSettings;
    // Without settings there is no global file to look up, so the current file stands for it.
    if (!settings) return {true, current.file};
    // Then the user may have chosen another in another host.
    if (!System::FileExists(settings->GetSkinFile())) settings->Load();
    return {true, GetGlobalSkinFile()};
}

void CSkinChooser::MakeGlobalIfUsed(const CSkinChoice& choice) {
    IAudioPluginDefaultSettings* settings = core_.GetPlugin().defaultSettings;
    if (!settings || !choice.usesGlobalSkin || choice.file == GetGlobalSkinFile()) return;
    settings->SetSkinFile(choice.file.c_str());
    settings->Save();
}

// True means that the file has changed, not that it loaded. Without a created host widget only the
// record changes.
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
    if (IsOvertaken()) LoadSkin(); // while the menu was open
    CEditorRecord& record = core_.GetRecord();
    // Loading a skin may move the window, so its position is read before and set again after.
    const Core::C2DPoint position = core_.GetSkinWindow().GetPosition();
    core_.UpdateHistory();
    const auto choice = ChooseSkin({false, record.GetSkinChoice().file});
    // Also taken when the user cancels or the record refuses the choice. No edit is committed
    // then.
    if (!choice || !record.Choose(*choice)) {
        // A broken skin that was tried has taken the place of the old one.
        if (IsOvertaken() || !core_.GetSkinWindow().IsLoaded()) LoadSkin();
        return;
    }
    core_.GetSkinWindow().SetPosition(position);
    core_.CommitEdit();
}

void CSkinChooser::UseGlobalSkin() {
    if (core_.GetRecord().GetSkinChoice().usesGlobalSkin) return;
    core_.UpdateHistory();
    // Must precede SwitchTo, whose LoadSkin reads the choice from the record. When the global file
    // is the one already shown, SwitchTo does nothing and this flag is the whole change.
    core_.GetRecord().SetUsesGlobalSkin(true);
    SwitchTo(GetGlobalSkinFile());
    core_.CommitEdit();
}

/// False when nobody saw it, as without a screen.
bool CSkinChooser::ShowError(const char* message) {
    if (IsOvertaken()) return false;
    return GUI::RunMessageBox({.parent = core_.GetHostWidget().GetNativeHandle(),
                               .message = message,
                               .title = "Error",
                               .type = GUI::EMessageBoxType::Error}) !=
           GUI::CMessageBoxDescription::kTakenAway;
}

} // namespace Vantor::Audio::Plugin
