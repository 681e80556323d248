#pragma once

#include "foundation/Core/events/TCommand.h"
#include "foundation/System/threads/CWeakCommand.h"
#include "foundation/System/threads/IThreadInvoker.h"

namespace Vantor::System {

/// Lets a member function run later on an invoker's thread, once for each Execute, for what must
/// not happen while the event that asks for it is still being handled. Runs that are still due when
/// the command is destroyed do not happen.
template <class T>
class TAsyncCommand : public Core::ICommand {
public:
    TAsyncCommand(T* target, void (T::*function)(), IThreadInvoker* invoker)
        : command_(std::make_shared<Core::TCommand<T>>(target, function)), invoker_(invoker) {}

    void Execute() override { invoker_->InvokeAsync(new CWeakCommand(command_), true); }

private:
    const std::shared_ptr<Core::ICommand> command_;
    IThreadInvoker* const invoker_;
};

} // namespace Vantor::System
