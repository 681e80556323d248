#include "dsp/AudioStreams.h"
#include "dsp/CProcessConfig.h"
#include "plugin_host/vst/CVSTPluginAdapter.h"
#include "plugin_host/vst/VSTHost.h"

#include <benchmark/benchmark.h>

#include <chrono>

namespace {

using namespace Vantor;
using namespace Vantor::Audio;

constexpr int kLength = 512;
/// From dpf-plugins-vst. It costs little, so that what hosting adds shows.
constexpr const char* kBundle = "/Library/Audio/Plug-ins/VST/3BandEQ-vst.vst";

template <class Work>
double Time(Work work) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < 16; ++i)
        work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// The same plug-in in turns on its own and through the processor. "hosted/own" is to stay
/// below 1.1.
void HostedAgainstOwn(benchmark::State& state) {
    const System::ModuleHandle module = System::LoadModule(kBundle);
    if (!module) return state.SkipWithError("needs the package dpf-plugins-vst");
    AEffect& effect = *reinterpret_cast<AEffect* (*)(audioMasterCallback)>(
        System::GetModuleFunction(module, "main"))(VSTHost::HostCallback);
    VSTHost::CVSTPluginAdapter plugin(effect, module, "");
    plugin.GetAudioProcessor().Initialize({.blockSize = kLength}, 48000);

    std::vector<float> samples(4 * kLength, 0.25f);
    float* channels[4];
    DSP::CAudioStream streams[4];
    for (int i = 0; i < 4; ++i) {
        streams[i].buffer = channels[i] = &samples[i * kLength];
        streams[i].size = kLength;
    }
    DSP::CAudioStreams inputs(2, streams, false), outputs(2, streams + 2, false);

    // The best of each: other programs only ever add time.
    double own = 1, hosted = 1;
    for (auto _ : state) {
        own = std::min(
            own, Time([&] { effect.processReplacing(&effect, channels, channels + 2, kLength); }));
        hosted = std::min(hosted, Time([&] {
                              plugin.GetAudioProcessor().Process({&inputs, &outputs, kLength});
                          }));
    }
    state.counters["hosted/own"] = hosted / own;
}
BENCHMARK(HostedAgainstOwn);

} // namespace
