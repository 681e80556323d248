#include "dsp/AudioStreams.h"
#include "dsp/CProcessConfig.h"
#include "dsp/ITransportInfo.h"
#include "plugin/MIDI/IMIDIEvent.h"
#include "plugin_host/vst/CVSTPluginAdapter.h"
#include "plugin_host/vst/Dispatch.h"
#include "plugin_host/vst/VSTHost.h"
#include "tests/MemoryCalls.h"
#include "tests/plugin_host/TestPlugin.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numeric>

namespace {

using namespace Vantor;
using namespace Vantor::Audio;
using Samples = std::vector<float>;

/// Channels that start with the same value in all samples.
struct CSound {
    CSound(const Samples& levels, int length, int stride = 1)
        : streams(static_cast<int>(levels.size()), new DSP::CAudioStream[levels.size()], true) {
        for (const float level : levels) {
            auto& stream = static_cast<DSP::CAudioStream&>(streams.GetItem(channels.size()));
            stream.buffer = channels.emplace_back(length * stride, level).data();
            stream.size = length * stride;
            stream.stride = stride;
        }
    }

    std::deque<Samples> channels;
    DSP::CAudioStreams streams;
};

struct CEvents : Containers::IConstVector<MIDI::IConstMIDIEvent> {
    struct CNote final : MIDI::IConstMIDIEvent {
        CNote(double at) : time(at) {}
        int GetSize() const override { return 3; }
        const unsigned char* GetData() const override { return bytes; }
        double GetTime() const override { return time; }

        double time;
        unsigned char bytes[3] = {0x90, 60, 100};
    };

    int GetCount() const override { return static_cast<int>(notes.size()); }
    const CNote& GetItem(int index) const override { return notes[index]; }

    std::vector<CNote> notes;
};

struct CTransport : DSP::ITransportInfo {
    double GetTempo() const override { return tempo; }
    int GetTimeSignatureNumerator() const override { return meter; }
    int GetTimeSignatureDenominator() const override { return meter; }
    bool IsPlaying() const override { return isPlaying; }
    bool IsCycleActive() const override { return false; }
    bool IsRecording() const override { return false; }
    std::int64_t GetSamplePosition() const override { return 5000; }
    double GetTimePosition() const override { return 0; }
    double GetPPQPosition() const override { return 3.5; }
    double GetBarStartPosition() const override { return 0; }
    double GetCycleStartPosition() const override { return 0; }
    double GetCycleEndPosition() const override { return 0; }
    int GetSMPTEFrameRate() const override { return frameRate; }
    double GetSMPTEOffset() const override { return 1.5; }

    double tempo = 60;
    int meter = 4;
    bool isPlaying = true;
    int frameRate = 4;
};

struct HostedProcessor : ::testing::Test {
    Plugin::IAudioProcessor& Load(int blockSize, double sampleRate = 48000) {
        plugin = VSTHost::LoadVSTPlugin(plugins.GetBundle().c_str(), 0);
        plugin->GetAudioProcessor().Initialize({.blockSize = blockSize}, sampleRate);
        return plugin->GetAudioProcessor();
    }

    CTestPlugins plugins;
    std::unique_ptr<VSTHost::CVSTPluginAdapter> plugin;
};

TEST_F(HostedProcessor, FitsAnyStreamsToAnyPlugIn) {
    struct Case {
        int inputs, outputs;
        Samples in, processed, bypassed;
    };
    for (const Case& test : {
             Case{2, 2, {2, 4}, {1, 2}, {2, 4}},
             Case{2, 2, {2}, {1, 1}, {2, 0}},
             Case{1, 1, {2, 4}, {1, 1}, {2, 2}},
             Case{2, 2, {2, 4, 6}, {1, 2, 6, 0}, {2, 4, 6, 0}},
             Case{3, 3, {2, 4}, {1, 2, 0}, {2, 4, 0}},
             Case{2, 2, {2, 4}, {1}, {2}},
             Case{0, 2, {}, {0, 0, 0}, {0, 0, 0}},
         }) {
        for (const int stride : {1, 2}) {
            plugins.traits.inputs = test.inputs;
            plugins.traits.outputs = test.outputs;
            plugins.traits.latency = 3;
            Plugin::IAudioProcessor& processor = Load(4);
            for (const Samples* expected : {&test.processed, &test.bypassed}) {
                processor.SetBypass(expected == &test.bypassed);
                const CSound in(test.in, 10, stride);
                CSound out(Samples(expected->size(), 99), 10, stride);
                processor.Process({.inputs = test.in.empty() ? nullptr : &in.streams,
                                   .outputs = &out.streams,
                                   .samples = 10});
                Samples last;
                for (const Samples& channel : out.channels)
                    last.push_back(channel[9 * stride]);
                EXPECT_EQ(last, *expected) << test.inputs << " inputs, stride " << stride;
            }
        }
    }
}

TEST_F(HostedProcessor, BypassKeepsTheSoundWhereItWouldHaveBeen) {
    for (const int latency : {0, 1, 5, 64, 100}) {
        plugins.traits.latency = latency;
        Plugin::IAudioProcessor& processor = Load(80);
        processor.SetParameter(0, 1);
        for (int block = 0; block < 5; ++block) {
            processor.SetBypass(block >= 2);
            CSound sound({0, 0}, 80); // in place
            std::iota(sound.channels[1].begin(), sound.channels[1].end(), block * 80);
            processor.Process({.inputs = &sound.streams, .outputs = &sound.streams, .samples = 80});
            for (int i = 0; i < 80; ++i)
                ASSERT_EQ(sound.channels[1][i], std::max(block * 80 + i - latency, 0)) << latency;
        }
    }
}

TEST_F(HostedProcessor, LeavesTheBypassToAPlugInThatHasOne) {
    for (const bool hasOwn : {false, true}) {
        plugins.traits.hasOwnBypass = hasOwn;
        Plugin::IAudioProcessor& processor = Load(8);
        plugins.GetLast().recordsBlocks = true;
        processor.SetBypass(true);
        processor.Process({.samples = 8});
        EXPECT_EQ(plugins.GetLast().Count(effSetBypass), hasOwn);
        EXPECT_EQ(plugins.GetLast().blocks.size(), hasOwn);
    }
}

TEST_F(HostedProcessor, CutsLongBlocksWithTheirEventsAndTheirTime) {
    for (const int announced : {0, 1024}) {
        Plugin::IAudioProcessor& processor = Load(announced, 2048);
        CTestEffect& effect = plugins.GetLast();
        effect.recordsBlocks = true;
        effect.CallHost(audioMasterGetTime);
        CEvents events;
        events.notes = {0, 1023.9, 1024, 2999, 4000};
        const CTransport transport;
        processor.Process({.samples = 3000, .midiEvents = &events, .transport = &transport});

        ASSERT_EQ(effect.blocks.size(), 3u);
        const std::vector<int> offsets[] = {{0, 1023}, {0}, {951, 951}};
        for (int i = 0; i < 3; ++i) {
            const CTestEffect::CBlock& block = effect.blocks[i];
            EXPECT_EQ(block.length, i < 2 ? 1024 : 952);
            EXPECT_EQ(block.eventOffsets, offsets[i]);
            EXPECT_EQ(block.time.samplePos, 5000 + i * 1024);
            EXPECT_EQ(block.time.ppqPos, 3.5 + i * 0.5);
            EXPECT_EQ(block.time.barStartPos, i == 0 ? 0 : 4);
            EXPECT_EQ(block.time.flags & kVstTransportChanged, i == 0);
        }
    }
}

TEST_F(HostedProcessor, TellsTheTimeOnceItIsAskedFor) {
    Plugin::IAudioProcessor& processor = Load(8);
    CTransport transport;
    processor.Process({.samples = 8, .transport = &transport});
    const auto& time =
        *reinterpret_cast<VstTimeInfo*>(plugins.GetLast().CallHost(audioMasterGetTime));
    EXPECT_EQ(time.samplePos, 0);
    EXPECT_EQ(time.sampleRate, 48000);

    constexpr int kAlways = kVstNanosValid | kVstPpqPosValid | kVstBarsValid;
    constexpr int kKnown =
        kVstTransportPlaying | kVstTempoValid | kVstTimeSigValid | kVstSmpteValid;
    for (const int changed : {int(kVstTransportChanged), 0}) {
        processor.Process({.samples = 8, .transport = &transport});
        EXPECT_EQ(time.flags, kAlways | kKnown | changed);
    }
    EXPECT_EQ(time.smpteFrameRate, kVstSmpte2997dfps);
    EXPECT_EQ(time.smpteOffset, 120);

    transport.tempo = transport.meter = 0;
    transport.isPlaying = false;
    transport.frameRate = 11;
    processor.Process({.samples = 8, .transport = &transport});
    EXPECT_EQ(time.flags, kAlways | kVstTransportChanged);
    EXPECT_EQ(time.tempo, 100);
    EXPECT_EQ(time.timeSigDenominator, 4);
}

TEST_F(HostedProcessor, IsConfiguredWhileSuspended) {
    plugins.traits.outputs = 12;
    Plugin::IAudioProcessor& processor = Load(8);
    CTestEffect& effect = plugins.GetLast();
    effect.requests.clear();
    processor.Initialize({.blockSize = 64, .inputs = 5, .outputs = 10}, 96000);
    ASSERT_EQ(effect.requests.size(), 5u);
    EXPECT_EQ(effect.requests.front(), std::pair(int(effMainsChanged), VstIntPtr(0)));
    EXPECT_EQ(effect.requests.back(), std::pair(int(effMainsChanged), VstIntPtr(1)));
    EXPECT_EQ(effect.arrangements, (std::vector<std::array<int, 2>>{{kSpeakerArrStereo, 2},
                                                                    {kSpeakerArrUserDefined, 10}}));
    EXPECT_EQ(effect.CallHost(audioMasterGetSampleRate), 96000);
    EXPECT_EQ(effect.CallHost(audioMasterGetBlockSize), 64);
    EXPECT_EQ(processor.GetTailSize(), -1);
    EXPECT_STREQ(processor.GetProcessInfo().GetOutputs().GetItem(11).GetName(), "Wet");
}

TEST_F(HostedProcessor, LeavesTheHeapAlone) {
    plugins.traits.latency = 20;
    Plugin::IAudioProcessor& processor = Load(64);
    plugins.GetLast().CallHost(audioMasterGetTime);
    const CSound in({1}, 500, 2);
    CSound out({0, 0, 0}, 500, 2);
    CEvents events;
    events.notes.assign(3000, 7);
    const CTransport transport;
    const int before = GetMemoryCalls();
    for (const bool isBypassed : {false, true, false}) {
        processor.SetBypass(isBypassed);
        processor.Process({&in.streams, &out.streams, 500, nullptr, &events, &transport});
    }
    EXPECT_EQ(GetMemoryCalls(), before);
}

TEST(HostedDebianPlugin, SoundsAsItDoesOnItsOwn) {
    constexpr int kLength = 512;
    const char* const bundle = "/Library/Audio/Plug-ins/VST/3BandEQ-vst.vst";
    const auto plugin = VSTHost::LoadVSTPlugin(bundle, 0);
    ASSERT_TRUE(plugin) << "needs the package dpf-plugins-vst";
    plugin->GetAudioProcessor().Initialize({.blockSize = kLength}, 44100);
    plugin->GetAudioProcessor().GetParameters().GetItem(0).SetValue(0.75);

    const System::ModuleHandle module = System::LoadModule(bundle);
    AEffect& own = *reinterpret_cast<AEffect* (*)(audioMasterCallback)>(
        System::GetModuleFunction(module, "main"))(VSTHost::HostCallback);
    VSTHost::Dispatch(own, effOpen);
    VSTHost::Dispatch(own, effMainsChanged, 0, 1);
    own.setParameter(&own, 0, 0.75f);

    CSound in({0, 1}, kLength), hosted({0, 0}, kLength), expected({0, 0}, kLength);
    for (int i = 0; i < kLength; ++i)
        in.channels[0][i] = std::sin(i * 0.05f);
    float* inputs[] = {in.channels[0].data(), in.channels[1].data()};
    float* outputs[] = {expected.channels[0].data(), expected.channels[1].data()};
    own.processReplacing(&own, inputs, outputs, kLength);
    plugin->GetAudioProcessor().Process({&in.streams, &hosted.streams, kLength});
    EXPECT_EQ(hosted.channels, expected.channels);
    EXPECT_NE(hosted.channels, in.channels);
    VSTHost::Dispatch(own, effClose);
    System::ReleaseModule(module);
}

} // namespace
