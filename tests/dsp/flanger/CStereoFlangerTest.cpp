/*
 * Checks that the stereo flanger gives the same samples as two mono flangers, one per channel,
 * whose phases lie apart by the spread, and that the stereo-from-mono templates join the
 * descriptions, values, tails and latencies of two halves. The comparison sends equal blocks and
 * parameter changes through three filters side by side. Changes travel through CDriver: Set writes
 * them to the end properties, and the next Process passes them along with its block and then
 * applies them. The allocation test compares a count of memory calls before and after its loop, so
 * its setup has to come first.
 */
#include "dsp/flanger/CStereoFlanger.h"

#include "dsp/CFilterBypassManager.h"
#include "tests/MemoryCalls.h"
#include "tests/Noise.h"
#include "tests/dsp/Blocks.h"
#include "tests/dsp/CTestFilter.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Vantor;
using namespace Vantor::Audio::DSP;
using PluginsFilters::CFlanger;
using PluginsFilters::CStereoFlanger;

namespace {

// Spread takes the index that the mono filter uses for its phase, so one index addresses both
// parameters in the tests below.
constexpr int kSpread = PluginsFilters::kPhase;

/// Drives a filter as the plug-in core does: changes go into the next block.
class CDriver {
public:
    // The filter is initialized before the variations, which are built from it. Its input
    // properties then come from the start properties, so filter and variations begin with the same
    // values.
    explicit CDriver(IFilter& filter) : filter_(filter) {
        filter.Initialize({.applyDefaults = true, .blockSize = 512}, 48000);
        variations_.Initialize(filter, 1);
        filter.SetInputProperties(variations_.GetStartProperties());
        variations_.ApplyChanges();
    }

    void Set(int param, double value) {
        SetParam(variations_.GetEndProperties(), param, value);
        isChanged_ = true;
    }

    // Works in place: the block is both input and output, so a caller who needs the input
    // afterwards must copy it first. Variations go along only after a Set; other blocks carry
    // none.
    void Process(CBlock& block, int samples, bool isSilent = false) {
        CProcessData data{.inputs = block, .outputs = block, .samples = samples};
        if (isChanged_) {
            variations_.SetBlockLength(samples);
            data.variations = &variations_;
        }
        // The cast to void gives both branches of the conditional the same type, as
        // ProcessSilentInput returns a value and Process does not.
        isSilent ? void(filter_.ProcessSilentInput(data)) : filter_.Process(data);
        // Comes after processing, because the filter needs start and end properties to differ
        // during the block. From here on the end values are the start of the next change.
        if (isChanged_) variations_.ApplyChanges();
        isChanged_ = false;
    }

private:
    IFilter& filter_;
    CFilterPropertiesVariations variations_;
    bool isChanged_ = false;
};

TEST(CStereoFlanger, HasSpreadInPlaceOfPhase) {
    const CStereoFlanger stereo;
    const CFlanger mono;
    const auto& params = stereo.GetInputParamsInfos();
    ASSERT_EQ(params.GetCount(), mono.GetInputParamsInfos().GetCount());
    for (int i = 0; i < kSpread; ++i)
        EXPECT_STREQ(params.GetItem(i).GetName(), mono.GetInputParamsInfos().GetItem(i).GetName());
    EXPECT_STREQ(params.GetItem(kSpread).GetName(), "Spread");
    EXPECT_EQ(params.GetItem(kSpread).GetDefault(), 100);
    EXPECT_STREQ(stereo.GetProductInfo()->GetComment(), "Classic Stereo Flanger Effect");
    EXPECT_EQ(stereo.GetProcessInfo().GetInputs().GetCount(), 2);
    EXPECT_EQ(stereo.GetProcessInfo().GetOutputs().GetCount(), 2);
    EXPECT_STREQ(stereo.GetProcessInfo().GetInputs().GetItem(1).GetName(), "In");
}

TEST(CStereoFlanger, IsTwoFlangersApartByTheSpread) {
    CStereoFlanger stereo;
    CFlanger left, right;
    CDriver stereoDriver(stereo), leftDriver(left), rightDriver(right);
    const auto set = [&](int param, double value) {
        stereoDriver.Set(param, value);
        // The spread is split evenly around zero: 100 becomes a phase of -25 on the left and 25 on
        // the right. Other parameters go to both sides unchanged.
        leftDriver.Set(param, param == kSpread ? -0.25 * value : value);
        rightDriver.Set(param, param == kSpread ? 0.25 * value : value);
    };

    set(PluginsFilters::kFeedforward, 70);
    set(kSpread, 100);
    for (int i = 0; i < 30; ++i) {
        // Lengths run from 10 to 590 samples, so changes are spread over blocks of very different
        // size.
        const int samples = 10 + 20 * i;
        CBlock both({MakeNoise(samples, i), MakeNoise(samples, i + 100)});
        // The mono inputs are taken before the stereo driver overwrites the noise in `both`.
        CBlock first({both.channels[0]});
        CBlock second({both.channels[1]});
        if (i % 3 == 0) set(kSpread, 7 * i);
        if (i % 5 == 0) set(PluginsFilters::kDelay, i / 3.0);
        // Blocks 0, 7, 14 and so on go through ProcessSilentInput in all three filters, which
        // keeps their states comparable.
        const bool isSilent = i % 7 == 0;
        stereoDriver.Process(both, samples, isSilent);
        leftDriver.Process(first, samples, isSilent);
        rightDriver.Process(second, samples, isSilent);
        ASSERT_EQ(both.channels[0], first.channels[0]) << "block " << i;
        ASSERT_EQ(both.channels[1], second.channels[0]) << "block " << i;
        // The channels get noise of different seeds, so equal outputs would mean that the
        // comparisons above prove little. Silent blocks are exempt.
        ASSERT_TRUE(isSilent || both.channels[0] != both.channels[1]);
    }

    // A clone lives on without its source.
    auto source = std::make_unique<CStereoFlanger>(stereo);
    const std::unique_ptr<IFilter> clone(source->Clone());
    source.reset();
    EXPECT_STREQ(clone->GetProductInfo()->GetVersion(), "2.0");
    CBlock block({MakeNoise(50, 1), MakeNoise(50, 2)});
    // Initializes the clone and runs one block after its source is destroyed. No samples are
    // compared; the calls just have to work.
    CDriver(*clone).Process(block, 50);
}

TEST(CStereoFlanger, AllocatesNothingOnTheAudioThread) {
    CStereoFlanger flanger;
    CDriver driver(flanger);
    CFilterBypassManager bypass;
    bypass.Prepare(&flanger, 512, 48000);
    bypass.SetCrossfadeTime(10);
    CFilterPropertiesVariations variations;
    variations.Initialize(flanger, 1);
    variations.ApplyChanges();
    CBlock block({MakeNoise(512, 1), MakeNoise(512, 2)});

    // Filter, bypass, variations and block exist by now, so whatever they allocate while being set
    // up is not counted.
    const int before = GetMemoryCalls();
    for (int i = 0; i < 200; ++i) {
        // The remainder is taken before the 1 is added, so lengths stay within 1 to 512, the size
        // given to Prepare. For i = 14 it is 518 % 512 + 1 = 7.
        const int samples = 1 + 37 * i % 512;
        CProcessData data{.inputs = block, .outputs = block, .samples = samples};
        // Two blocks of three carry changes, to between two and nine parameters at once, since i %
        // 9 is at least 1 here.
        if (i % 3) {
            for (int param = 0; param <= i % 9; ++param)
                SetParam(variations.GetEndProperties(), param, i % 2);
            variations.SetBlockLength(samples);
            data.variations = &variations;
        }
        // Bypass goes on at blocks 0, 40, 80 and off at 20, 60, 100, so crossfades in both
        // directions fall inside the counted stretch.
        if (i % 20 == 0) bypass.SetBypass(i % 40 == 0);
        i % 7 ? bypass.Process(data) : void(bypass.ProcessSilence(data));
        if (data.variations) variations.ApplyChanges();
    }
    EXPECT_EQ(GetMemoryCalls(), before);

    // A control for the count: one stream buffer and one vector must add exactly two calls.
    // Without it, a counter that stood still would pass the check above.
    const CDynamicAudioStreams streams(2);
    const std::vector<float> samples(9);
    EXPECT_EQ(GetMemoryCalls(), before + 2) << "both kinds of allocation count";
}

TEST(TMonoToStereoInfo, DoublesARangeOfDescriptions) {
    using DataModel::Objects::CParamInfo;
    using DataModel::Objects::IConstParamInfo;
    // Three descriptions, the last with a null name, to show how names are marked inside and
    // outside the doubled range.
    CTestFilter mono;
    auto& params = mono.outputParams_.GetStorage();
    params.Resize(3, true);
    params[0].SetName("A");
    params[1].SetName("B");
    params[1].SetMax(7);
    params[2].SetName(nullptr);

    const auto getNames = [&](int first, int last) {
        const TMonoToStereoInfo<CParamInfo, IConstParamInfo> infos(mono.GetOutputParamsInfos(),
                                                                   first, last);
        std::string names;
        for (int i = 0; i < infos.GetCount(); ++i)
            names +=
                std::string(infos.GetItem(i).GetName() ? infos.GetItem(i).GetName() : "-") + ",";
        return names;
    };
    // A last index of -1 means up to the end. The whole range is listed for the left side, then
    // again for the right, and a null name turns into the bare suffix.
    EXPECT_EQ(getNames(0, -1), "A (L),B (L), (L),A (R),B (R), (R),");
    // With the range 1 to 1 just B is doubled, at its own place. A and the null name stay single
    // and unmarked, hence 3 + 1 = 4 entries.
    EXPECT_EQ(getNames(1, 1), "A,B (L),B (R),-,");
}

/// A mono filter with two outputs.
class CMeter : public CTestFilter {
public:
    CMeter() {
        outputParams_.GetStorage().Resize(2, true);
        outputParams_.GetStorage()[0].SetName("Level");
        outputParams_.GetStorage()[1].SetName("Peak");
    }
    const CValues<double>& GetOutputParamsValues() const override { return values; }

    // Public, so that a test can give each half its own values. The count of two matches the
    // descriptions made in the constructor.
    CParamsValues values{2};
};

TEST(TStereoFromMonoFilter, ListsTheOutputsOfBoth) {
    // Makes the two halves accessible, so that each can be set and read separately.
    struct : TStereoFromMonoFilter<CMeter> {
        using TStereoFromMonoFilter::left_;
        using TStereoFromMonoFilter::right_;
    } stereo;
    stereo.left_.values.SetValue(1, 2);
    stereo.right_.values.SetValue(0, 3);
    const char* const names[] = {"Level (L)", "Peak (L)", "Level (R)", "Peak (R)"};
    // Left values come first, then right ones: index 1 of the left half stays at 1, index 0 of the
    // right half moves to 2.
    const double values[] = {0, 2, 3, 0};
    ASSERT_EQ(stereo.GetOutputParamsInfos().GetCount(), 4);
    ASSERT_EQ(stereo.GetOutputParamsValues().GetCount(), 4);
    for (int i = 0; i < 4; ++i) {
        EXPECT_STREQ(stereo.GetOutputParamsInfos().GetItem(i).GetName(), names[i]);
        EXPECT_EQ(stereo.GetOutputParamsValues().GetValue(i), values[i]);
    }

    // A negative tail in either half gives -1, even for 5 and -3; otherwise the longer tail
    // counts.
    for (const auto& [left, right, both] :
         {std::array{-1, 5, -1}, {5, -3, -1}, {3, 7, 7}, {7, 3, 7}}) {
        stereo.left_.tailSize_ = left;
        stereo.right_.tailSize_ = right;
        EXPECT_EQ(stereo.GetTailSize(), both);
    }
    stereo.right_.latency_ = 12;
    EXPECT_EQ(stereo.GetLatency(), 12);

    // One half at work is enough; the other rests.
    stereo.left_.tailSize_ = 0;
    CBlock output(2, 4);
    EXPECT_TRUE(stereo.ProcessSilentInput({.outputs = output, .samples = 4}));
    EXPECT_EQ(stereo.left_.log, "skip 4;");
    EXPECT_EQ(stereo.right_.log, "process 4;post;");
}

} // namespace
