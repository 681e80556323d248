/*
 * Answers the filter's questions about the host's transport from a single VstTimeInfo, which
 * GetTime fetches at the first question and then keeps by pointer. Tempo, time signature and
 * musical positions go through Get, which pairs a field with its validity flag. The transport
 * states are flags themselves, while the sample position and the sample rate are read without any
 * flag.
 */
#include "plugin/vst/CVSTTransportInfo.h"

#include <audioeffectx.h>

namespace VantorExt::VSTPlugin {

namespace {

// Hosts are known to fill in what is asked for here, and the rest anyway.
constexpr VstInt32 kRequest = kVstPpqPosValid | kVstTempoValid | kVstBarsValid | kVstCyclePosValid |
                              kVstTimeSigValid | kVstClockValid;
// These are bits 9 to 13 and 15. Bit 14, kVstSmpteValid, is not asked for, though the SMPTE
// getters still test it.
static_assert(kRequest == 0xBE00);

// Used when the host returns no time: with no flag set and each number 0, the getters answer 0 or
// false.
constexpr VstTimeInfo kNoTime{};

constexpr int kSubframes = 80; // to the frame

/// Codes of the frame rates, by the host's numbers.
constexpr int kFrameRates[] = {1, 2, 3, 5, 4, 6, 1, 1, 7, 8, 9, 10};

} // namespace

const VstTimeInfo& CVSTTransportInfo::GetTime() const {
    // After this call time_ is no longer null, so a host that had no answer is not asked again
    // during the block.
    if (!time_) time_ = effect_.getTimeInfo(kRequest);
    if (!time_) time_ = &kNoTime;
    return *time_;
}

bool CVSTTransportInfo::HasFlag(int flag) const {
    return GetTime().flags & flag;
}

template <class Value>
Value CVSTTransportInfo::Get(Value VstTimeInfo::*field, int flag) const {
    return HasFlag(flag) ? GetTime().*field : Value();
}

double CVSTTransportInfo::GetTempo() const {
    return Get(&VstTimeInfo::tempo, kVstTempoValid);
}

int CVSTTransportInfo::GetTimeSignatureNumerator() const {
    return Get(&VstTimeInfo::timeSigNumerator, kVstTimeSigValid);
}

int CVSTTransportInfo::GetTimeSignatureDenominator() const {
    return Get(&VstTimeInfo::timeSigDenominator, kVstTimeSigValid);
}

bool CVSTTransportInfo::IsPlaying() const {
    return HasFlag(kVstTransportPlaying);
}

bool CVSTTransportInfo::IsCycleActive() const {
    return HasFlag(kVstTransportCycleActive);
}

bool CVSTTransportInfo::IsRecording() const {
    return HasFlag(kVstTransportRecording);
}

std::int64_t CVSTTransportInfo::GetSamplePosition() const {
    // The cast cuts off the fraction, so for positions from 0 upwards the added half rounds: 99.6
    // becomes 100.
    return static_cast<std::int64_t>(GetTime().samplePos + 0.5);
}

double CVSTTransportInfo::GetTimePosition() const {
    const VstTimeInfo& time = GetTime();
    // A rate of 0 would divide by zero, and kNoTime has one. Sample 88200 at 44100 gives 2
    // seconds.
    return time.sampleRate == 0 ? 0 : time.samplePos / time.sampleRate;
}

double CVSTTransportInfo::GetPPQPosition() const {
    return Get(&VstTimeInfo::ppqPos, kVstPpqPosValid);
}

double CVSTTransportInfo::GetBarStartPosition() const {
    return Get(&VstTimeInfo::barStartPos, kVstBarsValid);
}

double CVSTTransportInfo::GetCycleStartPosition() const {
    return Get(&VstTimeInfo::cycleStartPos, kVstCyclePosValid);
}

double CVSTTransportInfo::GetCycleEndPosition() const {
    return Get(&VstTimeInfo::cycleEndPos, kVstCyclePosValid);
}

int CVSTTransportInfo::GetSMPTEFrameRate() const {
    // As unsigned, a negative rate becomes a huge number, so the one comparison below guards both
    // ends of the table. The host's 3 gives 5, and its 4 gives 4.
    const auto rate = static_cast<unsigned>(GetTime().smpteFrameRate);
    return HasFlag(kVstSmpteValid) && rate < std::size(kFrameRates) ? kFrameRates[rate] : 0;
}

double CVSTTransportInfo::GetSMPTEOffset() const {
    // The host counts subframes, so 120 gives 1.5 frames.
    return static_cast<double>(Get(&VstTimeInfo::smpteOffset, kVstSmpteValid)) / kSubframes;
}

} // namespace VantorExt::VSTPlugin
