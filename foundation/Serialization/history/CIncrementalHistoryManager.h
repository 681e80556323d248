#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Serialization/ISerializable.h"
#include "foundation/Serialization/history/CIncrementalMemDataObject.h"
#include "foundation/Serialization/history/IHistoryManager.h"

#include <memory>
#include <vector>

namespace Vantor::Serialization {

/// The history of one object, which it does not own. The first state saved is the one that undoing
/// ends at, so save one before the first change. For one thread at a time.
class CIncrementalHistoryManager : public IHistoryManager {
public:
    /// Without a target every operation does nothing.
    explicit CIncrementalHistoryManager(ISerializable* target) : target_(target) {}
    ~CIncrementalHistoryManager() override { Clear(); }

    bool CanRedo() const override { return current_ + 1 < GetCount(); }
    bool CanUndo() const override { return current_ > 0; }
    void Redo() override;
    void Undo() override;
    void SaveState() override;
    void UpdateState() override;
    void Clear() override;
    Core::IEventProvider& GetCanRedoChangedEvent() override { return canRedoChanged_; }
    Core::IEventProvider& GetCanUndoChangedEvent() override { return canUndoChanged_; }
    Core::IEventProvider& GetStateSavedEvent() { return stateSaved_; }

    /// -1 sets no limit. Takes effect with the next states saved.
    void SetMaxStatesCount(int count) { maxCount_ = count; }
    /// Whether the target is handed only what changes (an incremental stream) or the whole state.
    void SetIncremental(bool isIncremental) { isIncremental_ = isIncremental; }

private:
    int GetCount() const { return static_cast<int>(states_.size()); }
    void Write(CIncrementalMemDataObject& state) const;
    void GoTo(int index);
    void DropOldest();
    void NotifyIfRedoChanged(bool couldRedo);
    void NotifyIfUndoChanged(bool couldUndo);

    ISerializable* target_;
    // Oldest first; each one's previous snapshot is the one before it.
    std::vector<std::unique_ptr<CIncrementalMemDataObject>> states_;
    int current_ = 0;
    int maxCount_ = -1;
    bool isIncremental_ = false;
    Core::CEventProvider canUndoChanged_;
    Core::CEventProvider canRedoChanged_;
    Core::CEventProvider stateSaved_;
};

} // namespace Vantor::Serialization
