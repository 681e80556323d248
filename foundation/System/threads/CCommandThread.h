/*
 * Runs a command on a thread by passing the object itself to the thread function as its data.
 */
#pragma once

#include "foundation/Core/TOwnership.h"
#include "foundation/Core/events/ICommand.h"
#include "foundation/System/threads/CThread.h"

namespace Vantor::System {

/// A thread that executes one command and ends.
class CCommandThread : public CThread {
public:
    // The base is told not to start, because the thread could then reach command_ before it is
    // constructed.
    CCommandThread(Core::ICommand* command, bool owned, bool start)
        : CThread(Execute, this, false), command_(command, owned) {
        if (start) CThread::Start();
    }

private:
    static void Execute(void* thread) { static_cast<CCommandThread*>(thread)->command_->Execute(); }

    Core::TOwnership<Core::ICommand> command_;
};

} // namespace Vantor::System
