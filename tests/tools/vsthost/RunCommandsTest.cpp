/*
 * Runs whole command lists through RunCommands against a real module and judges them by the exit
 * code, the text in two streams and the sound files left in a temporary folder. Run empties the
 * streams first, so a check sees the text of the latest run alone. Files stay for the length of a
 * test, which lets one run leave something for the next.
 */
#include "tools/vsthost/RunCommands.h"

#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <sndfile.h>

#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class RunCommandsTest : public testing::Test {
protected:
    std::string InFolder(const std::string& name) const { return folder_ / name; }

    // Puts the module's path in front of the commands, so an empty list still hands over one
    // entry.
    int Run(std::vector<std::string> commands, const char* module = EFFECT_MODULE) {
        commands.insert(commands.begin(), module);
        out_.str("");
        errors_.str("");
        return VSTHost::RunCommands(commands, out_, errors_);
    }

    // The samples are interleaved, and sf_write_float counts single values rather than frames: six
    // values in two channels make three frames.
    void WriteSound(const std::string& path, int channels, const std::vector<float>& samples) {
        // Float samples keep values beyond 1, such as the 3 used below, which an integer format
        // would clip.
        SF_INFO info{0, 48000, channels, SF_FORMAT_WAV | SF_FORMAT_FLOAT, 0, 0};
        SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
        sf_write_float(file, samples.data(), static_cast<sf_count_t>(samples.size()));
        sf_close(file);
    }

    std::vector<float> ReadSound(const std::string& path, int channels) {
        // libsndfile wants the format to be zero before it opens a file for reading.
        SF_INFO info{};
        SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
        EXPECT_EQ(info.channels, channels);
        EXPECT_EQ(info.samplerate, 48000);
        std::vector<float> samples(static_cast<size_t>(info.frames * info.channels));
        sf_read_float(file, samples.data(), static_cast<sf_count_t>(samples.size()));
        sf_close(file);
        return samples;
    }

    const TemporaryFolder folder_;
    std::ostringstream out_;
    std::ostringstream errors_;
};

TEST_F(RunCommandsTest, ListsAndSetsParametersByName) {
    ASSERT_EQ(Run({"list", "set", "Output Gain", "0.25", "list"}), 0) << errors_.str();
    EXPECT_THAT(out_.str(), HasSubstr("Output Gain             0.5000  50 %"));
    EXPECT_THAT(out_.str(), HasSubstr("Output Gain             0.2500  25 %"));
}

TEST_F(RunCommandsTest, StateGoesFromOneInstanceToAnother) {
    ASSERT_EQ(Run({"set", "Output Gain", "0.75", "save", InFolder("a")}), 0) << errors_.str();
    // This is a second call with a fresh list, so the 75 % can only come from the saved file.
    ASSERT_EQ(Run({"load", InFolder("a"), "list"}), 0) << errors_.str();
    EXPECT_THAT(out_.str(), HasSubstr("75 %"));
}

// The module is three samples late and rings for two more; the result is in time all the same.
TEST_F(RunCommandsTest, RendersInTimeWhateverTheBlockSize) {
    WriteSound(InFolder("stereo.wav"), 2, {1, -1, 2, -2, 3, -3});
    WriteSound(InFolder("mono.wav"), 1, {1, 2});
    for (const char* size : {"1", "2", "3", "4", "512"}) {
        ASSERT_EQ(Run({"block", size, "render", InFolder("stereo.wav"), InFolder("out.wav")}), 0)
            << errors_.str();
        // Three frames at the default gain of 0.5 and two frames of ringing make five frames, thus
        // ten values. The sizes lie below, at and above the delay of three.
        EXPECT_THAT(ReadSound(InFolder("out.wav"), 2),
                    ElementsAre(0.5, -0.5, 1, -1, 1.5, -1.5, 0, 0, 0, 0))
            << size;
    }
    // Input and output are the same file, so the input has to be read before the output replaces
    // it. The one channel feeds both sides.
    ASSERT_EQ(Run({"render", InFolder("mono.wav"), InFolder("mono.wav")}), 0) << errors_.str();
    EXPECT_THAT(ReadSound(InFolder("mono.wav"), 2), ElementsAre(0.5, 0.5, 1, 1, 0, 0, 0, 0));
}

TEST_F(RunCommandsTest, TellsWhatWentWrong) {
    WriteSound(InFolder("wide.wav"), 3, {1, 2, 3});
    std::ofstream(InFolder("bad.state")) << "no state of this plug-in";
    const std::string out = InFolder("out.wav");
    const struct {
        std::vector<std::string> commands;
        const char* error;
    } cases[] = {
        {{"set", "Depth", "0.5"}, "no parameter 'Depth'"},
        {{"set", "Output Gain", "1,5"}, "'1,5' is no number from 0 to 1"},
        {{"set", "Output Gain", "nan"}, "'nan' is no number"},
        {{"set", "Output Gain"}, "'set' lacks an argument"},
        {{"render", InFolder("wide.wav"), out, "play"}, "no command 'play'"},
        {{"render", InFolder("wide.wav"), out}, "has 3 channels, the plug-in takes 2"},
        {{"render", InFolder("none.wav"), out}, "cannot open"},
        {{"render", InFolder("bad.state"), out}, "cannot open"},
        {{"load", InFolder("none.state")}, "cannot read"},
        {{"load", InFolder("bad.state")}, "does not take"},
        {{"save", InFolder("none/a.state")}, "cannot write"},
        {{"picture", out}, "has no editor"},
    };
    for (const auto& [commands, error] : cases) {
        EXPECT_EQ(Run(commands), 1) << error;
        EXPECT_THAT(errors_.str(), HasSubstr(error));
    }
    // The case with 'play' names a render first, yet expects the complaint about 'play': the names
    // are checked before anything runs.
    EXPECT_FALSE(std::filesystem::exists(out));

    EXPECT_EQ(Run({"list"}, "/nowhere/plug-in.so"), 1);
    EXPECT_THAT(errors_.str(), HasSubstr("cannot load the plug-in: /nowhere/plug-in.so"));
    // A module without commands gives 2, apart from the 1 of a command that failed.
    EXPECT_EQ(Run({}), 2);
    EXPECT_THAT(out_.str(), IsEmpty());
}

} // namespace
