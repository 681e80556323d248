#pragma once

#include "foundation/System/threads/IThreadInvoker.h"
#include "foundation/System/timers/ITimerProvider.h"

#include <map>

namespace Vantor::System {

/// Timers that are measured on one thread (the source) and run on another (the target). A slow
/// target does not pile up ticks: as long as one waits there the next ones are dropped, except for
/// every seventeenth. Used, and destroyed, on the target thread; a tick that arrives there after
/// its timer was removed does nothing.
class CTimerWithThreadSynchronization : public ITimerProvider {
public:
    CTimerWithThreadSynchronization(ITimerProvider* source, IThreadInvoker* target)
        : source_(source), target_(target) {}
    ~CTimerWithThreadSynchronization() override;

    void AddTimer(int periodMs, Core::ICommand* command) override;
    void RemoveTimer(Core::ICommand* command, bool destroy) override;

private:
    class CDelivery;
    class CThreadSyncCommandAdapter;

    ITimerProvider* const source_;
    IThreadInvoker* const target_;
    std::map<Core::ICommand*, CThreadSyncCommandAdapter*> adapters_;
};

} // namespace Vantor::System
