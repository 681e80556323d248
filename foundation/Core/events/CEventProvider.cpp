/*
 * Passes connections on to the listener list and runs the connected commands on notification,
 * unless disabled.
 */
#include "foundation/Core/events/CEventProvider.h"

#include <utility>

namespace Vantor::Core {

void CEventProvider::Connect(ICommand* command) {
    listeners_.Connect(command);
}

void CEventProvider::Disconnect(ICommand*& command, bool destroy) {
    if (!command) return;
    listeners_.Disconnect(command);
    if (destroy) delete std::exchange(command, nullptr);
}

void CEventProvider::DisconnectAll(const ICommand* command) {
    listeners_.DisconnectAll(command);
}

void CEventProvider::Notify() {
    // Read once per notification: a listener that disables the event does not stop the walk under
    // way.
    if (!isEnabled_) return;
    listeners_.ForEach(Listeners::ENesting::Finishes, [](ICommand& command) { command.Execute(); });
}

} // namespace Vantor::Core
