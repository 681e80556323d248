/*
 * Keeps a row of snapshots of one target and an index to the current one. SaveState compares the
 * target with the current snapshot and puts a new one behind it, while Undo and Redo move one
 * place and hand the target the state found there. Events are sent after the index has moved, so a
 * listener that asks sees the new position.
 */
#include "foundation/Serialization/history/CIncrementalHistoryManager.h"

#include <algorithm>

namespace Vantor::Serialization {

void CIncrementalHistoryManager::Undo() {
    if (!target_ || !CanUndo()) return;
    const bool couldRedo = CanRedo();
    GoTo(current_ - 1);
    NotifyIfUndoChanged(true);
    NotifyIfRedoChanged(couldRedo);
}

void CIncrementalHistoryManager::Redo() {
    if (!target_ || !CanRedo()) return;
    const bool couldUndo = CanUndo();
    GoTo(current_ + 1);
    NotifyIfRedoChanged(true);
    NotifyIfUndoChanged(couldUndo);
}

void CIncrementalHistoryManager::GoTo(int index) {
    const auto& from = *states_[current_];
    const auto& to = *states_[index];
    current_ = index;
    if (!isIncremental_) {
        target_->DeSerialize(to);
        return;
    }
    CIncrementalMemDataObject increment;
    // Works only between neighbours, so GoTo must not be called with an index more than one step
    // away.
    CIncrementalMemDataObject::MakeIncrement(from, to, increment);
    target_->DeSerialize(increment);
}

void CIncrementalHistoryManager::SaveState() {
    if (!target_) return;
    const bool couldRedo = CanRedo();
    const bool couldUndo = CanUndo();

    auto state = std::make_unique<CIncrementalMemDataObject>(
        states_.empty() ? nullptr : states_[current_].get());
    Write(*state);
    // Leaves before the redo states are cut, so saving without a change keeps them.
    if (state->IsUnchanged()) return;

    // With five states and current_ at 2, three stay and the new one gets index 3. The minimum
    // keeps an empty list from growing by a null pointer.
    states_.resize(std::min(GetCount(), current_ + 1));
    states_.push_back(std::move(state));
    current_ = GetCount() - 1;
    if (maxCount_ != -1 && GetCount() > maxCount_) DropOldest();

    stateSaved_.Notify();
    NotifyIfUndoChanged(couldUndo);
    NotifyIfRedoChanged(couldRedo);
}

void CIncrementalHistoryManager::UpdateState() {
    if (!target_) return;
    if (states_.empty()) return SaveState();
    // Rewritten in place because the next snapshot refers to this very object as its previous one.
    states_[current_]->Clear();
    Write(*states_[current_]);
}

void CIncrementalHistoryManager::Write(CIncrementalMemDataObject& state) const {
    target_->Serialize(state);
    state.ShareUnchanged();
}

void CIncrementalHistoryManager::DropOldest() {
    // The second state still points to the one about to be deleted.
    if (GetCount() > 1) states_[1]->ForgetPrevious();
    states_.erase(states_.begin());
    current_ = std::max(current_ - 1, 0);
}

void CIncrementalHistoryManager::Clear() {
    const bool couldRedo = CanRedo();
    const bool couldUndo = CanUndo();
    states_.clear();
    current_ = 0;
    NotifyIfRedoChanged(couldRedo);
    NotifyIfUndoChanged(couldUndo);
}

void CIncrementalHistoryManager::NotifyIfRedoChanged(bool couldRedo) {
    if (CanRedo() != couldRedo) canRedoChanged_.Notify();
}

void CIncrementalHistoryManager::NotifyIfUndoChanged(bool couldUndo) {
    if (CanUndo() != couldUndo) canUndoChanged_.Notify();
}

} // namespace Vantor::Serialization
