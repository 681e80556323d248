#pragma once

#include "foundation/System/threads/IThreadInvoker.h"

#include <utility>

// Run a lambda on the thread of an invoker.

namespace Vantor::System {

template <class Function>
class TFunctionCommand : public Core::ICommand {
public:
    explicit TFunctionCommand(Function function) : function_(std::move(function)) {}
    void Execute() override { function_(); }

private:
    Function function_;
};

template <class Function>
bool InvokeAndWait(IThreadInvoker& invoker, Function function) {
    TFunctionCommand command(std::move(function));
    return invoker.InvokeSync(&command, false);
}

/// What the function refers to must still be there when its turn comes.
template <class Function>
bool Post(IThreadInvoker& invoker, Function function) {
    return invoker.InvokeAsync(new TFunctionCommand(std::move(function)), true);
}

} // namespace Vantor::System
