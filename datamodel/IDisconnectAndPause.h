#pragma once

#include "foundation/Core/IConnect.h"

namespace Vantor::DataModel {

/// A binding between objects that carries nothing while it is paused. Whoever keeps it disconnects
/// it before those objects die.
class IDisconnectAndPause : public virtual Core::IDisconnect {
public:
    /// Resuming brings the bound objects up to date.
    virtual void Pause(bool isPaused) = 0;
};

} // namespace Vantor::DataModel
