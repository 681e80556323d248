#pragma once

#include "foundation/Core/values/IEnable.h"
#include "foundation/System/threads/CMTEventProvider.h"
#include "foundation/System/threads/CMessageLoop.h"
#include "foundation/System/timers/CTimerWithThreadSynchronization.h"

namespace Vantor::System {

/// Timers that run on the target thread but are measured on a thread of their own, so that they
/// keep their pace while the target's own timers are starved. Used, and destroyed, on the target
/// thread. Timers stay registered while it is disabled.
class CThreadedTimer : public ITimerProvider, public Core::IEnable {
public:
    CThreadedTimer(IThreadInvoker* target, bool isEnabled);
    ~CThreadedTimer() override;

    void AddTimer(int periodMs, Core::ICommand* command) override;
    void RemoveTimer(Core::ICommand* command, bool destroy) override;

    void SetEnabled(bool isEnabled) override;
    bool IsEnabled() const override { return isEnabled_; }
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }

private:
    CMessageLoop loop_;
    CTimerWithThreadSynchronization timer_;
    bool isEnabled_;
    mutable CMTEventProvider enabledChangedEvent_;
};

} // namespace Vantor::System
