#pragma once

#include "foundation/Core/events/IEventProvider.h"

namespace Vantor::Serialization {

/// Undo and redo of an object's saved states.
class IHistoryManager {
public:
    virtual ~IHistoryManager() = default;
    virtual bool CanRedo() const = 0;
    virtual bool CanUndo() const = 0;
    virtual void Redo() = 0;
    virtual void Undo() = 0;
    /// Makes the present state a new step, unless nothing changed. What could be redone is gone.
    virtual void SaveState() = 0;
    /// Takes the present state into the current step.
    virtual void UpdateState() = 0;
    virtual void Clear() = 0;
    virtual Core::IEventProvider& GetCanRedoChangedEvent() = 0;
    virtual Core::IEventProvider& GetCanUndoChangedEvent() = 0;
};

} // namespace Vantor::Serialization
