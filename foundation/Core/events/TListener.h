#pragma once

#include "foundation/Core/events/IEventProvider.h"
#include "foundation/Core/events/TCommand.h"

namespace Vantor::Core {

/// The reaction of an object to an event of another: a member that connects itself, moves to
/// another event and disconnects when it dies. The event must outlive the listener or be left
/// first.
template <class T>
class TListener {
public:
    TListener(T* target, void (T::*reaction)()) : command_(target, reaction) {}
    TListener(const TListener&) = delete;
    TListener& operator=(const TListener&) = delete;
    ~TListener() { ListenTo(nullptr); }

    /// Leaves the previous event. Null: listens to none.
    void ListenTo(IEventProvider* event) {
        if (event_) event_->DisconnectAll(&command_);
        event_ = event;
        if (event) event->Connect(&command_);
    }

private:
    TCommand<T> command_;
    IEventProvider* event_ = nullptr;
};

} // namespace Vantor::Core
