#pragma once

#include "SkinEngine/ui/window/CGUISkinWindow.h"
#include "foundation/System/timers/CTimerCommandAdapter.h"
#include "gui/widgets/CIsolationWidget.h"
#include "plugin/MIDI/CConstMIDICCMessageTimerProxy.h"
#include "plugin/editor/CGUIConnections.h"
#include "plugin_gui/CEditorRecord.h"

#include <memory>
#include <string>

namespace Vantor::Audio::Plugin {

/// What the parts of an editor share: its widgets, its record and its links to the plug-in. It
/// keeps them in step: what the user changes in the skin reaches the record, the mark of a modified
/// preset and the undo history. A member of the editor; on its thread, unless it says otherwise.
class CEditorCore {
public:
    CEditorCore();

    /// While the editor is closed. Null drops every link.
    void Connect(const IPluginGUIConnections* connections);
    const CGUIConnections& GetPlugin() const { return plugin_; }
    /// Null without a MIDI controller.
    const IConstMIDICCMessage* GetLastMIDIMessage() const { return lastMIDIMessage_.get(); }

    GUI::CIsolationWidget& GetHostWidget() { return hostWidget_; }
    AppEngine::CGUISkinWindow& GetSkinWindow() { return skinWindow_; }
    /// Any thread. Refuses calls while the editor is closed.
    System::IThreadInvoker& GetInvoker() { return *hostWidget_.GetThreadInvoker(); }
    /// Any thread may ask; false for all while the editor is closed.
    bool IsEditorThread() const { return hostWidget_.IsOwnerThread(); }

    /// Any thread.
    CEditorRecord& GetRecord() { return record_; }
    Core::CEventProvider& GetStateChangedEvent() { return stateChangedEvent_; }
    /// See IPluginGUI.
    Core::IEventProvider& GetEditedEvent() { return editedEvent_; }
    /// For an edit that makes no step of the history. Tells the host after the current event.
    void AnnounceEdit();
    Core::ICommand& GetAnnounceEditCommand() { return announceEditCommand_; }
    /// Has a change outside the skin count like one of its own. Any thread.
    Core::ICommand& GetStateChangedCommand() { return stateChangedCommand_; }

    // The preset as the skin shows it, which may lag behind what another thread has loaded.
    const char* GetPresetName() const { return presetName_.c_str(); }
    Core::IEventProvider& GetPresetNameChangedEvent() { return presetNameChangedEvent_; }
    bool IsModified() const { return isModified_; }
    Core::IEventProvider& GetModifiedChangedEvent() { return modifiedChangedEvent_; }
    void SetModified(bool isModified);
    void RefreshModified();
    void RefreshPresetName();

    /// Before every step, forward or back: what the host, a controller or a learner has changed
    /// since the last one is in no snapshot yet, and would be lost. Makes no step itself.
    void UpdateHistory();
    /// Ends a step that was no gesture in the skin, and announces it. At once, or the next update
    /// would take it for part of the step before.
    void TakeHistorySnapshot();
    /// The same for a change of the preset.
    void CommitEdit();

private:
    using CCommand = Core::TCommand<CEditorCore>;
    using CListener = Core::TListener<CEditorCore>;

    void NotifyStateChanged();
    void OnSkinStateChanged();
    void OnTrackedChangeCommitted();
    bool IsParamCaptured() const;

    CGUIConnections plugin_;
    std::string presetName_;
    bool isModified_ = false;
    Core::CEventProvider presetNameChangedEvent_;
    Core::CEventProvider modifiedChangedEvent_;
    Core::CEventProvider stateChangedEvent_;
    Core::CEventProvider editedEvent_;
    CCommand stateChangedCommand_{this, &CEditorCore::NotifyStateChanged};
    CCommand announceEditCommand_{this, &CEditorCore::AnnounceEdit};

    GUI::CIsolationWidget hostWidget_;
    AppEngine::CGUISkinWindow skinWindow_;
    CEditorRecord record_;
    std::unique_ptr<CConstMIDICCMessageTimerProxy> lastMIDIMessage_;
    CCommand refreshPresetName_{this, &CEditorCore::RefreshPresetName};
    System::CTimerCommandAdapter presetNameRefresh_;

    CListener skinStateListener_{this, &CEditorCore::OnSkinStateChanged};
    CListener gestureListener_{this, &CEditorCore::UpdateHistory};
    CListener committedListener_{this, &CEditorCore::OnTrackedChangeCommitted};
    Core::TListener<Core::ICommand> presetNameListener_;
    Core::TListener<Core::ICommand> modelStateListener_;
    Core::TListener<Core::ICommand> modelTrackedStateListener_;
};

} // namespace Vantor::Audio::Plugin
