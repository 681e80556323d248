/*
 * Carries timer ticks from a source thread to a target thread. For each command the source
 * provider runs an adapter, which posts a weak command to the target; that one reaches the
 * delivery, which runs the caller's command. The adapter holds the lasting reference to the
 * delivery, so deleting the adapter turns ticks still queued into nothing. The delivery's atomic
 * flag tells the source thread whether a tick still waits.
 */
#include "foundation/System/timers/CTimerWithThreadSynchronization.h"

#include "foundation/System/threads/CWeakCommand.h"

#include <atomic>

namespace Vantor::System {

/// A timer as the target thread sees it: alive until the timer is removed.
class CTimerWithThreadSynchronization::CDelivery : public Core::ICommand {
public:
    explicit CDelivery(Core::ICommand* command) : command_(command) {}

    void Execute() override {
        // Cleared before the command runs, so that a tick arriving during a long command is
        // queued, not dropped.
        isWaiting = false;
        command_->Execute();
    }

    std::atomic<bool> isWaiting = false;

private:
    Core::ICommand* const command_;
};

/// A timer as the source thread sees it.
class CTimerWithThreadSynchronization::CThreadSyncCommandAdapter : public Core::ICommand {
public:
    CThreadSyncCommandAdapter(Core::ICommand* command, IThreadInvoker* target)
        : delivery_(std::make_shared<CDelivery>(command)), target_(target) {}

    void Execute() override {
        if (delivery_->isWaiting && skippedTicks_ < kMostSkippedTicks) {
            ++skippedTicks_;
            return;
        }
        skippedTicks_ = 0;
        // Set before posting: otherwise the target could run the delivery and clear the flag
        // first, and the late store would have ticks dropped although none waits.
        delivery_->isWaiting = true;
        target_->InvokeAsync(new CWeakCommand(delivery_), true);
    }

private:
    static constexpr int kMostSkippedTicks = 16;

    const std::shared_ptr<CDelivery> delivery_;
    IThreadInvoker* const target_;
    int skippedTicks_ = 0;
};

CTimerWithThreadSynchronization::~CTimerWithThreadSynchronization() {
    for (const auto& [command, adapter] : adapters_)
        source_->RemoveTimer(adapter, true);
}

void CTimerWithThreadSynchronization::AddTimer(int periodMs, Core::ICommand* command) {
    if (!command) return;
    auto& adapter = adapters_[command];
    // A command added again keeps its adapter, so there is still just one to remove.
    if (!adapter) adapter = new CThreadSyncCommandAdapter(command, target_);
    source_->AddTimer(periodMs, adapter);
}

void CTimerWithThreadSynchronization::RemoveTimer(Core::ICommand* command, bool destroy) {
    // The adapter goes first, as its delivery points to the command. An unknown command gives an
    // empty node and leaves the source alone.
    if (const auto node = adapters_.extract(command)) source_->RemoveTimer(node.mapped(), true);
    if (destroy) delete command;
}

} // namespace Vantor::System
