#pragma once

#include "foundation/Serialization/history/IHistoryManager.h"

namespace Vantor::Audio::Plugin {

/// Undo and redo for a state that also changes between the steps, by automation for one. Each keeps
/// the state that it leaves, so the other gives that back. The history must outlive it; on the
/// editor's thread.
class CUndoCommands {
public:
    explicit CUndoCommands(Serialization::IHistoryManager& history) : history_(history) {}

    void Undo() {
        history_.UpdateState();
        history_.Undo();
    }
    void Redo() {
        history_.UpdateState();
        history_.Redo();
    }

    bool CanUndo() const { return history_.CanUndo(); }
    bool CanRedo() const { return history_.CanRedo(); }
    Core::IEventProvider& GetCanUndoChangedEvent() { return history_.GetCanUndoChangedEvent(); }
    Core::IEventProvider& GetCanRedoChangedEvent() { return history_.GetCanRedoChangedEvent(); }

private:
    Serialization::IHistoryManager& history_;
};

} // namespace Vantor::Audio::Plugin
