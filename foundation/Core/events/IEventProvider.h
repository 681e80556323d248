#pragma once

#include "foundation/Core/events/ICommand.h"

namespace Vantor::Core {

/// Where listeners connect. A provider never owns its listeners.
class IEventProvider {
public:
    virtual void Connect(ICommand* command) = 0;
    /// The same as Connect.
    void ConnectRef(ICommand* command) { Connect(command); }
    /// Undoes one connection. With destroy set the command is deleted, connected or not, and the
    /// caller's pointer becomes null.
    virtual void Disconnect(ICommand*& command, bool destroy) = 0;
    /// Undoes every connection of the command and leaves the command alone.
    virtual void DisconnectAll(const ICommand* command) = 0;
    virtual ~IEventProvider() = default;
};

class INotify {
public:
    virtual void Notify() = 0;
    virtual ~INotify() = default;
};

/// As IEventProvider, for listeners that take an argument.
template <class Argument>
class TIArgEventProvider {
public:
    using Command = TIArgCommand<Argument>;

    virtual void Connect(Command* command) = 0;
    /// The same as Connect.
    void ConnectRef(Command* command) { Connect(command); }
    /// Undoes every connection of the command, then deletes it when destroy is set.
    virtual void Disconnect(Command*& command, bool destroy) = 0;
    virtual void DisconnectAll(const Command* command) = 0;
    virtual ~TIArgEventProvider() = default;
};

template <class Argument>
class TIArgNotify {
public:
    virtual void Notify(Argument argument) = 0;
    virtual ~TIArgNotify() = default;
};

} // namespace Vantor::Core
