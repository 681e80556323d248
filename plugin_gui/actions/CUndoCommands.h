#pragma once

#include "foundation/Serialization/history/IHistoryManager.h"
#include "plugin_gui/CEditorCore.h"

namespace Vantor::Audio::Plugin {

/// Undo and redo for a state that also changes between the steps, by automation for one. Each keeps
/// the state that it leaves, so the other gives that back. What it is given must outlive it; on the
/// editor's thread.
class CUndoCommands {
public:
    CUndoCommands(CEditorCore& core, Serialization::IHistoryManager& history)
        : core_(core), history_(history) {}

    void Undo() { Go(&Serialization::IHistoryManager::Undo); }
    void Redo() { Go(&Serialization::IHistoryManager::Redo); }

    bool CanUndo() const { return history_.CanUndo(); }
    bool CanRedo() const { return history_.CanRedo(); }
    Core::IEventProvider& GetCanUndoChangedEvent() { return history_.GetCanUndoChangedEvent(); }
    Core::IEventProvider& GetCanRedoChangedEvent() { return history_.GetCanRedoChangedEvent(); }

private:
    void Go(void (Serialization::IHistoryManager::*step)()) {
        history_.UpdateState();
        (history_.*step)();
        core_.AnnounceEdit();
    }

    CEditorCore& core_;
    Serialization::IHistoryManager& history_;
};

} // namespace Vantor::Audio::Plugin
