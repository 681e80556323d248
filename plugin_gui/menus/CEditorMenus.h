#pragma once

#include "plugin/presets/IPresetsManager.h"

namespace Vantor::GUI {
class CPopupMenu;
class IMenu;
} // namespace Vantor::GUI

namespace Vantor::Audio::Plugin {

class CAudioPluginSkinGUI;
class CEditorCore;
class CPresetCommands;
class CSettingsWindows;
class CSkinChooser;
struct CEditorActions;

/// The editor's two menus. They are built anew each time, so they show what is there now. A member
/// of the editor, on its thread.
class CEditorMenus {
public:
    /// Whose commands the menus offer.
    struct CParts {
        CAudioPluginSkinGUI& editor;
        CEditorCore& core;
        CEditorActions& actions;
        CPresetCommands& presets;
        CSkinChooser& skins;
        CSettingsWindows& settings;
    };

    explicit CEditorMenus(const CParts& parts) : parts_(parts) {}

    // Both return when the chosen item has done its work.
    void OpenMenu();
    void OpenPresetsMenu();
    void BuildPresetsMenu(GUI::IMenu& menu);

private:
    using CFolder = IPresetsManager::CFolder;
    using CPresets = IPresetsManager::CPresets;

    void AddSkinItems(GUI::IMenu& menu);
    void AddHelpItems(GUI::IMenu& menu);
    void AddPresetCommands(GUI::IMenu& menu);
    void AddFolder(GUI::IMenu& menu, CFolder& folder, CPresets& presets);
    void AddFolderItems(GUI::IMenu& menu, CFolder& folder, CPresets& presets);
    void Show(GUI::CPopupMenu& menu);

    const CParts parts_;
};

} // namespace Vantor::Audio::Plugin
