#pragma once

#include "foundation/Core/ICommand.h"
#include "foundation/System/ITimerProvider.h"
#include "platform/system/ManualClock.h"

#include <map>

namespace Vantor::DataModel {

/// Timers that run when the test says so, on a clock that moves with them. Create it before the
/// objects that read the clock.
class CManualTimers : public System::ITimerProvider {
public:
    void AddTimer(int periodMs, Core::ICommand* command) override {
        timers_[command] = {periodMs, 0};
    }

    void RemoveTimer(Core::ICommand* command, bool destroy) override {
        timers_.erase(command);
        if (destroy) delete command;
    }

    void Advance(int milliseconds) {
        for (; milliseconds > 0; --milliseconds) {
            clock_.AdvanceMilliseconds(1);
            RunDueTimers();
        }
    }

    /// Lets time pass without a timer, as when the machine sleeps.
    void Wait(uint64_t milliseconds) { clock_.AdvanceMilliseconds(milliseconds); }

    int GetCount() const { return static_cast<int>(timers_.size()); }

private:
    struct Timer {
        int period;
        int elapsed;
    };

    void RunDueTimers() {
        for (const auto& [command, unused] : std::map(timers_)) {
            const auto timer = timers_.find(command); // an earlier one may have removed it
            if (timer == timers_.end() || ++timer->second.elapsed < timer->second.period) continue;
            timer->second.elapsed = 0;
            command->Execute();
        }
    }

    platform::CManualClock clock_;
    std::map<Core::ICommand*, Timer> timers_;
};

} // namespace Vantor::DataModel
