/*
 * Checks what the filter base class does around the processing of a concrete filter: the order of
 * its hooks, its rest during silence, its parameters and its choice of a configuration. The test
 * filter writes each hook it receives into a log, which the tests compare as text. How much
 * silence has passed since the last sound is kept between calls, so the order of the blocks
 * matters.
 */
#include "dsp/CBaseCoreDSPFilter.h"

#include "dsp/CFilterPropertiesVariations.h"
#include "tests/dsp/Blocks.h"
#include "tests/dsp/CTestFilter.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Vantor;
using namespace Vantor::Audio::DSP;

namespace {

class CBaseCoreDSPFilterTest : public testing::Test {
protected:
    bool ProcessSilence(int samples, const IConstFilterPropertiesVariations* variations = nullptr) {
        // The block starts out filled with a marker value, so the zeros expected below must have
        // been written, even when the filter rests.
        CBlock output(1, samples);
        const bool result = filter.ProcessSilentInput(
            {.outputs = output, .samples = samples, .variations = variations});
        EXPECT_EQ(output.channels[0], std::vector<float>(samples));
        return result;
    }

    void ExpectLog(const char* expected) {
        EXPECT_EQ(filter.log, expected);
        // Emptied so that the next check sees only what happened after this one.
        filter.log.clear();
    }

    // Has to be called before the filter or the variations are initialized, as the tests read the
    // defaults from there.
    void AddParam(double defaultValue) {
        auto& params = filter.inputParams_.GetStorage();
        params.Resize(params.GetSize() + 1, true);
        params[params.GetSize() - 1].SetDefault(defaultValue);
    }

    CTestFilter filter;
};

TEST_F(CBaseCoreDSPFilterTest, AppliesDefaultsWhenAsked) {
    AddParam(3);
    AddParam(4);
    filter.Initialize({.applyDefaults = true}, 48000);
    ExpectLog("initialize;params 3 4;reset;");
    filter.Initialize({}, 48000);
    ExpectLog("initialize;reset;");
    filter.Start();
    ExpectLog("prestart;start;");
}

TEST_F(CBaseCoreDSPFilterTest, RestsWhenTheTailOfSilenceIsOver) {
    EXPECT_FALSE(ProcessSilence(512));
    ExpectLog("skip 512;");

    filter.tailSize_ = 1000;
    filter.Initialize({}, 48000);
    filter.log.clear();
    // Before these blocks 0, 512 and 1024 samples of silence have passed. The tail of 1000 is over
    // only before the third, which is skipped.
    EXPECT_TRUE(ProcessSilence(512));
    EXPECT_TRUE(ProcessSilence(512));
    EXPECT_FALSE(ProcessSilence(512));
    ExpectLog("process 512;post;process 512;post;skip 512;");

    CBlock sound({std::vector{1.0f}});
    // A single sample of sound starts the tail anew, so the next 1000 silent samples are processed
    // again.
    filter.Process({.inputs = sound, .outputs = sound, .samples = 1});
    EXPECT_EQ(sound.channels[0][0], 2);
    EXPECT_TRUE(ProcessSilence(1000));
    EXPECT_FALSE(ProcessSilence(1));
    filter.mustProcessSilence = true;
    EXPECT_TRUE(ProcessSilence(1));

    filter.mustProcessSilence = false;
    // A tail of -1 never ends, however long the silence lasts.
    filter.tailSize_ = -1;
    EXPECT_TRUE(ProcessSilence(100000));
}

TEST_F(CBaseCoreDSPFilterTest, ParametersMoveOnWhileItRests) {
    AddParam(1);
    CFilterPropertiesVariations variations;
    variations.Initialize(filter, 1);
    SetParam(variations.GetEndProperties(), 0, 2);
    variations.SetBlockLength(8);
    // The skipped block still applies the parameter's value at its start, 1, and at its end, 2.
    // Otherwise the filter would wake up with an old value.
    EXPECT_FALSE(ProcessSilence(8, &variations));
    ExpectLog("params 1;skip 8;params 2;");
}

TEST_F(CBaseCoreDSPFilterTest, NeedsBothSidesOfABlock) {
    CBlock block({std::vector{1.0f}});
    filter.Process({.inputs = block, .samples = 1});
    filter.Process({.outputs = block, .samples = 1});
    // With one side missing the samples are not processed, but the step after processing still
    // runs.
    ExpectLog("post;post;");
    EXPECT_FALSE(filter.ProcessSilentInput({.samples = 1}));
    ExpectLog("");
}

TEST_F(CBaseCoreDSPFilterTest, WorksInTheConfigurationItWasGiven) {
    auto& alternatives = filter.processInfo.GetConfigurations().GetStorage();
    alternatives.Resize(2, true);
    alternatives[1] = CIOConfiguration(3, 1, "Surround");
    // Indexes -1 and 2 lie outside the two alternatives and lead to the filter's ordinary single
    // input. Index 0 selects the first alternative, which has no inputs here.
    for (const auto& [index, inputs] : {std::pair{-1, 1}, {0, 0}, {1, 3}, {2, 1}}) {
        filter.Initialize({.ioConfigIndex = index}, 48000);
        EXPECT_EQ(filter.GetCurrentIOConfiguration().GetInputs().GetCount(), inputs) << index;
    }
    const std::unique_ptr<IFilter> clone(filter.Clone());
    EXPECT_STREQ(clone->GetProcessInfo().GetConfigurations().GetItem(1).GetName(), "Surround");
}

// Callers may ask for these collections without checking first, so each one exists and is empty.
TEST_F(CBaseCoreDSPFilterTest, HasNoOutputValuesOfItsOwn) {
    EXPECT_EQ(filter.GetOutputParamsValues().GetCount(), 0);
    EXPECT_EQ(filter.GetGUIOutputParamsValues().GetCount(), 0);
    EXPECT_EQ(filter.GetOutputStringsValues().GetCount(), 0);
    EXPECT_EQ(filter.GetOutputCurvesValues().GetCount(), 0);
    EXPECT_EQ(filter.GetOutputSurfacesValues().GetCount(), 0);
    EXPECT_EQ(filter.GetOutputCustomPropertiesValues().GetCount(), 0);
    EXPECT_EQ(filter.GetOutputStringsDirty().GetCount(), 0);
    EXPECT_EQ(filter.GetOutputCurvesDirty().GetCount(), 0);
    EXPECT_EQ(filter.GetOutputSurfacesDirty().GetCount(), 0);
    EXPECT_EQ(filter.GetOutputCustomPropertiesDirty().GetCount(), 0);
    EXPECT_EQ(filter.GetLegacyPresets()->GetCount(), 0);
}

} // namespace
