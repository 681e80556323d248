#pragma once

#include "dsp/ITransportInfo.h"

class AudioEffectX;
struct VstTimeInfo;

namespace VantorExt::VSTPlugin {

/// The host's transport during one block. The host is asked once, and only when the filter wants to
/// know anything. Made for each block on the audio thread.
class CVSTTransportInfo : public Vantor::Audio::DSP::ITransportInfo {
public:
    explicit CVSTTransportInfo(AudioEffectX& effect) : effect_(effect) {}

    double GetTempo() const override;
    int GetTimeSignatureNumerator() const override;
    int GetTimeSignatureDenominator() const override;
    bool IsPlaying() const override;
    bool IsCycleActive() const override;
    bool IsRecording() const override;
    std::int64_t GetSamplePosition() const override;
    double GetTimePosition() const override;
    double GetPPQPosition() const override;
    double GetBarStartPosition() const override;
    double GetCycleStartPosition() const override;
    double GetCycleEndPosition() const override;
    int GetSMPTEFrameRate() const override;
    double GetSMPTEOffset() const override;

private:
    const VstTimeInfo& GetTime() const;
    bool HasFlag(int flag) const;
    /// The field, or 0 while its flag is not set.
    template <class Value>
    Value Get(Value VstTimeInfo::*field, int flag) const;

    AudioEffectX& effect_;
    mutable const VstTimeInfo* time_ = nullptr; // null until the host was asked
};

} // namespace VantorExt::VSTPlugin
