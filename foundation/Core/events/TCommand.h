#pragma once

#include "foundation/Core/events/ICommand.h"

#include <type_traits>
#include <utility>

namespace Vantor::Core {

/// Binds an object and one of its member functions into a command, so that any class can be called
/// back without an interface of its own. Owns nothing: the target must outlive the command.
template <class Interface, class Target, class Function, class Result, class... Arguments>
class TMemberCommand : public Interface {
public:
    TMemberCommand(Target* target, Function function) : target_(target), function_(function) {}

    Result Execute(Arguments... arguments) override {
        return (target_->*function_)(std::forward<Arguments>(arguments)...);
    }

private:
    Target* target_;
    Function function_;
};

template <class T>
using TCommand = TMemberCommand<ICommand, T, void (T::*)(), void>;

template <class T>
using TConstCommand = TMemberCommand<ICommand, const T, void (T::*)() const, void>;

template <class T, class A>
using TArgCommand = TMemberCommand<TIArgCommand<A>, T, void (T::*)(A), void, A>;

template <class T, class A>
using TConstArgCommand = TMemberCommand<TIArgCommand<A>, const T, void (T::*)(A) const, void, A>;

template <class T, class R>
using TReturnCommand = TMemberCommand<TIReturnCommand<R>, T, R (T::*)(), R>;

template <class T, class R, class A>
using TArgReturnCommand = TMemberCommand<TIArgReturnCommand<R, A>, T, R (T::*)(A), R, A>;

template <class Command>
class TArgCommandWrapper;

/// A call with its argument: carries a new value to wherever the command is executed.
template <class Interface, class Target, class Function, class Argument>
class TArgCommandWrapper<TMemberCommand<Interface, Target, Function, void, Argument>>
    : public ICommand {
    using Command = TMemberCommand<Interface, Target, Function, void, Argument>;

public:
    TArgCommandWrapper(const Command& command, Argument argument)
        : command_(command), argument_(argument) {}

    void Execute() override { command_.Execute(argument_); }

private:
    Command command_;
    std::decay_t<Argument> argument_;
};

} // namespace Vantor::Core
