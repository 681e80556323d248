/*
 * Ties the skin window, the stored record and the plug-in's objects together through listeners. A
 * change in the skin is collected into the window's record, may mark the preset as modified and is
 * passed on as a state change; the start of a gesture lets the undo history catch up, and its
 * committed end sets the mark. Changes of the plug-in's model run the other way, into commands of
 * the skin window. Connect exchanges the plug-in's side, where any object may be null.
 */
#include "plugin_gui/CEditorCore.h"

#include "foundation/Serialization/history/IHistoryManager.h"
#include "foundation/System/threads/Invoke.h"
#include "plugin/MIDI/IMIDIController.h"
#include "plugin/model/IAudioPluginModel.h"
#include "plugin/presets/IPresetsManager.h"
#include "plugin/settings/FolderPaths.h"
#include "plugin/settings/IAudioPluginDefaultSettings.h"

#include <utility>

namespace Vantor::Audio::Plugin {

// The order of the members matters: record_ borrows the values of skinWindow_, and
// presetNameRefresh_ takes its timer from hostWidget_, so each has to be declared after what it
// uses.
CEditorCore::CEditorCore()
    : record_(GetPluginDataFolderPath().GetString(), skinWindow_.GetRecord()),
      presetNameRefresh_(hostWidget_.GetTimerProvider(), &refreshPresetName_, false),
      presetNameListener_(&presetNameRefresh_, &Core::ICommand::Execute),
      modelStateListener_(&skinWindow_.GetModelStateCommand(), &Core::ICommand::Execute),
      modelTrackedStateListener_(&skinWindow_.GetTrackedChangeCommand(), &Core::ICommand::Execute) {
    skinStateListener_.ListenTo(&skinWindow_.GetStateChangedEvent());
    gestureListener_.ListenTo(&skinWindow_.GetSkinUI().GetBeginCaptureEvent());
    committedListener_.ListenTo(&skinWindow_.GetTrackedChangeCommittedEvent());
}

void CEditorCore::Connect(const IPluginGUIConnections* connections) {
    plugin_.CopyFrom(connections);
    skinWindow_.SetHistoryManager(plugin_.historyManager);

    const IAudioPluginModel* model = plugin_.pluginModel;
    modelStateListener_.ListenTo(model ? &model->GetStateChangedEvent() : nullptr);
    modelTrackedStateListener_.ListenTo(model ? &model->GetTrackedStateChangedEvent() : nullptr);

    // The proxy is built on the former controller's message, so it goes even when the new
    // connections bring no controller.
    lastMIDIMessage_.reset();
    if (plugin_.midiController) {
        lastMIDIMessage_ = std::make_unique<CConstMIDICCMessageTimerProxy>(
            plugin_.midiController->GetLastMessage(), *skinWindow_.GetTimerProvider());
    }

    const IPresetsManager* presets = plugin_.presetsManager;
    presetNameListener_.ListenTo(presets ? &presets->GetPresetNameChangedEvent() : nullptr);
    // The event tells of later changes; the name of the preset that is already loaded has to be
    // fetched here.
    RefreshPresetName();

    if (plugin_.defaultSettings)
        record_.SetSkinFile(plugin_.defaultSettings->GetSkinFile().GetString());
}

// The skin's state

void CEditorCore::NotifyStateChanged() {
    // The same two commands that the listeners run for the model's own events.
    skinWindow_.GetModelStateCommand().Execute();
    skinWindow_.GetTrackedChangeCommand().Execute();
}

void CEditorCore::OnSkinStateChanged() {
    // Collected before anyone is told, so that a listener that saves at once finds the new values
    // in the record.
    skinWindow_.CollectState();
    if (skinWindow_.IsEdited()) SetModified(true);
    stateChangedEvent_.Notify();
}

void CEditorCore::OnTrackedChangeCommitted() {
    SetModified(true);
    if (!IsParamCaptured()) AnnounceEdit();
}

/// Then the gesture is one on a parameter, which tells the host itself. It ends after the skin's.
bool CEditorCore::IsParamCaptured() const {
    // Null parameters end the loop at its first test and count as none captured.
    const auto* params = plugin_.inputParams;
    for (int i = 0; params && i < params->GetCount(); ++i)
        if (params->GetItem(i).IsCaptured()) return true;
    return false;
}

void CEditorCore::AnnounceEdit() {
    System::Post(GetInvoker(), [this] { editedEvent_.Notify(); });
}

// The preset

void CEditorCore::SetModified(bool isModified) {
    record_.SetModified(isModified);
    // Compares with the record, not with the argument, since another thread may have loaded a
    // state in between.
    RefreshModified();
}

void CEditorCore::RefreshModified() {
    const bool isModified = record_.IsModified();
    // With false shown and true recorded, the exchange stores true, returns false and the event
    // fires; a second call gets true back and stays silent. Listeners already see the new value.
    if (std::exchange(isModified_, isModified) != isModified) modifiedChangedEvent_.Notify();
}

void CEditorCore::RefreshPresetName() {
    if (!plugin_.presetsManager) return;
    const std::string name = plugin_.presetsManager->GetCurrentPresetName().GetString();
    if (std::exchange(presetName_, name) != name) presetNameChangedEvent_.Notify();
}

// The history

void CEditorCore::UpdateHistory() {
    if (plugin_.historyManager) plugin_.historyManager->UpdateState();
}

void CEditorCore::TakeHistorySnapshot() {
    if (plugin_.historyManager) plugin_.historyManager->SaveState();
    // Told even without a history, for the host keeps its own account of edits.
    AnnounceEdit();
}

void CEditorCore::CommitEdit() {
    // The mark comes first because it is part of the state that is saved; a snapshot taken before
    // it would lack it.
    SetModified(true);
    TakeHistorySnapshot();
}

} // namespace Vantor::Audio::Plugin
