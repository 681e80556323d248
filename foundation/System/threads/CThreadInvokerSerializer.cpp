#include "foundation/System/threads/CThreadInvokerSerializer.h"

#include "foundation/Core/CAutoLock.h"
#include "foundation/Core/TOwnership.h"
#include "foundation/System/threads/CCriticalSection.h"

#include <atomic>
#include <list>

namespace Vantor::System {

using Core::CAutoLock;

struct CThreadInvokerSerializer::CQueue {
    using CCommands = std::list<Core::TOwnership<Core::ICommand>>;

    CCommands TakeFirst() {
        const CAutoLock guard(lock);
        CCommands first;
        if (!commands.empty()) first.splice(first.begin(), commands, commands.begin());
        return first;
    }

    std::size_t GetCount() {
        const CAutoLock guard(lock);
        return commands.size();
    }

    std::atomic<bool> isStarted = false;
    CCriticalSection batchLock; // held while a batch runs
    CCriticalSection lock;      // guards the commands
    CCommands commands;
};

CThreadInvokerSerializer::CThreadInvokerSerializer(IThreadInvoker* invoker, ITimerProvider* timers,
                                                   int refreshMs)
    : queue_(std::make_shared<CQueue>()), timers_(timers), invoker_(invoker),
      refreshTime_(refreshMs) {}

CThreadInvokerSerializer::~CThreadInvokerSerializer() {
    queue_->isStarted = false;
    DiscardPending();
}

void CThreadInvokerSerializer::DiscardPending() {
    const CAutoLock batch(queue_->batchLock);
    while (!queue_->TakeFirst().empty()) {
    }
}

void CThreadInvokerSerializer::Start() {
    queue_->isStarted = true;
    timers_->AddTimer(refreshTime_, this);
}

void CThreadInvokerSerializer::Stop() {
    queue_->isStarted = false;
    timers_->RemoveTimer(this, false);
}

bool CThreadInvokerSerializer::InvokeSync(Core::ICommand* command, bool owned) {
    return invoker_->InvokeSync(command, owned);
}

bool CThreadInvokerSerializer::InvokeAsync(Core::ICommand* command, bool owned) {
    const CAutoLock lock(queue_->lock);
    queue_->commands.emplace_back(command, owned);
    return true;
}

void CThreadInvokerSerializer::Execute() {
    const std::shared_ptr<CQueue> queue = queue_; // a command may destroy this object
    const CAutoLock batch(queue->batchLock);
    // Where another thread answers each command with the next, the queue is never empty.
    constexpr int kMostRounds = 4;
    for (int round = 0; round < kMostRounds; ++round)
        for (std::size_t left = queue->GetCount(); left > 0 && queue->isStarted; --left) {
            const CQueue::CCommands first = queue->TakeFirst();
            if (first.empty()) return;
            first.front()->Execute();
        }
}

void CThreadInvokerSerializer::SetRefreshTime(int ms) {
    if (ms == refreshTime_) return;
    refreshTime_ = ms;
    if (!queue_->isStarted) return;
    Stop();
    Start();
}

} // namespace Vantor::System
