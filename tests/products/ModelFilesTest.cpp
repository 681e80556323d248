#include "tests/Eventually.h"
#include "tests/Noise.h"
#include "tests/TemporaryFolder.h"
#include "tools/vsthost/CHostedEffect.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <thread>

namespace {

using VSTHost::CHostedEffect;

constexpr int kDry = 2;
constexpr int kFeedfwd = 3;
constexpr int kDepth = 6;
constexpr int kFrames = 64;

/// A copy of the plug-in that is delivered with all three model files. Dry sets a parameter of each
/// model. The own one is stored and drives Feedfwd, the shared one drives Depth.
class ModelFilesThreads : public testing::Test {
protected:
    ModelFilesThreads() {
        setenv("HOME", folder_.c_str(), true);
        unsetenv("XDG_CONFIG_HOME");
        std::filesystem::copy_file(STEREO_PLUGIN, plugin_);
        Write("shared", "<PARAM id='x' exposed='true'/>");
        Write("global", "<PARAM id='x' exposed='true' persistent='true'/>");
        Write("model", "<PARAM id='kept' persistent='true'/>" + Link("dsp.input2", "kept") +
                           Link("dsp.input2", "shared.x") + Link("dsp.input2", "global.x") +
                           Link("kept", "dsp.input3") + Link("shared.x", "dsp.input6") +
                           Link("dsp.sample_rate", "midi.input1.cc"));
    }

    static std::string Link(const std::string& from, const std::string& to) {
        return "<PARAM_LINK from='" + from + "' to='" + to +
               "' normalized='true' trigger_condition='modify'/>";
    }

    void Write(const std::string& name, const std::string& body) const {
        const std::filesystem::path models = root_ / "Copy data" / "Model";
        std::filesystem::create_directories(models);
        std::ofstream(models / (name + ".model"))
            << "<MODEL id='" << name << "' refresh_time_ms='1'>" << body << "</MODEL>";
    }

    static bool Reaches(CHostedEffect& effect, int index, float value) {
        return Eventually([&] { return effect.GetParameter(index) == value; });
    }

    const TemporaryFolder folder_;
    const std::filesystem::path root_ = folder_.c_str();
    const std::string plugin_ = root_ / "Copy.so";
};

TEST_F(ModelFilesThreads, DriveThePluginAndTravelInItsState) {
    CHostedEffect first(plugin_);
    CHostedEffect second(plugin_);
    first.SetParameter(kDry, 0.75f);
    EXPECT_TRUE(Reaches(first, kFeedfwd, 0.75f));
    EXPECT_TRUE(Reaches(second, kDepth, 0.75f));

    const auto getModelState = [](CHostedEffect& effect) {
        const std::string chunk = effect.GetChunk();
        const size_t begin = chunk.find("<model");
        return chunk.substr(begin, chunk.rfind("</model>") - begin);
    };
    EXPECT_NE(getModelState(first), getModelState(second));
    ASSERT_TRUE(second.SetChunk(first.GetChunk()));
    EXPECT_EQ(getModelState(first), getModelState(second));
}

TEST_F(ModelFilesThreads, InstancesComeAndGoWhileValuesTravel) {
    CHostedEffect playing(plugin_);
    playing.Resume(44100, kFrames);
    const std::jthread audio([&](const std::stop_token& stop) {
        std::vector<float> sound[2] = {MakeNoise(kFrames), MakeNoise(kFrames)};
        float* channels[] = {sound[0].data(), sound[1].data()};
        for (int i = 0; !stop.stop_requested(); ++i) {
            playing.SetParameter(kDry, static_cast<float>(i % 7) / 7);
            playing.Process(channels, channels, kFrames);
            std::this_thread::yield();
        }
    });
    for (int i = 0; i < 20; ++i) {
        CHostedEffect passing(plugin_);
        passing.Resume(48000, kFrames);
        passing.SetParameter(kDry, 1);
        EXPECT_TRUE(passing.SetChunk(playing.GetChunk()));
        EXPECT_TRUE(playing.SetChunk(passing.GetChunk()));
    }
}

} // namespace
