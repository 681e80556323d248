#include "tests/Noise.h"
#include "tests/TemporaryFolder.h"
#include "tools/vsthost/CHostedEffect.h"
#include "tools/vsthost/RenderFile.h"
#include "tools/vsthost/SoundFile.h"
#include "tools/vsthost/WriteSound.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include <limits>

namespace {

using testing::FloatNear;
using testing::Pointwise;
using VSTHost::CHostedEffect;

constexpr int kSampleRate = 44100;
constexpr int kFrames = 512;
constexpr int kSecond = 86 * kFrames; // and a little less

double GetLevel(const std::vector<float>& sound) {
    double sum = 0;
    for (const float sample : sound)
        sum += double(sample) * sample;
    return 10 * std::log10(sum / static_cast<double>(sound.size()));
}

class PluginsTest : public testing::Test {
protected:
    PluginsTest() { setenv("HOME", home_.c_str(), true); }

    /// Sends a sound into all inputs and returns the first output. The host may hand over one
    /// buffer for both.
    static std::vector<float> Process(CHostedEffect& effect, std::vector<float> sound,
                                      bool isInPlace = false) {
        std::vector<float> second = sound;
        std::vector<float> outputs[2] = {std::vector<float>(sound.size()),
                                         std::vector<float>(sound.size())};
        for (size_t i = 0; i < sound.size(); i += kFrames) {
            float* in[] = {&sound[i], &second[i]};
            float* out[] = {&outputs[0][i], &outputs[1][i]};
            effect.Process(in, isInPlace ? in : out, kFrames);
        }
        return isInPlace ? sound : outputs[0];
    }

    const TemporaryFolder home_;
};

class EachPluginTest : public PluginsTest, public testing::WithParamInterface<const char*> {
protected:
    /// With some settings that are heard.
    std::unique_ptr<CHostedEffect> Load() const {
        auto effect = std::make_unique<CHostedEffect>(GetParam());
        effect->SetParameter(effect->FindParameter("Feedfwd"), 1);
        effect->SetParameter(effect->FindParameter("Feedback"), 0.8f);
        effect->Resume(kSampleRate, kFrames);
        return effect;
    }
};

INSTANTIATE_TEST_SUITE_P(Products, EachPluginTest, testing::Values(STEREO_PLUGIN, MONO_PLUGIN),
                         [](const auto& info) { return info.index == 0 ? "Stereo" : "Mono"; });

TEST_P(EachPluginTest, ReadsAndWritesOneBuffer) {
    const std::vector<float> noise = MakeNoise(kSecond);
    const auto separate = Process(*Load(), noise);
    EXPECT_NE(separate, noise);
    EXPECT_EQ(Process(*Load(), noise, true), separate);
}

TEST_P(EachPluginTest, RecoversFromWhatIsNoSound) {
    const auto effect = Load();
    for (const float sample : {std::nanf(""), std::numeric_limits<float>::infinity(), 1e30f})
        Process(*effect, std::vector<float>(kFrames, sample));
    Process(*effect, std::vector<float>(10 * kSecond));
    const auto silence = Process(*effect, std::vector<float>(kFrames));
    EXPECT_TRUE(std::ranges::all_of(silence, [](float x) { return std::abs(x) < 1e-3; }));
}

TEST_P(EachPluginTest, KeepsItsRateWhenTheHostTellsNone) {
    const std::vector<float> noise = MakeNoise(kSecond);
    const auto expected = Process(*Load(), noise);
    const auto effect = Load();
    for (const double rate : {0.0, -1.0, std::nan("")}) {
        effect->Resume(rate, 0); // nor a block size
        EXPECT_EQ(Process(*effect, noise), expected);
    }
}

TEST_P(EachPluginTest, SoundsTheSameWhetherItIsToldBeforeOrAfterTheStart) {
    using CTell = std::function<void(CHostedEffect&)>;
    const CTell parameters = [](CHostedEffect& effect) {
        for (const char* name : {"Gain", "Delay", "Rate"})
            effect.SetParameter(effect.FindParameter(name), 0.1f);
    };
    const CTell bypass = [](CHostedEffect& effect) { effect.Dispatch(effSetBypass, 0, 1); };
    const CTell rate = [](CHostedEffect& effect) {
        effect.Dispatch(effSetSampleRate, 0, 0, nullptr, 96000);
    };
    const auto other = Load();
    parameters(*other);
    const CTell state = [&](CHostedEffect& effect) { effect.SetChunk(other->GetChunk()); };
    const CTell emptyBlock = [](CHostedEffect& effect) {
        float* none[2] = {};
        effect.Process(none, none, 0);
    };
    const std::pair<const char*, std::vector<CTell>> orders[] = {
        {"parameters", {parameters}},
        {"a state", {state}},
        {"the bypass", {bypass}},
        {"the rate", {rate}},
        {"the rate, then parameters", {rate, parameters}},
        {"a state, then the rate", {state, rate}},
        {"parameters after an empty block", {emptyBlock, parameters}},
        {"the bypass after an empty block", {emptyBlock, bypass}},
    };

    const std::vector<float> noise = MakeNoise(8 * kFrames);
    const auto untold = Process(*Load(), noise);
    for (const auto& [name, calls] : orders) {
        const auto early = Load();
        const auto late = Load();
        early->Dispatch(effMainsChanged, 0, 0);
        for (const CTell& tell : calls) {
            tell(*early);
            tell(*late);
        }
        early->Dispatch(effMainsChanged, 0, 1);
        const auto expected = Process(*early, noise);
        EXPECT_FALSE(expected == untold) << name;
        EXPECT_TRUE(Process(*late, noise) == expected) << name;
    }
}

// Neither a rate that is told again nor an empty block makes it jump.
TEST_P(EachPluginTest, GlidesOnceItHasSounded) {
    CHostedEffect effect(GetParam());
    effect.Resume(kSampleRate, kFrames);
    const std::vector<float> steady(kFrames, 1);
    Process(effect, steady);
    effect.Dispatch(effSetSampleRate, 0, 0, nullptr, kSampleRate);
    effect.SetParameter(effect.FindParameter("Dry"), 0);
    float* none[2] = {};
    effect.Process(none, none, 0);
    EXPECT_NEAR(Process(effect, steady)[kFrames / 2], 0.5, 0.01);
}

// Each shows something, and is as loud as what goes in.
TEST_P(EachPluginTest, HasUsableFactoryPresets) {
    const std::filesystem::path plugin = GetParam();
    const auto folder = plugin.parent_path() / (plugin.stem().string() + " data") / "Presets";
    const std::vector<float> noise = MakeNoise(10 * kSecond);
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        std::ifstream file(entry.path());
        const std::string preset(std::istreambuf_iterator<char>(file), {});
        EXPECT_THAT(preset, testing::Not(testing::HasSubstr("MIDI"))) << "the user's settings stay";
        CHostedEffect effect(GetParam());
        ASSERT_TRUE(effect.SetChunk(preset)) << entry;
        EXPECT_THAT(effect.GetChunk(), testing::HasSubstr(entry.path().stem().string()));
        effect.Resume(kSampleRate, kFrames);
        const auto sound = Process(effect, noise);
        EXPECT_NE(sound, noise) << entry;
        EXPECT_NEAR(GetLevel(sound), GetLevel(noise), 3) << entry;
        EXPECT_LT(*std::ranges::max_element(sound), 1) << entry;
        ++count;
    }
    EXPECT_GE(count, 5);
}

std::vector<float> ReadSound(const std::string& path) {
    SF_INFO info{};
    const auto file = VSTHost::OpenSoundFile(path, SFM_READ, info);
    std::vector<float> samples(static_cast<size_t>(info.frames * info.channels));
    sf_read_float(file.get(), samples.data(), static_cast<sf_count_t>(samples.size()));
    return samples;
}

TEST_P(EachPluginTest, RingsOutWhateverTheBlockSize) {
    const std::string dry = home_ / "dry.wav";
    const std::string flanged = home_ / "flanged.wav";
    VSTHost::WriteSound(dry);
    std::vector<float> sounds[3];
    const int blockSizes[] = {64, 500, 8192};
    for (int i = 0; i < 3; ++i) {
        VSTHost::RenderFile(*Load(), dry, flanged, blockSizes[i]);
        sounds[i] = ReadSound(flanged);
        EXPECT_NEAR(sounds[i].back(), 0, 1e-4);
        // The oscillator wraps between blocks, which moves the sweep by a hair.
        EXPECT_THAT(sounds[i], Pointwise(FloatNear(1e-3f), sounds[0])) << blockSizes[i];
    }
}

TEST_F(PluginsTest, LiveSideBySide) {
    const std::vector<float> noise = MakeNoise(kSecond);
    CHostedEffect mono(MONO_PLUGIN);
    EXPECT_EQ(mono.GetEffect().uniqueID, 0x39773477);
    EXPECT_EQ(mono.GetText(effGetEffectName), "MV Flanger 3 (Mono)");
    EXPECT_EQ(mono.GetEffect().numInputs, 1);
    mono.SetParameter(mono.FindParameter("Feedfwd"), 1);
    mono.Resume(kSampleRate, kFrames);
    const auto alone = Process(mono, noise);
    for (int i = 0; i < 2; ++i) { // the second time after it was unloaded
        CHostedEffect stereo(STEREO_PLUGIN);
        EXPECT_EQ(stereo.GetEffect().uniqueID, 0x6D373236);
        EXPECT_EQ(stereo.GetText(effGetEffectName), "MV Flanger 3 (Stereo)");
        EXPECT_EQ(stereo.GetEffect().numInputs, 2);
        EXPECT_EQ(stereo.Dispatch(effGetVendorVersion), 3100);
        stereo.Resume(kSampleRate, kFrames);
        EXPECT_THAT(Process(stereo, noise), Pointwise(FloatNear(1e-4f), noise))
            << "not a sound of the other's settings";
    }
    mono.Resume(kSampleRate, kFrames);
    EXPECT_EQ(Process(mono, noise), alone);
}

} // namespace
