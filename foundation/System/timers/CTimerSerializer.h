#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/CLifeGuard.h"
#include "foundation/Core/values/IEnable.h"
#include "foundation/System/timers/ITimerProvider.h"

#include <cstddef>
#include <vector>

namespace Vantor::System {

/// Runs any number of timers from one timer of another provider, whose period is the greatest
/// common divisor of theirs. Periods are multiples of 10 ms. Has no lock: use it on the thread on
/// which the other provider's ticks arrive, and remove its timers before it dies. One of
/// its own commands may destroy it.
class CTimerSerializer : public Core::ICommand, public ITimerProvider, public Core::IEnable {
public:
    explicit CTimerSerializer(ITimerProvider* provider) : provider_(provider) {}

    void AddTimer(int periodMs, Core::ICommand* command) override;
    void RemoveTimer(Core::ICommand* command, bool destroy) override;
    /// A tick of the other provider.
    void Execute() override;

    void SetEnabled(bool isEnabled) override;
    bool IsEnabled() const override { return isEnabled_; }
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }

    /// Moves all timers to another provider; they are enabled afterwards.
    void SetTimerProvider(ITimerProvider* provider);
    /// Every timer starts its period anew.
    void ResetCounters();

private:
    struct CEntry {
        Core::ICommand* command;
        int period;
        int elapsed = 0;
    };

    void SetBasePeriod(int period);

    Core::CLifeGuard life_;
    std::vector<CEntry> entries_;
    // The entries that the running tick has yet to visit. What it adds waits for the next one.
    size_t next_ = 0;
    size_t end_ = 0;
    int basePeriod_ = kNoPeriod;
    ITimerProvider* provider_;
    bool isEnabled_ = true;
    mutable Core::CEventProvider enabledChangedEvent_;

    static constexpr int kNoPeriod = -1;
};

} // namespace Vantor::System
