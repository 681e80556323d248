/*
 * Binds the entries of menus and skins to methods of the editor, the preset commands and the undo
 * commands. Wrappers that are given the invoker run their method later through it, the others at
 * once. The constructor binds what lasts as long as the editor; Connect makes undo and redo anew
 * for each plug-in, since they depend on its history.
 */
#include "plugin_gui/actions/CEditorActions.h"

#include "plugin/editor/CGUIConnections.h"
#include "plugin_gui/CAudioPluginSkinGUI.h"

namespace Vantor::Audio::Plugin {

CEditorActions::CEditorActions(CAudioPluginSkinGUI& editor, CPresetCommands& presets,
                               CEditorCore& core)
    : openMenu(&core.GetInvoker(), &editor, &CAudioPluginSkinGUI::OpenMenu),
      openPresetsMenu(&core.GetInvoker(), &editor, &CAudioPluginSkinGUI::OpenPresetsMenu),
      about(&core.GetInvoker(), &editor, &CAudioPluginSkinGUI::ShowAbout),
      userManual(&editor, &CAudioPluginSkinGUI::OpenManual),
      checkForUpdates(&editor, &CAudioPluginSkinGUI::OpenWebsite),
      legalInformation(&editor, &CAudioPluginSkinGUI::OpenLegalInformation),
      loadPreset(&core.GetInvoker(), &presets, &CPresetCommands::LoadFromFile),
      nextPreset(&core.GetInvoker(), &presets, &CPresetCommands::LoadNext),
      previousPreset(&core.GetInvoker(), &presets, &CPresetCommands::LoadPrevious),
      savePreset(&presets, &CPresetCommands::SaveToFile),
      saveAsDefault(&presets, &CPresetCommands::SaveAsDefault),
      resetDefault(&presets, &CPresetCommands::ResetDefault),
      resetMIDISettings(&presets, &CPresetCommands::ResetMIDISettings),
      copy(&presets, &CPresetCommands::Copy),
      paste(&presets, &CPresetCommands::Paste, &CPresetCommands::CanPaste), core_(core) {
    openPresetsMenu.GetInfo().SetName("Presets");
    about.GetInfo().SetName("About");
    userManual.GetInfo().SetName("User Manual");
    checkForUpdates.GetInfo().SetName("Check for Updates");
    legalInformation.GetInfo().SetName("Legal Information");
    // The dots tell the user that a file dialog follows, as they do for saving.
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
    // Just the two actions that write a preset depend on this option; loading, copying and
    // resetting stay as they are.
    savePreset.SetEnabled(plugin.options[kStoresState]);
    saveAsDefault.SetEnabled(plugin.options[kStoresState]);

    // Undo and redo hold a pointer to the object inside history, so they go before it and are made
    // after it. This happens on each call, even for the same manager.
    redo.reset();
    undo.reset();
    history.reset();
    // All three stay empty then, so whoever uses them has to test them first.
    if (!plugin.historyManager) return;
    history.emplace(core_, *plugin.historyManager);
    // CanUndo gives the state of the action, and the event tells when to ask again; redo works
    // alike.
    undo.emplace(&core_.GetInvoker(), &*history, &CUndoCommands::Undo, &CUndoCommands::CanUndo,
                 &CUndoCommands::GetCanUndoChangedEvent);
    redo.emplace(&core_.GetInvoker(), &*history, &CUndoCommands::Redo, &CUndoCommands::CanRedo,
                 &CUndoCommands::GetCanRedoChangedEvent);
    undo->GetInfo().SetName("Undo");
    redo->GetInfo().SetName("Redo");
}

} // namespace Vantor::Audio::Plugin
