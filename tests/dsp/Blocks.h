#pragma once

#include "dsp/AudioStreams.h"
#include "dsp/CFilterPropertiesVariations.h"
#include "dsp/CProcessData.h"
#include "dsp/IFilter.h"

#include <array>
#include <vector>

/// Sound of a few channels, each a vector of samples, as a host hands it over.
class CBlock {
public:
    explicit CBlock(std::vector<std::vector<float>> samples)
        : channels(std::move(samples)), views_(channels.size()),
          streams_(static_cast<int>(views_.size()), views_.data(), false) {
        for (std::size_t i = 0; i < channels.size(); ++i) {
            views_[i].buffer = channels[i].data();
            views_[i].size = static_cast<int>(channels[i].size());
        }
    }
    CBlock(int channels, int samples)
        : CBlock(std::vector(channels, std::vector<float>(samples, kUnset))) {}

    operator Vantor::Containers::IVector<Vantor::Audio::DSP::IAudioStream>*() { return &streams_; }
    Vantor::Containers::IVector<Vantor::Audio::DSP::IAudioStream>& operator*() { return streams_; }

    static constexpr float kUnset = -77;

    std::vector<std::vector<float>> channels;

private:
    std::vector<Vantor::Audio::DSP::CAudioStream> views_;
    Vantor::Audio::DSP::CAudioStreams streams_;
};

/// Writes a value as the plug-in core does, and marks it.
inline void SetParam(Vantor::Audio::DSP::CFilterProperties& properties, int index, double value) {
    properties.GetParamsValues().SetValue(index, value);
    properties.GetDirtyFlags(Vantor::Audio::DSP::kParams).GetItem(index).SetDirty();
}
