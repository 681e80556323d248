#pragma once

#include "foundation/Core/events/ICommand.h"

namespace Vantor::System {

/// Runs commands periodically on the thread it stands for. Never owns a timer's command: whoever
/// adds a timer removes it before the command dies.
class ITimerProvider {
public:
    virtual void AddTimer(int periodMs, Core::ICommand* command) = 0;
    /// Deletes the command when asked, whether or not it had a timer.
    virtual void RemoveTimer(Core::ICommand* command, bool destroy) = 0;
    virtual ~ITimerProvider() = default;
};

} // namespace Vantor::System
