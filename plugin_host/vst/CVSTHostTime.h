#pragma once

#include "foundation/System/timers/CPreciseCPUWatch.h"

#include <aeffectx.h>

namespace Vantor::Audio::DSP {
class ITransportInfo;
}

namespace Vantor::Audio::VSTHost {

/// Where the song stands, as a hosted plug-in reads it. For the audio thread.
class CVSTHostTime {
public:
    explicit CVSTHostTime(double sampleRate) { Reset(sampleRate); }

    VstTimeInfo* GetInfo() { return &info_; }

    /// The start of a song of which nothing is known.
    void Reset(double sampleRate);
    /// At the start of a block.
    void Update(const DSP::ITransportInfo& transport, double sampleRate);
    /// On to the next piece of a block that is cut.
    void Advance(int samples);

private:
    void SetFlags(VstInt32 flags, bool areSet);
    void ReadClock();
    void ReadState(const DSP::ITransportInfo& transport);
    void ReadMeter(const DSP::ITransportInfo& transport);
    void ReadFrames(const DSP::ITransportInfo& transport);

    VstTimeInfo info_{};
    System::CPreciseCPUWatch watch_;
};

} // namespace Vantor::Audio::VSTHost
