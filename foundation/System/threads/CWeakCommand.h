#pragma once

#include "foundation/Core/events/ICommand.h"

#include <memory>
#include <utility>

namespace Vantor::System {

/// Posted in place of a command whose owner may be gone before its turn: then it does nothing.
class CWeakCommand : public Core::ICommand {
public:
    explicit CWeakCommand(std::weak_ptr<Core::ICommand> command) : command_(std::move(command)) {}

    void Execute() override {
        if (const auto command = command_.lock()) command->Execute();
    }

private:
    const std::weak_ptr<Core::ICommand> command_;
};

} // namespace Vantor::System
