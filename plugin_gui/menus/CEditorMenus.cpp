/*
 * Builds the editor's popup menus from the plug-in's present state and runs them. Each opening
 * method fills a popup on its own stack and hands it to Show, which opens it at the mouse. Entries
 * are of two kinds: actions made for this one menu, which the menu takes over, and the editor's
 * shared actions, which are added with false and stay with the editor. Folders of presets become
 * sub-menus through AddFolder and AddFolderItems, which call each other down the tree.
 */
#include "plugin_gui/menus/CEditorMenus.h"

#include "foundation/System/files/Files.h"
#include "foundation/System/threads/Invoke.h"
#include "gui/osx/menus/Menus.h"
#include "gui/system/SystemServices.h"
#include "plugin/settings/IAudioPluginDataPath.h"
#include "plugin_gui/CAudioPluginSkinGUI.h"
#include "plugin_gui/CEditorCore.h"
#include "plugin_gui/actions/CEditorActions.h"
#include "plugin_gui/dialogs/CSettingsWindows.h"
#include "plugin_gui/skin/CSkinChooser.h"

#include <functional>

namespace Vantor::Audio::Plugin {

using GUI::IMenu;

namespace {

/// With an action for this one menu.
int AddCommand(IMenu& menu, const char* title, std::function<void()> command,
               bool isEnabled = true) {
    auto action = std::make_unique<DataModel::Objects::CAction>(
        new System::TFunctionCommand(std::move(command)), true);
    action->GetInfo().SetName(title);
    action->SetEnabled(isEnabled);
    // release() gives the action up to the menu, so it goes when the menu goes. The returned index
    // is what AddSkinItems needs to set the check mark.
    return menu.AddAction(action.release(), true);
}

// The parent takes the new menu over, so the returned reference is good only while the parent
// lives.
IMenu& AddSubMenu(IMenu& menu, const char* title) {
    auto* subMenu = new GUI::CMenu(title);
    menu.AddSubMenu(subMenu, true);
    return *subMenu;
}

void AddPlaceholder(IMenu& menu) {
    menu.SetItemEnabled(menu.AddItem("(None)"), false);
}

} // namespace

// The main menu

void CEditorMenus::OpenMenu() {
    GUI::CPopupMenu menu;
    // BuildPresetsMenu adds nothing without a manager, which would leave an empty sub-menu here.
    if (parts_.core.GetPlugin().presetsManager) {
        BuildPresetsMenu(AddSubMenu(menu, "Presets"));
        menu.AddSeparator();
    }
    AddSkinItems(menu);
    menu.AddSeparator();
    // Undo and redo may each be empty: *action tests the holder, and **action is the action in it.
    for (auto* action : {&parts_.actions.undo, &parts_.actions.redo})
        if (*action) menu.AddAction(&**action, false);
    menu.AddSeparator();
    AddCommand(menu, "Preset Settings...", [this] { parts_.settings.ShowPresetSettings(); });
    AddCommand(menu, "Global Settings...", [this] { parts_.settings.ShowGlobalSettings(); });
    menu.AddSeparator();
    AddHelpItems(menu);
    Show(menu);
}

void CEditorMenus::AddSkinItems(IMenu& menu) {
    const bool usesGlobalSkin = parts_.core.GetRecord().GetSkinChoice().usesGlobalSkin;
    AddCommand(menu, "Set Preset Skin...", [this] { parts_.skins.SetPresetSkin(); });
    const auto useGlobalSkin = [this] { parts_.skins.UseGlobalSkin(); };
    // While the global skin is in use the item is checked and disabled, as choosing it again would
    // change nothing.
    menu.SetItemChecked(AddCommand(menu, "Use Global Skin", useGlobalSkin, !usesGlobalSkin),
                        usesGlobalSkin);
}

void CEditorMenus::AddHelpItems(IMenu& menu) {
    CEditorActions& actions = parts_.actions;
    const IAudioPluginDataPath* paths = parts_.core.GetPlugin().dataPath;
    // The entry is left out both when the plug-in names no paths and when the manual is not on the
    // disk.
    if (paths && System::FileExists(paths->GetManualFilePath()))
        menu.AddAction(&actions.userManual, false);
    menu.AddAction(&actions.checkForUpdates, false);
    AddCommand(menu, "Get More Skins", [this] { parts_.editor.OpenSkinsPage(); });
    menu.AddSeparator();
    if (paths && System::FileExists(paths->GetLegalFolderPath()))
        menu.AddAction(&actions.legalInformation, false);
    menu.AddAction(&actions.about, false);
}

// The presets menu

void CEditorMenus::OpenPresetsMenu() {
    GUI::CPopupMenu menu;
    BuildPresetsMenu(menu);
    Show(menu);
}

void CEditorMenus::BuildPresetsMenu(IMenu& menu) {
    IPresetsManager* manager = parts_.core.GetPlugin().presetsManager;
    if (!manager) return;
    // Must come before the counts are read and the folders walked, or the menu would show the
    // user's presets as they were before.
    manager->RefreshUserPresets();
    CPresets& factoryPresets = manager->GetFactoryPresets();
    CPresets& userPresets = manager->GetUserPresets();
    // Factory presets get a sub-menu, while the user's go straight into this menu. With 0 factory
    // and 3 user presets only those 3 are listed; with 0 and 0 the placeholder stands in.
    if (factoryPresets.GetCount() > 0)
        AddFolder(menu, manager->GetFactoryPresetsFolder(), factoryPresets);
    else if (userPresets.GetCount() == 0)
        AddPlaceholder(menu);
    AddFolderItems(menu, manager->GetUserPresetsFolder(), userPresets);
    menu.AddSeparator();
    if (parts_.core.GetPlugin().pluginState) AddPresetCommands(menu);
}

void CEditorMenus::AddPresetCommands(IMenu& menu) {
    CEditorActions& actions = parts_.actions;
    menu.AddAction(&actions.loadPreset, false);
    menu.AddAction(&actions.savePreset, false);
    menu.AddSeparator();
    menu.AddAction(&actions.copy, false);
    menu.AddAction(&actions.paste, false);
    menu.AddSeparator();
    menu.AddAction(&actions.saveAsDefault, false);
    menu.AddAction(&actions.resetDefault, false);
}

void CEditorMenus::AddFolder(IMenu& menu, CFolder& folder, CPresets& presets) {
    IMenu& subMenu = AddSubMenu(menu, folder.GetName());
    if (folder.GetSubFolders().GetCount() == 0 && folder.GetItems().GetCount() == 0)
        AddPlaceholder(subMenu);
    AddFolderItems(subMenu, folder, presets);
}

// Sub-folders come before the folder's own presets. The items are positions in one flat list, so
// the same presets are passed down through every level.
void CEditorMenus::AddFolderItems(IMenu& menu, CFolder& folder, CPresets& presets) {
    for (int i = 0; i < folder.GetSubFolders().GetCount(); ++i)
        AddFolder(menu, folder.GetSubFolders().GetItem(i), presets);
    for (int i = 0; i < folder.GetItems().GetCount(); ++i) {
        const int position = folder.GetItems().GetItem(i);
        // A folder may hold a position past the end of the list: with 5 presets, 4 is shown and 5
        // is skipped. The command tests again when it runs, and it holds the list by reference, so
        // the list has to outlive the open menu.
        if (position >= presets.GetCount()) continue;
        // By its position: a call that runs while the menu is open may list the presets again.
        AddCommand(menu, presets.GetItem(position).GetName(), [this, &presets, position] {
            if (position < presets.GetCount()) parts_.presets.Load(presets.GetItem(position));
        });
    }
}

void CEditorMenus::Show(GUI::CPopupMenu& menu) {
    menu.Show(&parts_.core.GetSkinWindow(), GUI::GetMouseScreenPosition());
}

} // namespace Vantor::Audio::Plugin
