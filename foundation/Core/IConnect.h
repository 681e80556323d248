#pragma once

namespace Vantor::Core {

/// A link that can be broken. Registries keep these to tear all bindings down in one sweep.
class IDisconnect {
public:
    virtual void Disconnect() = 0;
    virtual ~IDisconnect() = default;
};

/// Something that can be bound to a T, as a control is to its parameter.
template <class T>
class TIConnect {
public:
    virtual void Connect(T& object) = 0;
    virtual ~TIConnect() = default;
};

} // namespace Vantor::Core
