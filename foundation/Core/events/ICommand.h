#pragma once

namespace Vantor::Core {

// A command is anything that can be called back: a listener, a timer tick, work for another thread,
// a menu entry. Whoever stores one takes it with an owned flag or says that it never owns it.

class ICommand {
public:
    virtual void Execute() = 0;
    virtual ~ICommand() = default;
};

template <class Argument>
class TIArgCommand {
public:
    virtual void Execute(Argument argument) = 0;
    virtual ~TIArgCommand() = default;
};

template <class Result>
class TIReturnCommand {
public:
    virtual Result Execute() = 0;
    virtual ~TIReturnCommand() = default;
};

template <class Result, class Argument>
class TIArgReturnCommand {
public:
    virtual Result Execute(Argument argument) = 0;
    virtual ~TIArgReturnCommand() = default;
};

} // namespace Vantor::Core
