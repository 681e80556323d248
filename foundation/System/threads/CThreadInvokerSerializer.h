#pragma once

#include "foundation/Core/IRefreshTime.h"
#include "foundation/System/threads/IThreadInvoker.h"
#include "foundation/System/timers/ITimerProvider.h"

#include <memory>

namespace Vantor::System {

/// Collects posted commands from any thread and runs them in one batch at each tick of a timer;
/// commands that somebody waits for go to the wrapped invoker at once. Stop it before it is
/// destroyed; one of its own commands may do both.
class CThreadInvokerSerializer : public IThreadInvoker,
                                 public Core::ICommand,
                                 public Core::IRefreshTime {
public:
    CThreadInvokerSerializer(IThreadInvoker* invoker, ITimerProvider* timers, int refreshMs);
    /// What is still queued never runs.
    ~CThreadInvokerSerializer() override;

    void Start();
    void Stop();
    /// Drops what is queued, once a batch that runs on another thread has ended.
    void DiscardPending();

    bool InvokeSync(Core::ICommand* command, bool owned) override;
    bool InvokeAsync(Core::ICommand* command, bool owned) override;
    /// A tick. Runs also what is posted meanwhile, for a few rounds, but nothing after a Stop.
    void Execute() override;

    void SetRefreshTime(int ms) override;
    int GetRefreshTime() const override { return refreshTime_; }

private:
    struct CQueue;

    const std::shared_ptr<CQueue> queue_; // shared with the batch that runs
    ITimerProvider* const timers_;
    IThreadInvoker* const invoker_;
    int refreshTime_;
};

} // namespace Vantor::System
