#include "plugin/editor/CGUIConnections.h"

#include "foundation/Core/values/TValue.h"

#include <gtest/gtest.h>

namespace Vantor::Audio::Plugin {
namespace {

TEST(CGUIConnections, CopiesKeepApartWhatIsOfOneType) {
    const Core::TValue<int> inputs, outputs;
    const Core::TValue<double> sampleRate, blockSize;
    Core::TValue<bool> midiInput, midiOutput;
    CGUIConnections record;
    record.connectedInputsCount = &inputs;
    record.connectedOutputsCount = &outputs;
    record.sampleRate = &sampleRate;
    record.maxBlockSize = &blockSize;
    record.useDefaultMIDIInputSettings = &midiInput;
    record.useDefaultMIDIOutputSettings = &midiOutput;
    record.options = {true, true, true, true, false};

    CGUIConnections copy;
    copy.CopyFrom(&record);
    EXPECT_EQ(&inputs, copy.GetConnectedInputsCount());
    EXPECT_EQ(&outputs, copy.GetConnectedOutputsCount());
    EXPECT_EQ(&sampleRate, copy.GetSampleRate());
    EXPECT_EQ(&blockSize, copy.GetMaxBlockSize());
    EXPECT_EQ(&midiInput, copy.GetUseDefaultMIDIInputSettings());
    EXPECT_EQ(&midiOutput, copy.GetUseDefaultMIDIOutputSettings());
    EXPECT_EQ(record.options, copy.GetOptions());

    copy.CopyFrom(nullptr);
    EXPECT_FALSE(copy.GetSampleRate());
    EXPECT_EQ(kDefaultPluginOptions, copy.GetOptions());
}

} // namespace
} // namespace Vantor::Audio::Plugin
