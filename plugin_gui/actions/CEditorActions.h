#pragma once

#include "datamodel/Objects/captured/ActionWrappers.h"
#include "plugin_gui/actions/CPresetCommands.h"
#include "plugin_gui/actions/CUndoCommands.h"

#include <optional>

namespace Vantor::Audio::Plugin {

class CAudioPluginSkinGUI;
class CGUIConnections;

/// The editor's commands as actions for its menus and skins. Those that may replace the skin, or
/// open a menu that may, run after the event that asks for them.
struct CEditorActions {
    template <class Owner>
    using TNow = DataModel::Objects::TActionWrapper<Owner>;
    template <class Owner>
    using TLater = DataModel::Objects::TConstAsyncActionWrapper<Owner>;

    CEditorActions(CAudioPluginSkinGUI& editor, CPresetCommands& presets, CEditorCore& core);

    /// With an empty record before the plug-in goes.
    void Connect(const CGUIConnections& plugin);

    TLater<CAudioPluginSkinGUI> openMenu;
    TLater<CAudioPluginSkinGUI> openPresetsMenu;
    TLater<CAudioPluginSkinGUI> about;
    TNow<CAudioPluginSkinGUI> userManual;
    TNow<CAudioPluginSkinGUI> checkForUpdates;
    TNow<CAudioPluginSkinGUI> legalInformation;

    TLater<CPresetCommands> loadPreset;
    TLater<CPresetCommands> nextPreset;
    TLater<CPresetCommands> previousPreset;
    TNow<CPresetCommands> savePreset;
    TNow<CPresetCommands> saveAsDefault;
    TNow<CPresetCommands> resetDefault;
    TNow<CPresetCommands> resetMIDISettings;
    TNow<CPresetCommands> copy;
    TNow<CPresetCommands> paste;

    // While the plug-in has a history.
    std::optional<CUndoCommands> history;
    std::optional<TLater<CUndoCommands>> undo;
    std::optional<TLater<CUndoCommands>> redo;

private:
    CEditorCore& core_;
};

} // namespace Vantor::Audio::Plugin
