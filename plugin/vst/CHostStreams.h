#pragma once

#include "dsp/AudioStreams.h"

#include <memory>

namespace VantorExt::VSTPlugin {

/// Hands the host's buffers, those of the inputs or those of the outputs, to the filter as streams.
/// Made once, used by the audio thread.
class CHostStreams {
public:
    explicit CHostStreams(int maxChannels)
        : streams_(std::make_unique<Vantor::Audio::DSP::CAudioStream[]>(maxChannels)) {}

    /// For one block. A channel for which the host has no buffer reads as silence, and what is
    /// written to it is lost.
    Vantor::Audio::DSP::CAudioStreams Wrap(float** buffers, int bufferCount, int channels,
                                           int samples);

private:
    std::unique_ptr<Vantor::Audio::DSP::CAudioStream[]> streams_;
    float unconnected_ = 0;
};

/// Whether a listener would hear nothing.
bool IsSilent(const Vantor::Audio::DSP::CAudioStreams& streams, int samples);

} // namespace VantorExt::VSTPlugin
