/*
 * Tests the flanger in two ways: random sessions compare it bit by bit with the plain model, and
 * small cases check single properties against numbers worked out by hand. The fixture's Start
 * initializes the flanger and applies nine values, Apply replaces them, and Process runs one block
 * in place and returns it. The values keep the order of the parameter table: gain, dry,
 * feedforward, feedback, delay, depth, rate, shape, phase. Values that move within a block come
 * from CMoves, which holds the start, the end and the increments.
 */
#include "dsp/flanger/CFlanger.h"

#include "datamodel/Objects/descriptions/IParamPositionMapper.h"
#include "datamodel/Objects/texts/IParamValueToText.h"
#include "tests/dsp/Blocks.h"
#include "tests/dsp/flanger/CPlainFlanger.h"

#include <gtest/gtest.h>

#include <limits>
#include <memory>
#include <numbers>
#include <random>

using namespace Vantor;
using namespace Vantor::Audio::DSP;
using PluginsFilters::CFlanger;

namespace {

using CValues = CPlainFlanger::CValues;

// The rate is written as 0.4f because the parameter's default is that float widened to double,
// which is not equal to 0.4.
constexpr CValues kDefaults = {0, 100, 0, 0, 5, 50, 0.4f, 0, 0};

/// The change of parameters during a block, free in its increments.
class CMoves : public IConstFilterPropertiesVariations {
public:
    // Takes one set of increments for each level: the first moves the values, the second moves the
    // first. An empty list means that nothing moves.
    CMoves(const IFilter& filter, const CValues& start, bool marksStart, const CValues& end,
           const std::vector<CValues>& increments)
        : increments_(static_cast<int>(increments.size())) {
        start_.Resize(filter);
        end_.Resize(filter);
        for (int i = 0; i < 9; ++i) {
            SetParam(start_, i, start[i]);
            SetParam(end_, i, end[i]);
        }
        // The start set keeps its values but loses its flags, so the flanger is not told to take
        // them anew and goes on from what it has.
        if (!marksStart) start_.ClearDirty();
        for (int i = 0; i < increments_.GetCount(); ++i)
            increments_.GetStorage()[i] = CDynamicParamsValues(9, increments[i].data());
    }

    const IConstFilterProperties& GetStartProperties() const override { return start_; }
    const IConstFilterProperties& GetEndProperties() const override { return end_; }
    const Containers::IConstVector<Containers::IConstValueVector<double>>&
    GetVariations(int kind) const override {
        // Only parameters move here; the other kinds get the empty list.
        return kind == kParams ? increments_ : none_;
    }

private:
    using CIncrements = CoreUtilities::TDynamicCollection<
        CDynamicParamsValues, Containers::IConstValueVector<double>,
        Containers::IConstVector<Containers::IConstValueVector<double>>>;

    CFilterProperties start_;
    CFilterProperties end_;
    CIncrements increments_;
    CIncrements none_;
};

class CFlangerTest : public testing::Test {
    // Opens OnSkip, so that a test can skip samples without going through the base class.
    struct COpenFlanger : CFlanger {
        using CFlanger::OnSkip;
    };

protected:
    void Start(double sampleRate, const CValues& values = kDefaults) {
        flanger.Initialize({.applyDefaults = true}, sampleRate);
        Apply(values);
    }

    void Apply(const CValues& values) {
        CFilterProperties properties;
        // Gives the set a slot for each parameter before the values are written.
        properties.Resize(flanger);
        for (int i = 0; i < 9; ++i)
            SetParam(properties, i, values[i]);
        flanger.SetInputProperties(properties);
    }

    std::vector<float> Process(std::vector<float> samples,
                               const IConstFilterPropertiesVariations* variations = nullptr) {
        // One block serves as input and output, so every test that uses this helper also runs in
        // place.
        CBlock block({std::move(samples)});
        flanger.Process({.inputs = block,
                         .outputs = block,
                         .samples = static_cast<int>(block.channels[0].size()),
                         .variations = variations});
        return block.channels[0];
    }

    std::vector<float> ProcessSilence(int samples) {
        CBlock block(1, samples);
        // There are no inputs in the data. The flanger must return true and still write its echoes
        // to the outputs.
        EXPECT_TRUE(flanger.ProcessSilentInput({.outputs = block, .samples = samples}));
        return block.channels[0];
    }

    COpenFlanger flanger;
};

std::vector<float> MakeImpulse(int samples) {
    std::vector<float> impulse(samples);
    // Needs at least one sample.
    impulse[0] = 1;
    return impulse;
}

TEST_F(CFlangerTest, ListsItsParameters) {
    struct {
        const char* name;
        const char* unit;
        double min, defaultValue, max;
        const char* defaultText;
    } const expected[] = {
        {"Gain", "dB", -20, 0, 20, "+0.0"},  {"Dry", "%", 0, 100, 100, "100"},
        {"Feedfwd", "%", -100, 0, 100, "0"}, {"Feedback", "%", -100, 0, 100, "0"},
        {"Delay", "ms", 0, 5, 10, "5.00"},   {"Depth", "%", 0, 50, 100, "50"},
        {"Rate", "Hz", 0, 0.4f, 20, "0.40"}, {"Shape", "", 0, 0, 1, "Sine"},
        {"Phase", "%", 0, 0, 100, "0"},
    };
    const auto& params = flanger.GetInputParamsInfos();
    ASSERT_EQ(params.GetCount(), std::ssize(expected));
    for (int i = 0; i < params.GetCount(); ++i) {
        const auto& param = params.GetItem(i);
        SCOPED_TRACE(expected[i].name);
        EXPECT_STREQ(param.GetName(), expected[i].name);
        EXPECT_STREQ(param.GetUnit(), expected[i].unit);
        EXPECT_EQ(param.GetMin(), expected[i].min);
        EXPECT_EQ(param.GetDefault(), expected[i].defaultValue);
        EXPECT_EQ(param.GetMax(), expected[i].max);
        char* text = nullptr;
        // ToText hands over an array that the caller deletes.
        param.GetValueToText()->ToText(text, param.GetDefault());
        EXPECT_STREQ(text, expected[i].defaultText);
        delete[] text;
    }

    const auto& rate = *params.GetItem(PluginsFilters::kRate).GetPositionMapper();
    // The middle of the range gives about 1.81 Hz, not 10, so slow rates get more of the travel.
    EXPECT_NEAR(rate.PositionToValue(0.5), 1.81, 0.005);
    EXPECT_NEAR(rate.ValueToPosition(0.4), 0.238, 0.0005);
}

/// Increments that move themselves and still lead straight to the same values.
std::vector<CValues> Bend(const CValues& increment, double bend, int samples) {
    std::vector<CValues> increments(2);
    for (int i = 0; i < 9; ++i) {
        // Increments move before they are added, so n samples sum up to n * first + second * n *
        // (n + 1) / 2, which is n * increment for any bend. With an increment of 1, a bend of 0.5
        // and 3 samples, the first is 0.5 and the second 0.25; the steps are 0.75, 1 and 1.25,
        // together 3.
        increments[0][i] = increment[i] * (1 - bend);
        increments[1][i] = increment[i] * 2 * bend / (samples + 1);
    }
    return increments;
}

// Sessions as a host would run them, only rougher: blocks of any length, other strides, input and
// output in one buffer, values that jump and ramp, silence, new sample rates, and samples that no
// plug-in wants to hear.
TEST_F(CFlangerTest, GivesTheSamplesOfThePlainAlgorithm) {
    constexpr float kInfinity = std::numeric_limits<float>::infinity();
    // Zeros of both signs, subnormal numbers, numbers close to the largest float, and what is not
    // finite.
    constexpr float kSpecial[] = {0,         -0.0f,      1e-40f,
                                  -3e-39f,   3e38f,      -3e38f,
                                  kInfinity, -kInfinity, std::numeric_limits<float>::quiet_NaN()};
    constexpr double kRates[] = {8000, 44100, 48000, 96000, 192000};
    constexpr int kLengths[] = {0, 1, 2, 31, 32, 33, 64, 100, 257};

    // The fixed seed repeats the same sessions on each run, so the session and block in a failure
    // message can be found again.
    std::mt19937 random(20);
    const auto pick = [&](const auto& values) { return values[random() % std::size(values)]; };
    const auto between = [&](double min, double max) {
        return std::uniform_real_distribution(min, max)(random);
    };
    const auto getValues = [&] {
        const auto& params = flanger.GetInputParamsInfos();
        CValues values;
        for (int i = 0; i < 9; ++i) {
            // The phase starts below its listed minimum of 0, so that negative positions in the
            // wave are covered too.
            const double min = i == 8 ? -25 : params.GetItem(i).GetMin();
            const double max = params.GetItem(i).GetMax();
            const double corners[] = {min, max, params.GetItem(i).GetDefault()};
            values[i] = random() % 2 ? pick(corners) : between(min, max);
        }
        // Three times out of four the shape is exactly 0 or 1. Anything in between keeps the wave
        // chosen last, which the remaining cases cover.
        if (random() % 4) values[7] = random() % 2;
        return values;
    };

    for (int session = 0; session < 60; ++session) {
        CPlainFlanger plain;
        std::unique_ptr<IFilter> filter = std::make_unique<CFlanger>();
        CValues values = kDefaults;
        double sampleRate = pick(kRates);
        filter->Initialize({.applyDefaults = true}, sampleRate);
        plain.Initialize(sampleRate);
        plain.Update(values);

        for (int block = 0; block < 40; ++block) {
            SCOPED_TRACE(testing::Message() << "session " << session << ", block " << block);
            const int samples = pick(kLengths);
            // One draw decides on the rare events, so a block has at most one of them: 0 to 3
            // stand for a new rate, a reset, a clone and silence, and 16 to 19 mix in special
            // samples.
            const int event = random() % 20;
            if (event == 0) {
                sampleRate = pick(kRates);
                // Without applyDefaults the values stay, and only what depends on the sample rate
                // changes.
                filter->Initialize({}, sampleRate);
                plain.Initialize(sampleRate);
            }
            if (event == 1) {
                filter->Reset();
                plain.Reset();
            }
            if (event == 2) {
                // The clone is made before reset deletes the old filter. Its oscillator stands
                // still until values are applied, and the model is told to do the same.
                filter.reset(filter->Clone());
                plain.StopOscillator();
            }

            // Nothing moves, one parameter, or all; by increments, or by increments that move too.
            const CValues start = values;
            std::vector<CValues> increments;
            // 0 moves nothing, 1 and 2 move a single parameter, 3 moves all nine.
            const int moves = random() % 4;
            if (moves > 0 && samples > 0) {
                const CValues next = getValues();
                const int only = random() % 9;
                CValues increment{};
                for (int i = 0; i < 9; ++i) {
                    if (moves < 3 && i != only) continue;
                    values[i] = next[i];
                    // From 0 to 50 over 100 samples makes an increment of 0.5. An empty block gets
                    // no increments, which also avoids a division by zero.
                    increment[i] = (next[i] - start[i]) * (1.0 / samples);
                }
                increments = {increment};
                if (random() % 4 == 0) increments = Bend(increment, between(-1, 1), samples);
            }
            const bool marksStart = random() % 2;
            const CMoves variations(*filter, start, marksStart, values, increments);

            const int inputStride = random() % 4;
            // A stride of 0 feeds the same sample again and again and cannot be written to in
            // place. In place, both sides must share one stride.
            const bool isInPlace = inputStride > 0 && random() % 2;
            const int outputStride = isInPlace ? inputStride : 1 + random() % 3;
            const bool isSilent = event == 3;
            // The extra element keeps the buffer from being empty when the length or the stride is
            // 0.
            std::vector<float> input(samples * inputStride + 1);
            for (float& sample : input) {
                sample = static_cast<float>(isSilent ? 0 : between(-1, 1));
                if (event > 15 && random() % 16 == 0) sample = pick(kSpecial);
            }
            std::vector<float> expected(samples);
            // The model goes through a block in the order the flanger has to follow: start values
            // if they are marked, increments, samples, wrapping of the phase, end values. The end
            // values replace the summed ones, so rounding errors do not pile up from block to
            // block.
            if (!increments.empty() && marksStart) plain.Update(start);
            for (std::size_t i = 0; i < increments.size(); ++i)
                plain.SetIncrements(static_cast<int>(i), increments[i]);
            // Must run before the filter does, because a block in place overwrites its input.
            for (int i = 0; i < samples; ++i)
                expected[i] =
                    plain.Process(input[i * inputStride], static_cast<int>(increments.size()));
            plain.Wrap();
            if (!increments.empty()) plain.Update(values);

            // Filled beforehand, so a sample that the filter leaves out shows up as kUnset.
            std::vector<float> output(samples * outputStride + 1, CBlock::kUnset);
            CAudioStream streams[2];
            streams[0].buffer = input.data();
            streams[0].stride = inputStride;
            streams[1].buffer = isInPlace ? input.data() : output.data();
            streams[1].stride = outputStride;
            CAudioStreamToStreams inputs(&streams[0], false);
            CAudioStreamToStreams outputs(&streams[1], false);
            const CProcessData data{.inputs = &inputs,
                                    .outputs = &outputs,
                                    .samples = samples,
                                    .variations = increments.empty() ? nullptr : &variations};
            // Both branches need the same type, hence the cast of the result to void.
            isSilent ? void(filter->ProcessSilentInput(data)) : filter->Process(data);
            for (int i = 0; i < samples; ++i) {
                const float actual = streams[1].buffer[i * outputStride];
                // Extreme samples may overflow at the output, which is silent then.
                if (!std::isfinite(expected[i])) expected[i] = 0;
                // Compares bits because == would take 0 and -0 for equal.
                ASSERT_EQ(std::bit_cast<std::uint32_t>(actual),
                          std::bit_cast<std::uint32_t>(expected[i]))
                    << "sample " << i << ": " << actual << " instead of " << expected[i];
            }
        }
    }
}

TEST_F(CFlangerTest, DelaysAnImpulse) {
    Start(48000, {0, 0, 100, 0, 1, 0, 0.4f, 0, 0});
    const float unity = 1.0000228f; // the gain table interpolates around 0 dB
    std::vector<float> expected(100);
    // 1 ms at 48000 Hz is 48 samples, and the line itself adds one more. The depth is 0, so the
    // delay stands still.
    expected[49] = unity;
    EXPECT_EQ(Process(MakeImpulse(100)), expected);

    // The delayed mix feeds itself.
    Start(48000, {0, 100, 0, 50, 1, 0, 0.4f, 0, 0});
    expected.assign(100, 0);
    // Each pass takes 49 samples and halves the sound: 1, then 0.5 at 49 and 0.25 at 98.
    expected[0] = unity;
    expected[49] = unity * 0.5f;
    expected[98] = unity * 0.25f;
    EXPECT_EQ(Process(MakeImpulse(100)), expected);
}

TEST_F(CFlangerTest, GainScalesWhatGoesIn) {
    Start(48000, {20, 100, 0, 0, 5, 50, 0.4f, 0, 0});
    // 20 dB is a factor of 10, so 0.5 becomes 5; -20 dB below makes it 0.05.
    EXPECT_EQ(Process({0.5f}), std::vector{5.0f});
    Apply({-20, 100, 0, 0, 5, 50, 0.4f, 0, 0});
    EXPECT_EQ(Process({0.5f}), std::vector{0.05f});
}

// A ramp that comes out delayed tells the delay: it is as far behind as it is late.
TEST_F(CFlangerTest, SweepsTheDelay) {
    constexpr int kSamples = 48000;
    constexpr double kSlope = 1.0 / 1024;
    std::vector<float> ramp(kSamples);
    for (int i = 0; i < kSamples; ++i)
        ramp[i] = static_cast<float>(i * kSlope);

    struct {
        double shape, phase;
        double (*wave)(double);
    } const cases[] = {
        {0, 0, [](double x) { return std::sin(2 * std::numbers::pi * x); }},
        {0, 25, [](double x) { return std::cos(2 * std::numbers::pi * x); }},
        {1, 0, [](double x) { return x < 0.25   ? 4 * x
                                     : x < 0.75 ? 2 - 4 * x
                                                : 4 * x - 4; }},
    };
    for (const auto& [shape, phase, wave] : cases) {
        // A gain of 10 times a feedforward of 10 % is 1, and dry is 0, so the output is the
        // delayed ramp at its own height.
        Start(48000, {20, 0, 10, 0, 5, 80, 1, shape, phase});
        const auto output = Process(ramp);
        // Starts behind the longest delay of 433 samples; before that the line still holds zeros,
        // which tell nothing about the delay.
        for (int i = 1000; i < kSamples; i += 500) {
            const double delay = i - output[i] / kSlope;
            // 5 ms are 240 samples. A depth of 80 % swings them between 48 and 432, and the line
            // adds one. At 1 Hz, i / 48000 is the part of the cycle that has passed.
            EXPECT_NEAR(delay, (wave(i / 48000.0) * 0.8 + 1) * 240 + 1, 0.02) << i;
        }
    }
}

TEST_F(CFlangerTest, EchoesRingOutOverSilence) {
    Start(48000, {0, 100, 0, 90, 1, 0, 0.4f, 0, 0});
    EXPECT_EQ(flanger.GetTailSize(), -1);
    Process(MakeImpulse(10));
    ProcessSilence(20);
    const auto output = ProcessSilence(100);
    // The 10 and 20 samples before make this block start at sample 30, so the echoes of samples 49
    // and 98 are found at 19 and 68.
    EXPECT_NEAR(output[49 - 30], 0.9, 1e-4);
    EXPECT_NEAR(output[98 - 30], 0.81, 1e-4);
}

TEST_F(CFlangerTest, SweepKeepsItsTimeOverWhatIsSkipped) {
    const CValues values = {20, 0, 10, 0, 5, 100, 2, 0, 0};
    std::vector<float> ramp(4000);
    for (int i = 0; i < 4000; ++i)
        ramp[i] = static_cast<float>(i);

    Start(48000, values);
    Process(std::vector<float>(7000, 1));
    // The last sample reads at most 481 samples back, which is well inside the ramp of 4000. What
    // was processed or skipped before it can therefore matter only through the phase of the sweep.
    const float expected = Process(ramp).back();
    Start(48000, values);
    flanger.OnSkip(7000);
    EXPECT_NEAR(Process(ramp).back(), expected, 0.01);
}

TEST_F(CFlangerTest, ForgetsSamplesThatAreNoNumbers) {
    for (const float sample :
         {std::numeric_limits<float>::quiet_NaN(), std::numeric_limits<float>::infinity(), 3e38f}) {
        // At full feedback whatever gets into the line comes back for ever.
        Start(48000, {20, 100, 0, 100, 1, 0, 0.4f, 0, 0});
        Process({sample, sample, sample});
        // 200 samples are four rounds through the line of 49, enough for a remainder to come back.
        for (const float heard : Process(std::vector<float>(200)))
            EXPECT_EQ(heard, 0);
    }
}

// As a damaged preset may bring them.
bool IsBelow(const std::vector<float>& samples, float limit) {
    // A NaN fails the comparison, so it counts as too loud.
    return std::ranges::all_of(samples, [=](float x) { return std::abs(x) < limit; });
}

TEST_F(CFlangerTest, RecoversFromSenselessValues) {
    constexpr float kLoudest = 25; // 20 dB on top of a few echoes
    constexpr CValues kWet = {0, 100, 100, 50, 1, 50, 0.4f, 0, 0};
    const std::vector<float> sound(512, 0.5f);
    for (int param = 0; param < 9; ++param)
        for (const double value : {150.0, 1e9, -1e30, 1e300, 1.7e308, double(NAN)}) {
            SCOPED_TRACE(testing::Message() << param << " " << value);
            CValues values = kWet;
            values[param] = value;
            Start(48000, values);
            EXPECT_TRUE(IsBelow(Process(sound), kLoudest));

            CValues increments{};
            // Leads from the senseless value back to the wet one within the block, so the
            // increments are as extreme as the value itself.
            increments[param] = (kWet[param] - value) / 512;
            const CMoves moves(flanger, values, true, kWet, {increments});
            EXPECT_TRUE(IsBelow(Process(sound, &moves), kLoudest));

            Apply(kDefaults);
            // The defaults are fully dry at 0 dB, so the input must come through again; anything
            // left over from the bad value would show.
            EXPECT_NEAR(Process(sound).back(), 0.5f, 1e-4);
        }
}

TEST_F(CFlangerTest, PutsOutNumbersWhateverComesIn) {
    for (const double sampleRate : {48000.0, 1e-3, 4e10}) {
        Start(sampleRate, {20, 100, 100, 100, 0, 100, 20, 0, 0});
        // With infinity as the limit this demands only that each sample is finite.
        for (const float sample : {3e38f, INFINITY})
            EXPECT_TRUE(IsBelow(Process(std::vector<float>(100, sample)), INFINITY));
    }
}

TEST_F(CFlangerTest, SweepsOnThroughAVeryLongBlock) {
    Start(40, {0, 100, 100, 0, 5, 50, 20, 0, 0});
    // A sweep of 20 Hz at a sample rate of 40 moves half a table, 2048 steps, with each sample.
    // Over 1,100,000 samples that makes 2,252,800,000 steps, more than a 32-bit int can count. Dry
    // and delayed sound add up to about 1, well below the limit.
    EXPECT_TRUE(IsBelow(Process(std::vector<float>(1'100'000, 0.5f)), 2));
}

TEST_F(CFlangerTest, FollowsTheSampleRate) {
    const CValues values = {0, 0, 100, 0, 1, 0, 0.4f, 0, 0};
    Start(48000, values);
    flanger.Initialize({}, 96000);
    const auto output = Process(MakeImpulse(200));
    // The projection turns each sample into whether it is zero, so looking for 0 finds the first
    // one that is not. 1 ms at 96000 Hz is 96 samples, plus the one of the line.
    EXPECT_EQ(std::ranges::find(output, 0, [](float x) { return x == 0; }) - output.begin(), 97);
}

TEST_F(CFlangerTest, CloneGoesOnWithTheSound) {
    Start(48000, {0, 0, 100, 0, 1, 0, 0.4f, 1, 0});
    Process(MakeImpulse(10));
    // Cloned while the impulse is still in the line, and before the original goes on. The depth is
    // 0, so the halted oscillator of the clone makes no difference.
    const std::unique_ptr<CFlanger> clone(flanger.Clone());
    CBlock block({std::vector<float>(100)});
    clone->Process({.inputs = block, .outputs = block, .samples = 100});
    EXPECT_EQ(block.channels[0], Process(std::vector<float>(100)));
}

TEST_F(CFlangerTest, IsHarmlessBeforeItIsInitialised) {
    Apply(kDefaults);
    // Without Start there is no sample rate, and the samples pass unchanged.
    EXPECT_EQ(Process({1, 2}), (std::vector<float>{1, 2}));
}

} // namespace
