#include "foundation/Core/CEventProvider.h"
#include "foundation/Core/TCommand.h"
#include "foundation/System/CMessageLoop.h"

#include <benchmark/benchmark.h>

#include <deque>

namespace Vantor::Core {
namespace {

struct Counter {
    void Count() { ++count; }
    int count = 0;
};

void NotifyHundredListeners(benchmark::State& state) {
    Counter counter;
    std::deque<TCommand<Counter>> listeners;
    CEventProvider event;
    for (int i = 0; i < 100; ++i)
        event.Connect(&listeners.emplace_back(&counter, &Counter::Count));
    for (auto _ : state)
        event.Notify();
    benchmark::DoNotOptimize(counter.count);
}
BENCHMARK(NotifyHundredListeners);

struct Signal {
    void Set() { event.Set(); }
    System::CWaitableEvent event{false};
};

/// There and back again: the command wakes the thread that posted it.
void PostCommandToMessageLoop(benchmark::State& state) {
    System::CMessageLoop loop;
    loop.Start();
    Signal signal;
    TCommand<Signal> command(&signal, &Signal::Set);
    for (auto _ : state) {
        loop.InvokeAsync(&command, false);
        signal.event.Wait(System::kForever);
    }
}
BENCHMARK(PostCommandToMessageLoop)->UseRealTime();

} // namespace
} // namespace Vantor::Core
