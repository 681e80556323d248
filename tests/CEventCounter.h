#pragma once

#include "foundation/Core/events/ICommand.h"

namespace Vantor {

/// Counts the notifications of the events that it is connected to.
struct CEventCounter : Core::ICommand {
    void Execute() override { ++count; }

    int count = 0;
};

} // namespace Vantor
