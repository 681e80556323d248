#pragma once

#include "dsp/CProcessData.h"
#include "foundation/Core/TCircularBuffer.h"

#include <deque>

namespace Vantor::Audio::DSP {

/// Delays some channels by the same number of samples: makes the sound that bypasses a plug-in as
/// late as that which goes through it. Allocates only when the delay outgrows it.
class CMultiChannelDelayLine {
public:
    explicit CMultiChannelDelayLine(int channels) { Configure(0, channels); }

    /// Makes room and silences the line. A count below 1 keeps the channels.
    void Configure(int maxDelay, int channels);
    /// A line that has to grow for it is silenced.
    void SetDelay(int delay);

    /// Takes in the block's inputs and leaves its outputs alone.
    void Write(const CProcessData& data);
    /// Returns how many of the outputs it wrote, from the first on. They may be the inputs.
    int Process(const CProcessData& data);
    /// The same for a block without inputs: gives out what is left, and then silence.
    int Drain(const CProcessData& data);

private:
    using Ring = Core::TCircularBuffer<float>;

    void Reserve(int delay);
    int CountChannels(const Containers::IConstCount* inputs,
                      const Containers::IConstCount* outputs) const;
    void Delay(Ring& ring, const IAudioStream& input, IAudioStream& output, int samples) const;

    std::deque<Ring> rings_;
    int delay_ = 0;
};

} // namespace Vantor::Audio::DSP
