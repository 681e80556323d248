#include "plugin/vst/CHostStreams.h"

#include <algorithm>
#include <cmath>

namespace VantorExt::VSTPlugin {

using namespace Vantor::Audio::DSP;

CAudioStreams CHostStreams::Wrap(float** buffers, int bufferCount, int channels, int samples) {
    unconnected_ = 0;
    for (int i = 0; i < channels; ++i) {
        float* const buffer = buffers && i < bufferCount ? buffers[i] : nullptr;
        streams_[i].buffer = buffer ? buffer : &unconnected_;
        streams_[i].size = samples;
        streams_[i].stride = buffer ? 1 : 0;
    }
    return {channels, streams_.get(), false};
}

bool IsSilent(const CAudioStreams& streams, int samples) {
    constexpr double kSilence = 1e-10;
    for (int i = 0; i < streams.GetCount(); ++i) {
        const IAudioStream& stream = streams.GetItem(i);
        if (stream.GetStride() == 0) continue;
        const float* const data = stream.GetData();
        // What is not a number is no silence either.
        if (!std::all_of(data, data + samples, [](float x) { return std::abs(x) <= kSilence; }))
            return false;
    }
    return true;
}

} // namespace VantorExt::VSTPlugin
