/*
 * Times the foundations: notifying listeners, waking a message loop, writing and reading XML, and
 * saving history. Commands bind an object to one of its methods and serve both as event listeners
 * and as messages to another thread. The serialization benchmarks share one list of named numbers,
 * which is written to a document, read back, or saved again after each change.
 */
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/Serialization/NamedValues.h"
#include "foundation/Serialization/VectorSerializers.h"
#include "foundation/Serialization/history/CIncrementalHistoryManager.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "foundation/System/threads/CMessageLoop.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

#include <deque>
#include <list>
#include <string>

namespace Vantor::Core {
namespace {

struct Counter {
    void Count() { ++count; }
    int count = 0;
};

void NotifyHundredListeners(benchmark::State& state) {
    Counter counter;
    // The event keeps pointers to the listeners. A deque leaves its elements in place as it grows
    // at the end, where a vector would move them and leave the pointers dangling.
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
        // The one command is posted again only after the wait has shown that it ran.
        loop.InvokeAsync(&command, false);
        signal.event.Wait(System::kForever);
    }
}
// This thread mostly sleeps while the other works, so its processor time would hide most of the
// round trip.
BENCHMARK(PostCommandToMessageLoop)->UseRealTime();

} // namespace
} // namespace Vantor::Core

namespace Vantor::Serialization {
namespace {

/// A state of named numbers, as the parameters of a plug-in are stored.
class CParameters : public ISerializable {
public:
    using Parameter = TSerializableNamedValue<double>;

    explicit CParameters(int count) {
        // Dividing by 3 gives two of every three values an endless fraction, such as 1 / 3, so
        // that printing and parsing handle long numbers.
        for (int i = 0; i < count; ++i)
            parameters.emplace_back(("parameter" + std::to_string(i)).c_str(), i / 3.0);
    }

    bool Serialize(IWriteDataStream& stream) const override {
        return stream.WriteObject("parameters", TStdContainerSerializer(parameters, "item"));
    }
    bool DeSerialize(const IReadDataStream& stream) override {
        // The names must be those that Serialize writes, or nothing is found.
        TStdContainerDeSerializer reader(parameters, "item");
        return stream.ReadObject("parameters", reader);
    }

    std::list<Parameter> parameters;
};

void PrintDocumentOf200Values(benchmark::State& state) {
    const CParameters parameters(200);
    for (auto _ : state) {
        // A new document each time, so filling it is timed along with printing.
        CXmlDataObject document("Preset");
        Core::CCharString text;
        parameters.Serialize(document);
        document.Print(text);
        benchmark::DoNotOptimize(text.GetLength());
    }
}
BENCHMARK(PrintDocumentOf200Values);

void ParseDocumentOf200Values(benchmark::State& state) {
    CParameters parameters(200);
    CXmlDataObject document("Preset");
    Core::CCharString text;
    parameters.Serialize(document);
    // Printed once, ahead of the loop: only parsing the text and reading the values back are
    // timed.
    document.Print(text);
    for (auto _ : state) {
        CXmlDataObject parsed("Preset");
        parsed.Parse(text, text.GetLength());
        if (!parameters.DeSerialize(parsed)) state.SkipWithError("not read");
    }
}
BENCHMARK(ParseDocumentOf200Values);

/// Tells how much memory each step keeps, too.
void SaveOneChangeOf2000Values(benchmark::State& state) {
    CParameters parameters(2000);
    CIncrementalHistoryManager history(&parameters);
    // The first save takes in the whole state. It comes before the memory is measured, so only
    // what later saves add is counted.
    history.SaveState();
    const auto before = mallinfo2().uordblks;
    double value = 0;
    for (auto _ : state) {
        // The falling value differs from the one before, so every save finds exactly one changed
        // item among the 2000.
        parameters.parameters.back() = {"changed", --value};
        history.SaveState();
    }
    state.counters["bytes"] =
        benchmark::Counter(mallinfo2().uordblks - before, benchmark::Counter::kAvgIterations);
}
// The history grows with each save, so the number of saves is fixed to keep runs comparable.
BENCHMARK(SaveOneChangeOf2000Values)->Iterations(1000);

} // namespace
} // namespace Vantor::Serialization
