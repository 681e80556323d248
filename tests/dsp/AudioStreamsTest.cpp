/*
 * Checks the helpers that copy, mix, clear and crossfade audio channels, and the stream types they
 * work on. Streams may skip samples by a stride, own their memory or stand for silence, and the
 * helpers have to respect each of these.
 */
#include "dsp/AudioStreams.h"

#include "tests/dsp/Blocks.h"

#include <gtest/gtest.h>

using namespace Vantor::Audio::DSP;

namespace {

TEST(AudioStreams, CountTheirSamplesByTheStride) {
    CAudioStream stream;
    stream.size = 7;
    stream.stride = 2;
    // Seven values at a stride of 2 hold 7 / 2 = 3 whole samples, and a stride of 0 counts as 1.
    EXPECT_EQ(stream.GetLength(), 3);
    stream.stride = 0;
    EXPECT_EQ(stream.GetLength(), 7);
    EXPECT_EQ(CAudioStreams(2, nullptr, true).GetCount(), 0);
}

TEST(AudioStreams, DeleteWhatTheyOwn) {
    auto* streams = new CAudioStream[2];
    streams[1].buffer = new float[4];
    // Only this stream owns its samples. The temporary below takes over the array and frees both
    // when the statement ends.
    streams[1].owned = true;
    EXPECT_EQ(CAudioStreams(2, streams, true).GetCount(), 2);
    EXPECT_EQ(CAudioStreamToStreams(new CEmptyStream(1), true).GetCount(), 1);
}

TEST(AudioStreams, CopyAndMixTheChannelsOfBoth) {
    CBlock from({{1, 2, 3, 4, 5, 6}, {7, 8, 9, 10, 11, 12}});
    CBlock to(1, 3);
    CopyStreams(*from, *to, 3);
    EXPECT_EQ(to.channels[0], (std::vector<float>{1, 2, 3}));

    CAudioStream everyOther;
    everyOther.buffer = from.channels[0].data();
    everyOther.stride = 2;
    // Reads 1, 3 and 5 and adds them to 1, 2 and 3.
    MixStream(everyOther, (*to).GetItem(0), 3);
    EXPECT_EQ(to.channels[0], (std::vector<float>{2, 5, 8}));

    CAudioStream nothing;
    // A stream without a buffer counts as silence: mixing it changes nothing, and copying it
    // writes zeros.
    MixStream(nothing, (*to).GetItem(0), 3);
    EXPECT_EQ(to.channels[0], (std::vector<float>{2, 5, 8}));
    CopyStream(nothing, (*to).GetItem(0), 2);
    EXPECT_EQ(to.channels[0], (std::vector<float>{0, 0, 8}));
    ClearStreams(*to);
    EXPECT_EQ(to.channels[0], (std::vector<float>{0, 0, 0}));
}

TEST(AudioStreams, SilenceIsReadAndNeverWritten) {
    CBlock block({{1, 2}});
    CEmptyStreams silence(3, 2);
    MixStreams(*block, silence, 2);
    CopyStreams(*block, silence, 2);
    CopyStreams(silence, *block, 2);
    EXPECT_EQ(block.channels[0], (std::vector<float>{0, 0}));
}

TEST(AudioStreams, CrossfadeEveryChannelAlike) {
    const CEmptyStreams silence(2, 4);
    CBlock block({{1, 1, 1, 1}, {2, 2, 2, 2}});
    float position = 0.9f;
    // The position rises through 0.9 and 0.95 and stops at 1, and false says that the fade is
    // over. Both channels must start from 0.9, or the second would not stay twice the first.
    EXPECT_FALSE(CrossfadeStreams(silence, *block, *block, 4, position, 0.05f));
    EXPECT_EQ(position, 1);
    for (int i = 0; i < 4; ++i) {
        EXPECT_FLOAT_EQ(block.channels[0][i], std::min(0.9f + 0.05f * i, 1.0f));
        EXPECT_EQ(block.channels[1][i], 2 * block.channels[0][i]);
    }
    EXPECT_TRUE(CrossfadeStreams(silence, *block, *block, 4, position, -0.1f));
    EXPECT_FLOAT_EQ(position, 0.6f);
}

} // namespace
