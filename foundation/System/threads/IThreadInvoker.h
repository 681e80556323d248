#pragma once

#include "foundation/Core/events/ICommand.h"

namespace Vantor::System {

/// Runs commands on the thread it stands for. Both operations may be called from any thread; an
/// owned command is deleted after it ran.
class IThreadInvoker {
public:
    /// Returns after the command ran. On the invoker's own thread it runs at once.
    virtual bool InvokeSync(Core::ICommand* command, bool owned) = 0;
    /// Returns at once; the command runs later, in the order of posting.
    virtual bool InvokeAsync(Core::ICommand* command, bool owned) = 0;
    virtual ~IThreadInvoker() = default;
};

} // namespace Vantor::System
