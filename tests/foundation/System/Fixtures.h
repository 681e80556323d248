/*
 * Replaces timers and threads in tests, so that queued or timed work waits until the test asks for
 * it. Commands wrap a lambda, go to the manual timers or the manual invoker, and run on the
 * caller's own thread through Tick, RunAll or InvokeSync.
 */
#pragma once

#include "foundation/Core/TOwnership.h"
#include "foundation/System/threads/IThreadInvoker.h"
#include "foundation/System/timers/ITimerProvider.h"

#include <functional>
#include <list>
#include <map>
#include <utility>

namespace Vantor::System {

class CLambda : public Core::ICommand {
public:
    explicit CLambda(std::function<void()> function) : function_(std::move(function)) {}
    void Execute() override { function_(); }

private:
    const std::function<void()> function_;
};

/// Timers that tick when the test says so.
class CManualTimers : public ITimerProvider {
public:
    void AddTimer(int periodMs, Core::ICommand* command) override { periods[command] = periodMs; }
    void RemoveTimer(Core::ICommand* command, bool destroy) override {
        periods.erase(command);
        if (destroy) delete command;
    }

    void Tick(int count = 1) {
        while (count-- > 0) {
            // Works on a copy because a command may add or remove timers while it runs. One added
            // now waits for the next tick, and the check below passes over one already removed.
            // Periods play no part.
            const auto timers = periods;
            for (const auto& [command, period] : timers)
                if (periods.contains(command)) command->Execute();
        }
    }

    std::map<Core::ICommand*, int> periods;
};

/// A thread that gets on with its work when the test says so.
class CManualInvoker : public IThreadInvoker {
public:
    bool InvokeSync(Core::ICommand* command, bool owned) override {
        const Core::TOwnership<Core::ICommand> holder(command, owned);
        command->Execute();
        return true;
    }
    bool InvokeAsync(Core::ICommand* command, bool owned) override {
        queue.emplace_back(command, owned);
        return true;
    }

    void RunAll() {
        // An entry leaves the queue only after its run, so what the command queues meanwhile is
        // still run by this call.
        for (; !queue.empty(); queue.pop_front())
            queue.front()->Execute();
    }

    std::list<Core::TOwnership<Core::ICommand>> queue;
};

} // namespace Vantor::System
