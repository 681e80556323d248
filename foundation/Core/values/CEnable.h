/*
 * Holds a flag and notifies listeners from inside the setter when a call alters it.
 */
#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/values/IEnable.h"

namespace Vantor::Core {

/// The standard enable state: announces real changes only.
class CEnable : public IEnable {
public:
    explicit CEnable(bool isEnabled = true) : isEnabled_(isEnabled) {}

    bool IsEnabled() const override { return isEnabled_; }
    IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }
    void SetEnabled(bool isEnabled) override {
        if (isEnabled == isEnabled_) return;
        // Stored before notifying, so that listeners see the new state and one that sets it again
        // returns at the check.
        isEnabled_ = isEnabled;
        enabledChangedEvent_.Notify();
    }

private:
    bool isEnabled_;
    mutable CEventProvider enabledChangedEvent_;
};

} // namespace Vantor::Core
