/*
 * Opens the editor of the plug-in in a host window and measures the wait for its pixels, the
 * memory it leaves behind, its use of the processor at rest and its effect on an audio thread.
 * Most of it goes through OpenAndClose, which takes an effect that is already loaded. The main
 * function prepares an empty home folder and a virtual screen before a benchmark runs, and both
 * last until the end.
 */
#include "tests/Noise.h"
#include "tests/TemporaryFolder.h"
#include "tests/platform/appkit/VirtualScreen.h"
#include "tools/vsthost/CEditorWindow.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <sys/resource.h>

#include <ctime>
#include <thread>

// What the editor of the stereo plug-in costs its host, on a screen of its own.
namespace {

using namespace std::chrono_literals;
using namespace VSTHost;
using Clock = std::chrono::steady_clock;

/// Opens the editor, waits for its first pixels and closes it. Returns the seconds of the wait.
double OpenAndClose(CHostedEffect& effect) {
    // Taken before the window is made, so that its creation counts as part of the wait.
    const Clock::time_point start = Clock::now();
    CEditorWindow window(effect);
    // The last pixel of the picture serves as the sign that the editor has painted: it is 0 until
    // then.
    do
        window.Idle();
    while (window.TakePicture().pixels.back() == 0);
    // The time is computed before the window is destroyed, so closing is not part of it.
    return std::chrono::duration<double>(Clock::now() - start).count();
}

void Open(benchmark::State& state) {
    CHostedEffect effect(PLUGIN);
    for (auto _ : state)
        state.SetIterationTime(OpenAndClose(effect));
}
// The first in a process also finds the screen and the fonts.
BENCHMARK(Open)->Name("OpenFirst")->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
// Benchmarks run in the order of their registration, so this one finds the process warmed up by
// OpenFirst.
BENCHMARK(Open)->Name("OpenAgain")->Iterations(50)->UseManualTime()->Unit(benchmark::kMillisecond);

double GetUsedBytes() {
    const struct mallinfo2 heap = mallinfo2();
    // Large blocks are mapped on their own and missing from the first number, so both are added.
    return static_cast<double>(heap.uordblks + heap.hblkhd);
}

void KeptMemory(benchmark::State& state) {
    CHostedEffect effect(PLUGIN);
    for (int i = 0; i < 10; ++i) // fills the caches of the libraries
        OpenAndClose(effect);
    const double before = GetUsedBytes();
    for (auto _ : state)
        OpenAndClose(effect);
    // The sum over 50 openings: 100 bytes kept by each would show as 5000.
    state.counters["bytes"] = GetUsedBytes() - before;
}
BENCHMARK(KeptMemory)->Iterations(50)->Unit(benchmark::kMillisecond);

void StandStill(benchmark::State& state) {
    constexpr auto kTime = 3s;
    CHostedEffect effect(PLUGIN);
    CEditorWindow window(effect);
    // Lets the work of opening pass before the clock is read.
    window.Run(500ms);
    const std::clock_t start = std::clock();
    for (auto _ : state)
        window.Run(kTime);
    // The clock counts processor time of all threads of the process: 30 ms of it within the 3
    // seconds give 1 percent.
    state.counters["percent_of_core"] =
        100.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / kTime.count();
}
BENCHMARK(StandStill)->Iterations(1)->Unit(benchmark::kMillisecond);

long CountWaitsOfThisThread() {
    rusage usage;
    // Counts for the calling thread alone, so the audio thread has to call this itself. The field
    // holds the times it gave up the processor by itself, as when it waits for a lock.
    getrusage(RUSAGE_THREAD, &usage);
    return usage.ru_nvcsw;
}

/// The audio thread runs block after block, with automation, while the editor comes and goes.
void AudioMeanwhile(benchmark::State& state) {
    constexpr int kFrames = 512;
    CHostedEffect effect(PLUGIN);
    effect.Resume(48000, kFrames);
    const int depth = effect.FindParameter("Depth");
    OpenAndClose(effect);

    long blocks = 0;
    long waits = 0;
    std::jthread audio([&](std::stop_token token) {
        std::vector<float> input = MakeNoise(kFrames);
        std::vector<float> output(2 * kFrames);
        float* inputs[] = {input.data(), input.data()};
        float* outputs[] = {&output[0], &output[kFrames]};
        for (; !token.stop_requested(); ++blocks) {
            const long before = CountWaitsOfThisThread();
            // Alternates between 0 and 1, so that every block brings a changed value.
            effect.SetParameter(depth, static_cast<float>(blocks % 2));
            effect.Process(inputs, outputs, kFrames);
            waits += CountWaitsOfThisThread() - before;
            // Sleeping is a wait too, so it comes after the count is taken.
            std::this_thread::sleep_for(1ms);
        }
    });
    for (auto _ : state)
        OpenAndClose(effect);
    // Replacing the thread asks it to stop and joins it. After that both counters can be read
    // without a lock.
    audio = {};
    state.counters["blocks"] = static_cast<double>(blocks);
    state.counters["waits"] = static_cast<double>(waits);
}
BENCHMARK(AudioMeanwhile)->Iterations(50)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv) {
    const TemporaryFolder home;
    // Set before the screen and the plug-in exist, so that they find this folder if they look for
    // a home.
    setenv("HOME", home.c_str(), true);
    const VirtualScreen screen;
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
