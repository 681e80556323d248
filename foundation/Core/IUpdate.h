#pragma once

namespace Vantor::Core {

/// Something that re-reads its source on request and announces the result through its own events.
/// A TCommand<IUpdate> connected to the source's events keeps it up to date.
class IUpdate {
public:
    virtual void Update() = 0;
    virtual ~IUpdate() = default;
};

} // namespace Vantor::Core
