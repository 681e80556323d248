#pragma once

#include "foundation/Core/events/IEventProvider.h"

namespace Vantor::CoreUtilities {

/// Keeps a command connected to an event for as long as it lives. Owns neither.
class CCallbackHelper {
public:
    CCallbackHelper(Core::IEventProvider& provider, Core::ICommand* command)
        : provider_(provider), command_(command) {
        provider_.Connect(command_);
    }
    ~CCallbackHelper() { provider_.DisconnectAll(command_); }
    CCallbackHelper(const CCallbackHelper&) = delete;
    CCallbackHelper& operator=(const CCallbackHelper&) = delete;

private:
    Core::IEventProvider& provider_;
    Core::ICommand* command_;
};

} // namespace Vantor::CoreUtilities
