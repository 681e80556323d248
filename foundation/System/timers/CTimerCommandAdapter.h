#pragma once

#include "foundation/Core/IRefreshTime.h"
#include "foundation/Core/TOwnership.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/System/timers/ITimerProvider.h"

#include <atomic>

namespace Vantor::System {

/// Makes one run of a command out of any number of executions between two ticks of a timer. Execute
/// may be called from any thread; the command runs on the timer's.
class CTimerCommandAdapter : public Core::ICommand, public Core::IRefreshTime {
public:
    CTimerCommandAdapter(ITimerProvider* provider, Core::ICommand* command, bool owned)
        : provider_(provider), command_(command, owned) {
        AddTimer();
    }
    ~CTimerCommandAdapter() override { provider_->RemoveTimer(tick_, true); }

    void Execute() override { isPending_ = true; }

    void SetRefreshTime(int ms) override {
        provider_->RemoveTimer(tick_, true);
        refreshTime_ = ms;
        AddTimer();
    }
    int GetRefreshTime() const override { return refreshTime_; }

private:
    void AddTimer() {
        tick_ = new Core::TCommand<CTimerCommandAdapter>(this, &CTimerCommandAdapter::OnTimer);
        provider_->AddTimer(refreshTime_, tick_);
    }
    void OnTimer() {
        if (isPending_.exchange(false)) command_->Execute();
    }

    std::atomic<bool> isPending_ = false;
    ITimerProvider* const provider_;
    const Core::TOwnership<Core::ICommand> command_;
    Core::ICommand* tick_ = nullptr;
    int refreshTime_ = 50;
};

} // namespace Vantor::System
