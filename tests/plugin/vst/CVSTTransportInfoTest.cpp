/*
 * Checks how the host's time information is fetched and interpreted. AnswerEffect plays the host
 * for a minimal effect and hands out a pointer to the fixture's time structure, which a test
 * alters before it builds or reads a CVSTTransportInfo. The pointer and the request counter are
 * globals because the callback is a plain function, and the fixture's constructor resets both.
 */
#include "plugin/vst/CVSTTransportInfo.h"

#include <audioeffectx.h>
#include <gtest/gtest.h>

namespace VantorExt::VSTPlugin {
namespace {

/// What the host tells, and how often it was asked.
VstTimeInfo* hostTime = nullptr;
int requests = 0;

VstIntPtr AnswerEffect(AEffect*, VstInt32 opcode, VstInt32, VstIntPtr value, void*, float) {
    if (opcode != audioMasterGetTime) return 0;
    ++requests;
    // With this opcode the value tells the host which fields are wanted, so a changed mask means
    // that a field is no longer asked for.
    EXPECT_EQ(0xBE00, value);
    return reinterpret_cast<VstIntPtr>(hostTime);
}

class CVSTTransportInfoTest : public testing::Test {
protected:
    CVSTTransportInfoTest() {
        hostTime = &time;
        requests = 0;
    }

    class CEffect : public AudioEffectX {
    public:
        CEffect() : AudioEffectX(&AnswerEffect, 1, 0) {}
        void processReplacing(float**, float**, VstInt32) override {}
    };

    CEffect effect;
    // The flags start at zero, so the host vouches for nothing until a test sets them. The SMPTE
    // offset is counted in 80ths of a frame: 40 is read as 0.5.
    VstTimeInfo time{.samplePos = 99.5,
                     .sampleRate = 100,
                     .nanoSeconds = 0,
                     .ppqPos = 1,
                     .tempo = 120,
                     .barStartPos = 2,
                     .cycleStartPos = 3,
                     .cycleEndPos = 4,
                     .timeSigNumerator = 6,
                     .timeSigDenominator = 8,
                     .smpteOffset = 40,
                     .smpteFrameRate = kVstSmpte30fps,
                     .samplesToNextClock = 0,
                     .flags = 0};
};

TEST_F(CVSTTransportInfoTest, TellsOnlyWhatTheHostVouchesFor) {
    const struct {
        int flag;
        double (*get)(const CVSTTransportInfo&);
        double value;
    } cases[] = {
        {kVstTempoValid, [](auto& info) { return info.GetTempo(); }, 120},
        {kVstTimeSigValid, [](auto& info) { return 1. * info.GetTimeSignatureNumerator(); }, 6},
        {kVstTimeSigValid, [](auto& info) { return 1. * info.GetTimeSignatureDenominator(); }, 8},
        {kVstTransportPlaying, [](auto& info) { return 1. * info.IsPlaying(); }, 1},
        {kVstTransportCycleActive, [](auto& info) { return 1. * info.IsCycleActive(); }, 1},
        {kVstTransportRecording, [](auto& info) { return 1. * info.IsRecording(); }, 1},
        {kVstPpqPosValid, [](auto& info) { return info.GetPPQPosition(); }, 1},
        {kVstBarsValid, [](auto& info) { return info.GetBarStartPosition(); }, 2},
        {kVstCyclePosValid, [](auto& info) { return info.GetCycleStartPosition(); }, 3},
        {kVstCyclePosValid, [](auto& info) { return info.GetCycleEndPosition(); }, 4},
        {kVstSmpteValid, [](auto& info) { return 1. * info.GetSMPTEFrameRate(); }, 5},
        {kVstSmpteValid, [](auto& info) { return info.GetSMPTEOffset(); }, 0.5},
    };
    // Each getter is read twice: with its own flag alone it must give the value, and with all
    // flags except its own it must give 0. The second run catches a getter that looks at the wrong
    // flag.
    for (const auto& expected : cases) {
        time.flags = expected.flag;
        EXPECT_EQ(expected.value, expected.get(CVSTTransportInfo(effect))) << expected.flag;
        time.flags = ~expected.flag;
        EXPECT_EQ(0, expected.get(CVSTTransportInfo(effect))) << expected.flag;
    }
}

TEST_F(CVSTTransportInfoTest, AsksTheHostOnceAndOnlyWhenNeeded) {
    const CVSTTransportInfo info(effect);
    EXPECT_EQ(0, requests);
    // 99.5 is rounded to 100, while the time is taken from the unrounded position: 99.5 / 100 =
    // 0.995.
    EXPECT_EQ(100, info.GetSamplePosition());
    EXPECT_EQ(0.995, info.GetTimePosition());
    EXPECT_EQ(1, requests);
    // The host's structure is read in place, so these changes show without another request. A
    // sample rate of 0 must give time 0 instead of a division by zero.
    time.samplePos = 99.4;
    time.sampleRate = 0;
    EXPECT_EQ(99, info.GetSamplePosition());
    EXPECT_EQ(0, info.GetTimePosition());

    hostTime = nullptr;
    // A host may answer with null. That answer is remembered as well: three getters cost one
    // request, which makes two in the whole test.
    const CVSTTransportInfo timeless(effect);
    EXPECT_EQ(0, timeless.GetTempo());
    EXPECT_EQ(0, timeless.GetTimePosition());
    EXPECT_FALSE(timeless.IsPlaying());
    EXPECT_EQ(2, requests);
}

TEST_F(CVSTTransportInfoTest, KnowsTheFrameRates) {
    time.flags = kVstSmpteValid;
    // The entry for a rate is at rate + 1, so that -1 can be tried too. Rates 3 and 4 give 5 and
    // 4, so the codes cannot be had by adding an offset. What is unknown, -1 and from 12 on, gives
    // 0.
    const int codes[] = {0, 1, 2, 3, 5, 4, 6, 1, 1, 7, 8, 9, 10, 0, 0, 0};
    for (int rate = -1; rate <= 14; ++rate) {
        time.smpteFrameRate = rate;
        EXPECT_EQ(codes[rate + 1], CVSTTransportInfo(effect).GetSMPTEFrameRate()) << rate;
    }
}

} // namespace
} // namespace VantorExt::VSTPlugin
