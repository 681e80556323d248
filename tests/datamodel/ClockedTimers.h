#pragma once

#include "platform/system/ManualClock.h"
#include "tests/foundation/System/Fixtures.h"

#include <map>

namespace Vantor::DataModel {

/// Timers that run at their periods on a clock that the test moves. Create it before the objects
/// that read the clock.
class CClockedTimers : public System::CManualTimers {
public:
    void AddTimer(int periodMs, Core::ICommand* command) override {
        CManualTimers::AddTimer(periodMs, command);
        elapsed_[command] = 0;
    }

    void Advance(int milliseconds) {
        for (; milliseconds > 0; --milliseconds) {
            clock_.AdvanceMilliseconds(1);
            RunDueTimers();
        }
    }

    /// Lets time pass without a timer, as when the machine sleeps.
    void Wait(uint64_t milliseconds) { clock_.AdvanceMilliseconds(milliseconds); }

    int GetCount() const { return static_cast<int>(periods.size()); }

private:
    void RunDueTimers() {
        for (const auto& [command, unused] : std::map(periods)) {
            const auto timer = periods.find(command); // an earlier one may have removed it
            if (timer == periods.end() || ++elapsed_[command] < timer->second) continue;
            elapsed_[command] = 0;
            command->Execute();
        }
    }

    platform::CManualClock clock_;
    std::map<Core::ICommand*, int> elapsed_;
};

} // namespace Vantor::DataModel
