/*
 * Separates reading and observing an enabled state from setting it, so code given only the base
 * cannot call the setter.
 */
#pragma once

#include "foundation/Core/events/IEventProvider.h"

namespace Vantor::Core {

class IConstEnable {
public:
    virtual bool IsEnabled() const = 0;
    virtual IEventProvider& GetEnabledChangedEvent() const = 0;
    virtual ~IConstEnable() = default;
};

class IEnable : public virtual IConstEnable {
public:
    virtual void SetEnabled(bool isEnabled) = 0;
};

} // namespace Vantor::Core
