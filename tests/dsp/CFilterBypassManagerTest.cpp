/*
 * Checks the switch between a filter's sound and the dry sound, which is delayed by the filter's
 * latency so that both stay aligned. Switching the bypass on first fades the output to the dry
 * sound and then fades the filter's input to silence, after which the filter can rest. Switching
 * it off runs the same two fades in the opposite order. The position of a fade is kept between
 * blocks, so the tests count samples exactly and look at both the output and what the filter
 * heard.
 */
#include "dsp/CFilterBypassManager.h"

#include "tests/dsp/Blocks.h"
#include "tests/dsp/CTestFilter.h"

#include <gtest/gtest.h>

#include <memory>
#include <random>

using namespace Vantor::Audio::DSP;

namespace {

/// The filter doubles its input. So a steady input of 1 is heard as 1 while dry, as 2 while
/// processed, and as 1 + position during the fade of the output.
class CFilterBypassManagerTest : public testing::Test {
protected:
    // The latency is set before Prepare() hands the filter over. With the default time a fade
    // takes 10 ms * 44100 Hz = 441 samples.
    void Start(int latency = 0, int blockSize = 512, double milliseconds = 10) {
        filter->latency_ = latency;
        manager.Prepare(filter.get(), blockSize, 44100);
        manager.SetCrossfadeTime(milliseconds);
    }

    /// What comes out for so many samples of 1, or of silence.
    std::vector<float> Process(int samples, bool isSilent = false) {
        CBlock input({std::vector<float>(samples, isSilent ? 0 : 1)});
        CBlock output(1, samples);
        const CProcessData data{.inputs = input, .outputs = output, .samples = samples};
        // ProcessSilence() returns a value and Process() is used without one, so the cast gives
        // both branches the same type.
        isSilent ? void(manager.ProcessSilence(data)) : manager.Process(data);
        return output.channels[0];
    }

    /// Runs blocks until the output stays at the value; how many samples that took.
    int CountUntil(float value) {
        // Single samples give the exact count, which includes the sample that matched. The limit
        // of 5000 ends the loop if the value never comes.
        for (int i = 1;; ++i)
            if (Process(1)[0] == value || i == 5000) return i;
    }

    // The manager gets a plain pointer to this object, so a test that replaces the filter has to
    // call Start() before it processes again.
    std::unique_ptr<CTestFilter> filter = std::make_unique<CTestFilter>();
    CFilterBypassManager manager;
};

TEST_F(CFilterBypassManagerTest, FadesTheOutputThenTheInput) {
    Start(64);
    // The filter's own delay keeps the first 64 samples at 0.
    EXPECT_EQ(Process(100)[63], 0);
    EXPECT_EQ(Process(100), std::vector<float>(100, 2));

    manager.SetBypass(true);
    const auto fade = Process(441);
    EXPECT_EQ(fade[0], 2);
    // After 220 of 441 steps the position is about 0.5, which is heard as 1 + 0.5.
    EXPECT_NEAR(fade[220], 1.5, 0.01);
    EXPECT_NEAR(fade[440], 1, 0.005);

    // The listener hears the dry sound. The filter goes to sleep slowly, too.
    filter->heard.clear();
    EXPECT_EQ(Process(441), std::vector<float>(441, 1));
    EXPECT_EQ(filter->heard[0], 1);
    EXPECT_NEAR(filter->heard[220], 0.5, 0.01);
    EXPECT_NEAR(filter->heard[440], 0, 0.005);
    filter->log.clear();
    EXPECT_EQ(Process(10), std::vector<float>(10, 1));
    EXPECT_EQ(filter->log, "skip 10;");

    filter->heard.clear();
    // Now the input fades in first, unheard for 441 samples, so that the filter has settled before
    // its output is faded in.
    manager.SetBypass(false);
    EXPECT_EQ(Process(441), std::vector<float>(441, 1));
    EXPECT_EQ(filter->heard[0], 0);
    EXPECT_NEAR(filter->heard[440], 1, 0.005);
    const auto back = Process(441);
    EXPECT_EQ(back[0], 1);
    EXPECT_NEAR(back[220], 1.5, 0.01);
    EXPECT_EQ(Process(10), std::vector<float>(10, 2));
}

TEST_F(CFilterBypassManagerTest, FadesAreAsLongAsAskedAndAsTheLatency) {
    struct {
        int latency;
        int samples;
    } const cases[] = {{0, 441}, {64, 441}, {441, 441}, {1000, 1001}};
    // A fade lasts at least as long as the latency, so the filter's output has caught up with its
    // input before it is heard.
    for (const auto& [latency, samples] : cases) {
        SCOPED_TRACE(latency);
        filter = std::make_unique<CTestFilter>();
        Start(latency);
        Process(latency + 1);
        manager.SetBypass(true);
        // The first sample is still at the old value, so the new one is reached one sample after
        // the fade's length.
        EXPECT_EQ(CountUntil(1), samples + 1);
        // Long enough to finish the fade of the input as well, even at a latency of 1000.
        Process(2000);
        manager.SetBypass(false);
        // First the input fades in, unheard. The position of the output's fade starts from 0 then.
        EXPECT_EQ(Process(samples), std::vector<float>(samples, 1));
        EXPECT_EQ(CountUntil(2), samples + 1);
    }
}

// However blocks and switches fall, the sound never jumps further than a fade moves in a sample.
TEST_F(CFilterBypassManagerTest, NeverClicks) {
    // The fixed seed repeats the same blocks and switches in every run.
    std::mt19937 random(9);
    for (const int latency : {0, 1, 64, 700}) {
        SCOPED_TRACE(latency);
        filter = std::make_unique<CTestFilter>();
        manager.SetBypass(false);
        Start(latency);
        // One sample more than the latency, so that the walk starts from the steady value 2 and
        // not from the filter's initial zeros.
        float last = Process(latency + 1).back();
        const float step = 1.0f / std::max(latency, 441);
        for (int block = 0; block < 2000; ++block) {
            // Half of these calls ask for the state that is already set, which must not disturb a
            // running fade.
            if (random() % 6 == 0) manager.SetBypass(random() % 2);
            for (const float sample : Process(random() % 100)) {
                ASSERT_NEAR(sample, last, 3 * step) << "block " << block;
                last = sample;
            }
        }
    }
}

TEST_F(CFilterBypassManagerTest, TurnsRoundInMidFade) {
    Start();
    manager.SetBypass(true);
    EXPECT_NEAR(Process(221).back(), 1.5, 0.01);
    // The fade turns back from where it stands. Starting again from either end would make the
    // sound jump by half.
    manager.SetBypass(false);
    EXPECT_NEAR(Process(1)[0], 1.5, 0.01);
    EXPECT_NEAR(Process(230).back(), 2, 0.001);

    // The fade of the input turns round unheard.
    manager.SetBypass(true);
    Process(441);
    // Leaves the input's fade at (441 - 200) / 441, about 0.55. From there 200 samples are nearly
    // enough to bring it back to 1.
    Process(200);
    manager.SetBypass(false);
    filter->heard.clear();
    EXPECT_EQ(Process(200), std::vector<float>(200, 1));
    EXPECT_NEAR(filter->heard[0], 241 / 441.0, 0.01);
    EXPECT_NEAR(filter->heard[199], 1, 0.01);
}

TEST_F(CFilterBypassManagerTest, DelaysTheDrySoundAcrossBlocks) {
    Start(64, 20);
    manager.SetBypass(true);
    manager.SetCrossfadeTime(0);
    std::vector<float> heard;
    int next = 1;
    // Includes an empty block and some longer than the 20 samples prepared for and the latency of
    // 64. As the samples are numbered from 1, heard[64] must be 1 and any slip in the delay shows.
    for (const int samples : {5, 1, 0, 20, 100, 3, 64, 7, 50}) {
        CBlock block({std::vector<float>(samples)});
        for (float& sample : block.channels[0])
            sample = static_cast<float>(next++);
        // Input and output share their memory, so the dry sound has to be kept before the filter
        // overwrites it.
        manager.Process({.inputs = block, .outputs = block, .samples = samples});
        heard.insert(heard.end(), block.channels[0].begin(), block.channels[0].end());
    }
    for (int i = 0; i < std::ssize(heard); ++i)
        EXPECT_EQ(heard[i], std::max(i + 1 - 64, 0));
}

TEST_F(CFilterBypassManagerTest, FollowsAChangeOfTheLatency) {
    Start(4);
    manager.SetCrossfadeTime(0);
    manager.SetBypass(true);
    const auto process = [&](int latency, std::vector<float> samples) {
        filter->latency_ = latency;
        CBlock block({std::move(samples)});
        manager.Process({.inputs = block, .outputs = block, .samples = 4});
        return block.channels[0];
    };
    EXPECT_EQ(process(4, {1, 2, 3, 4}), (std::vector<float>{0, 0, 0, 0}));
    // With a delay of 2 the block beginning at 5 continues with 3 and 4 from the block before.
    EXPECT_EQ(process(2, {5, 6, 7, 8}), (std::vector<float>{3, 4, 5, 6}));
    // What was never kept is silence, not sound from long ago.
    EXPECT_EQ(process(8, {9, 10, 11, 12}), (std::vector<float>{0, 0, 3, 4}));
    EXPECT_EQ(process(0, {13, 14, 15, 16}), (std::vector<float>{13, 14, 15, 16}));
    // No sound was kept while the latency was 0, so this block starts with two zeros instead of 15
    // and 16.
    EXPECT_EQ(process(2, {17, 18, 19, 20}), (std::vector<float>{0, 0, 17, 18}));
}

TEST_F(CFilterBypassManagerTest, SwitchesAtOnceWithoutAFadeTime) {
    Start(0, 512, 0);
    manager.SetBypass(true);
    EXPECT_EQ(Process(5), std::vector<float>(5, 1));
    manager.SetBypass(false);
    EXPECT_EQ(Process(5), std::vector<float>(5, 2));
}

TEST_F(CFilterBypassManagerTest, AnEmptyBlockChangesNothing) {
    Start();
    manager.SetBypass(true);
    Process(0);
    // Had the empty block moved the fade, this sample would already be below 2.
    EXPECT_EQ(Process(1)[0], 2);
    Process(1000);
    manager.SetBypass(false);
    Process(0);
    EXPECT_EQ(Process(441), std::vector<float>(441, 1));
}

TEST_F(CFilterBypassManagerTest, FadesGoOnOverSilence) {
    Start(8);
    filter->tailSize_ = -1; // works on silence, too
    Process(100);
    manager.SetBypass(true);
    // The output's fade runs its full 441 samples on silent blocks too. The next 100 belong to the
    // fade of the input, which leaves it at 341 / 441.
    Process(441, true);
    EXPECT_EQ(Process(100, true), std::vector<float>(100));
    filter->heard.clear();
    Process(1);
    EXPECT_NEAR(filter->heard[0], 341 / 441.0, 0.01);

    // On the way back the end of the dry sound is heard, and nothing of the filter yet.
    Process(1000);
    manager.SetBypass(false);
    Process(100);
    auto expected = std::vector<float>(20);
    // The delay still holds 8 samples of 1, and they come out before the silence does.
    std::fill_n(expected.begin(), 8, 1.0f);
    EXPECT_EQ(Process(20, true), expected);
    filter->heard.clear();
    Process(1);
    EXPECT_NEAR(filter->heard[0], 120 / 441.0, 0.01);
}

/// Says 1 for ever, whatever it hears.
class CEndlessEcho : public CTestFilter {
public:
    // An endless tail keeps the filter from resting, so silent blocks reach OnProcess() as well.
    CEndlessEcho() { tailSize_ = -1; }

protected:
    void OnProcess(const Vantor::Containers::IConstVector<IAudioStream>&,
                   Vantor::Containers::IVector<IAudioStream>& outputs, int samples,
                   const IConstFilterPropertiesVariations*) override {
        std::fill_n(outputs.GetItem(0).GetData(), samples, 1.0f);
    }
};

TEST_F(CFilterBypassManagerTest, EchoesFadeOutAndInAgainOverSilence) {
    filter = std::make_unique<CEndlessEcho>();
    Start();
    EXPECT_EQ(Process(10, true), std::vector<float>(10, 1));
    manager.SetBypass(true);
    // The dry sound is 0 here and the filter's is 1, so the output equals the position of the
    // fade.
    EXPECT_NEAR(Process(221, true).back(), 0.5, 0.01);
    Process(220, true);
    EXPECT_EQ(Process(441, true), std::vector<float>(441));

    manager.SetBypass(false);
    EXPECT_EQ(Process(441, true), std::vector<float>(441));
    EXPECT_NEAR(Process(221, true).back(), 0.5, 0.01);
    Process(220, true);
    EXPECT_EQ(Process(10, true), std::vector<float>(10, 1));
}

TEST_F(CFilterBypassManagerTest, AnOutputWithoutAnInputHasSilenceForItsDrySound) {
    filter = std::make_unique<CTestFilter>(1, 2);
    Start();
    const auto process = [&](int samples) {
        CBlock input({std::vector<float>(samples, 1)});
        CBlock output(2, samples);
        manager.Process({.inputs = input, .outputs = output, .samples = samples});
        return output.channels[1];
    };
    EXPECT_EQ(process(3), std::vector<float>(3, 2));
    manager.SetBypass(true);
    // The second output has no matching input, so it fades from 2 to 0 and passes 1 halfway.
    EXPECT_NEAR(process(221).back(), 1, 0.01);
    process(1000);
    EXPECT_EQ(process(3), std::vector<float>(3));
}

TEST(CFilterBypassManager, WithoutAFilterLeavesTheOutputAlone) {
    CFilterBypassManager manager;
    manager.Prepare(nullptr, 512, 44100);
    CBlock block(1, 2);
    const CProcessData data{.inputs = block, .outputs = block, .samples = 2};
    manager.Process(data);
    EXPECT_FALSE(manager.ProcessSilence(data));
    // The marker value is still there, so the block was neither cleared nor processed.
    EXPECT_EQ(block.channels[0], std::vector<float>(2, CBlock::kUnset));
}

} // namespace
