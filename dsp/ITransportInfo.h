#pragma once

#include <cstdint>

namespace Vantor::Audio::DSP {

/// Where the host's song stands while a block is processed. What the host does not tell is 0.
class ITransportInfo {
public:
    /// In beats per minute.
    virtual double GetTempo() const = 0;
    virtual int GetTimeSignatureNumerator() const = 0;
    virtual int GetTimeSignatureDenominator() const = 0;
    virtual bool IsPlaying() const = 0;
    virtual bool IsCycleActive() const = 0;
    virtual bool IsRecording() const = 0;
    virtual std::int64_t GetSamplePosition() const = 0;
    /// In seconds.
    virtual double GetTimePosition() const = 0;
    // In quarter notes.
    virtual double GetPPQPosition() const = 0;
    virtual double GetBarStartPosition() const = 0;
    virtual double GetCycleStartPosition() const = 0;
    virtual double GetCycleEndPosition() const = 0;
    /// 1: 24 frames a second, 2: 25, 3: 29.97, 4: 29.97 drop, 5: 30, 6: 30 drop, 9: 23.976, 10:
    /// 24.976.
    virtual int GetSMPTEFrameRate() const = 0;
    /// In frames.
    virtual double GetSMPTEOffset() const = 0;
    virtual ~ITransportInfo() = default;
};

} // namespace Vantor::Audio::DSP
