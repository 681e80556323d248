#include "foundation/Core/CEventProvider.h"
#include "foundation/Core/TCommand.h"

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

} // namespace
} // namespace Vantor::Core
