#include "plugin_gui/actions/CEditorActions.h"

#include "plugin/editor/CGUIConnections.h"
#include "plugin_gui/CAudioPluginSkinGUI.h"

namespace Vantor::Audio::Plugin {

CEditorActions::CEditorActions(CAudioPluginSkinGUI& editor, CPresetCommands& presets,
                               System::IThreadInvoker& invoker)
    : openMenu(&invoker, &editor, &CAudioPluginSkinGUI::OpenMenu),
      openPresetsMenu(&invoker, &editor, &CAudioPluginSkinGUI::OpenPresetsMenu),
      about(&invoker, &editor, &CAudioPluginSkinGUI::ShowAbout),
      userManual(&editor, &CAudioPluginSkinGUI::OpenManual),
      checkForUpdates(&editor, &CAudioPluginSkinGUI::OpenWebsite),
      legalInformation(&editor, &CAudioPluginSkinGUI::OpenLegalInformation),
      loadPreset(&invoker, &presets, &CPresetCommands::LoadFromFile),
      nextPreset(&invoker, &presets, &CPresetCommands::LoadNext),
      previousPreset(&invoker, &presets, &CPresetCommands::LoadPrevious),
      savePreset(&presets, &CPresetCommands::SaveToFile),
      saveAsDefault(&presets, &CPresetCommands::SaveAsDefault),
      resetDefault(&presets, &CPresetCommands::ResetDefault),
      resetMIDISettings(&presets, &CPresetCommands::ResetMIDISettings),
      copy(&presets, &CPresetCommands::Copy),
      paste(&presets, &CPresetCommands::Paste, &CPresetCommands::CanPaste), invoker_(invoker) {
    openPresetsMenu.GetInfo().SetName("Presets");
    about.GetInfo().SetName("About");
    userManual.GetInfo().SetName("User Manual");
    checkForUpdates.GetInfo().SetName("Check for Updates");
    legalInformation.GetInfo().SetName("Legal Information");
    loadPreset.GetInfo().SetName("Load...");
    nextPreset.GetInfo().SetName("Next Preset");
    previousPreset.GetInfo().SetName("Previous Preset");
    savePreset.GetInfo().SetName("Save As...");
    saveAsDefault.GetInfo().SetName("Save As Default");
    resetDefault.GetInfo().SetName("Reset Default");
    copy.GetInfo().SetName("Copy");
    paste.GetInfo().SetName("Paste");
}

void CEditorActions::Connect(const CGUIConnections& plugin) {
    savePreset.SetEnabled(plugin.options[kStoresState]);
    saveAsDefault.SetEnabled(plugin.options[kStoresState]);

    redo.reset();
    undo.reset();
    history.reset();
    if (!plugin.historyManager) return;
    history.emplace(*plugin.historyManager);
    undo.emplace(&invoker_, &*history, &CUndoCommands::Undo, &CUndoCommands::CanUndo,
                 &CUndoCommands::GetCanUndoChangedEvent);
    redo.emplace(&invoker_, &*history, &CUndoCommands::Redo, &CUndoCommands::CanRedo,
                 &CUndoCommands::GetCanRedoChangedEvent);
    undo->GetInfo().SetName("Undo");
    redo->GetInfo().SetName("Redo");
}

} // namespace Vantor::Audio::Plugin
