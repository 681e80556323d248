#pragma once

#include "foundation/Core/events/IEventProvider.h"
#include "foundation/Core/events/TListenerList.h"

#include <utility>

namespace Vantor::Core {

/// An event that hands its listeners an argument; one thread at a time. A nested notification has
/// an argument of its own, so it replaces nothing: the listeners that follow hear of both.
template <class Argument>
class TArgEventProvider : public TIArgEventProvider<Argument>,
                          public virtual TIArgNotify<Argument> {
public:
    using Command = TIArgCommand<Argument>;

    void Connect(Command* command) override { listeners_.Connect(command); }
    void Disconnect(Command*& command, bool destroy) override {
        if (!command) return;
        listeners_.DisconnectAll(command);
        if (destroy) delete std::exchange(command, nullptr);
    }
    void DisconnectAll(const Command* command) override { listeners_.DisconnectAll(command); }

    void Notify(Argument argument) override {
        listeners_.ForEach(Listeners::ENesting::Repeats,
                           [&](Command& command) { command.Execute(argument); });
    }

private:
    using Listeners = TListenerList<Command>;

    Listeners listeners_;
};

} // namespace Vantor::Core
