/*
 * Measures the plug-in through its host interface and the bare filter next to it. FilterAlone and
 * PluginBlock get the same noise, sample rate and block sizes, so the difference of their times is
 * what the plug-in adds. The others time its saved state and its creation.
 */
#include "dsp/flanger/CStereoFlanger.h"
#include "tests/Noise.h"
#include "tests/dsp/Blocks.h"
#include "tools/vsthost/CHostedEffect.h"

#include <benchmark/benchmark.h>

// What the stereo plug-in costs its host: a block beside the same work by the filter alone, a
// project's state, and an instance.
namespace {

using namespace Vantor::Audio::DSP;
using VSTHost::CHostedEffect;

constexpr double kSampleRate = 48000;

void FilterAlone(benchmark::State& state) {
    const int samples = static_cast<int>(state.range());
    PluginsFilters::CStereoFlanger flanger;
    flanger.Initialize({.applyDefaults = true, .blockSize = samples}, kSampleRate);
    CBlock input({MakeNoise(samples, 1), MakeNoise(samples, 2)});
    CBlock output(2, samples);
    for (auto _ : state)
        flanger.Process({.inputs = input, .outputs = output, .samples = samples});
}
BENCHMARK(FilterAlone)->Arg(64)->Arg(512);

void PluginBlock(benchmark::State& state) {
    const int samples = static_cast<int>(state.range());
    CHostedEffect effect(PLUGIN);
    // The plug-in learns the rate and the block length here, before the first block.
    effect.Resume(kSampleRate, samples);
    CBlock input({MakeNoise(samples, 1), MakeNoise(samples, 2)});
    CBlock output(2, samples);
    // These point into the channels of the blocks, which must not be resized while the loop runs.
    float* inputs[] = {input.channels[0].data(), input.channels[1].data()};
    float* outputs[] = {output.channels[0].data(), output.channels[1].data()};
    for (auto _ : state)
        effect.Process(inputs, outputs, samples);
}
BENCHMARK(PluginBlock)->Arg(64)->Arg(512);

void GetChunk(benchmark::State& state) {
    CHostedEffect effect(PLUGIN);
    for (auto _ : state)
        benchmark::DoNotOptimize(effect.GetChunk());
}
BENCHMARK(GetChunk);

void SetChunk(benchmark::State& state) {
    CHostedEffect effect(PLUGIN);
    // Read once outside the loop, so that only the setting is timed.
    const std::string chunk = effect.GetChunk();
    for (auto _ : state)
        effect.SetChunk(chunk);
}
BENCHMARK(SetChunk);

void CreateAndClose(benchmark::State& state) {
    const CHostedEffect first(PLUGIN); // keeps the file loaded, as in a project with several
    // The effect leaves its scope on every pass, so one iteration holds both the creation and the
    // closing.
    for (auto _ : state)
        CHostedEffect effect(PLUGIN);
}
BENCHMARK(CreateAndClose)->UseRealTime();

} // namespace
