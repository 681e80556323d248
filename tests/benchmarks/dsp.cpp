/*
 * Runs the flanger on blocks of noise with no, one or all parameters moving, and on silent input.
 * A hand-written delay loop gives the figure to compare with. All of them report through one
 * counter, so their speeds can be read side by side.
 */
#include "dsp/flanger/CStereoFlanger.h"
#include "tests/Noise.h"
#include "tests/dsp/Blocks.h"

#include <benchmark/benchmark.h>

// How much faster than real time the stereo flanger runs at 48 kHz in blocks of 512, beside the
// least that a flanger could do: two taps into a delay line.
namespace {

using namespace Vantor::Audio::DSP;

constexpr int kSamples = 512;
constexpr double kSampleRate = 48000;

// The counter is seconds of audio made, divided by the time taken. 1000 blocks are 1000 * 512 /
// 48000 = 10.67 seconds of sound; made in 0.1 seconds, they count as about 107.
void ReportSpeed(benchmark::State& state) {
    state.counters["xRealTime"] =
        benchmark::Counter(static_cast<double>(state.iterations()) * kSamples / kSampleRate,
                           benchmark::Counter::kIsRate);
}

/// Runs blocks in which the parameters from `first` to `last` move.
void RunFlanger(benchmark::State& state, int first, int last) {
    // Both ends are included. With `last` below `first` no parameter moves, which is how the
    // steady case is run.
    PluginsFilters::CStereoFlanger flanger;
    flanger.Initialize({.applyDefaults = true, .blockSize = kSamples}, kSampleRate);
    CFilterPropertiesVariations variations;
    variations.Initialize(flanger, 1);
    for (const int index : {PluginsFilters::kFeedforward, PluginsFilters::kFeedback})
        SetParam(variations.GetEndProperties(), index, 50);
    // Feedforward and feedback are put in place before the loop, so this change is not part of the
    // timing.
    flanger.SetInputProperties(variations.GetEndProperties());
    variations.ApplyChanges();

    CBlock input({MakeNoise(kSamples, 1), MakeNoise(kSamples, 2)});
    CBlock output(2, kSamples);
    CProcessData data{.inputs = input, .outputs = output, .samples = kSamples};
    bool isUp = false;
    for (auto _ : state) {
        // Alternates between the maximum and the default, so that the moving parameters have a new
        // target in each block.
        isUp = !isUp;
        for (int i = first; i <= last; ++i) {
            const auto& param = flanger.GetInputParamsInfos().GetItem(i);
            SetParam(variations.GetEndProperties(), i, isUp ? param.GetMax() : param.GetDefault());
        }
        // Variations are attached only if something moves; otherwise the flanger is run without
        // them.
        if (first <= last) {
            variations.SetBlockLength(kSamples);
            data.variations = &variations;
        }
        flanger.Process(data);
        // Must follow Process, which still needs this block's variations.
        if (data.variations) variations.ApplyChanges();
        benchmark::DoNotOptimize(output.channels[1].back());
    }
    ReportSpeed(state);
}

void SteadyParameters(benchmark::State& state) {
    RunFlanger(state, 0, -1);
}
void OneParameterMoves(benchmark::State& state) {
    RunFlanger(state, PluginsFilters::kDelay, PluginsFilters::kDelay);
}
void AllParametersMove(benchmark::State& state) {
    RunFlanger(state, 0, PluginsFilters::kFlangerParamCount - 1);
}

void Silence(benchmark::State& state) {
    PluginsFilters::CStereoFlanger flanger;
    flanger.Initialize({.applyDefaults = true, .blockSize = kSamples}, kSampleRate);
    CBlock output(2, kSamples);
    for (auto _ : state) {
        // No input is passed at all, only the output to fill.
        flanger.ProcessSilentInput({.outputs = output, .samples = kSamples});
        benchmark::DoNotOptimize(output.channels[1].back());
    }
    ReportSpeed(state);
}

void BareTwoTaps(benchmark::State& state) {
    // The line length, 2048, is a power of two, so the mask wraps negative positions too: at 0,
    // the near tap reads -240 & 2047 = 1808.
    constexpr int kMask = 2047;
    constexpr int kDelay = 240;
    constexpr float kFraction = 0.3f;
    const std::vector<float> input[] = {MakeNoise(kSamples, 1), MakeNoise(kSamples, 2)};
    CBlock output(2, kSamples);
    std::vector<float> lines[2] = {std::vector<float>(kMask + 1), std::vector<float>(kMask + 1)};
    int position = 0;
    for (auto _ : state) {
        int now = position;
        for (int channel = 0; channel < 2; ++channel) {
            const float* const in = input[channel].data();
            float* const out = output.channels[channel].data();
            float* const line = lines[channel].data();
            // Both channels start at the same position; `position` moves on only after the second,
            // by 512 a block.
            now = position;
            for (int i = 0; i < kSamples; ++i) {
                line[now] = in[i];
                const float near = line[(now - kDelay) & kMask];
                const float far = line[(now - kDelay - 1) & kMask];
                // Interpolates between delays of 240 and 241 samples, here at 240.3, and adds the
                // result to the dry input.
                out[i] = in[i] + near + (far - near) * kFraction;
                now = (now + 1) & kMask;
            }
        }
        position = now;
        benchmark::DoNotOptimize(output.channels[1].back());
    }
    ReportSpeed(state);
}

// Registered first, so that the report opens with the baseline.
BENCHMARK(BareTwoTaps);
BENCHMARK(SteadyParameters);
BENCHMARK(OneParameterMoves);
BENCHMARK(AllParametersMove);
BENCHMARK(Silence);

} // namespace
