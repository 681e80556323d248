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
    explicit CBlock(std::vector<std::vector<float>> channels)
        : channels(std::move(channels)), views_(this->channels.size()),
          streams_(static_cast<int>(views_.size()), views_.data(), false) {
        Update();
    }
    CBlock(int channels, int samples)
        : CBlock(std::vector(channels, std::vector<float>(samples, kUnset))) {}

    operator Vantor::Containers::IVector<Vantor::Audio::DSP::IAudioStream>*() { return &streams_; }

    /// Shows the samples from `first` on, as many as there are to the end or `count`.
    void Update(int first = 0, int count = -1) {
        for (std::size_t i = 0; i < channels.size(); ++i) {
            views_[i].buffer = channels[i].data();
            views_[i].offset = first;
            views_[i].size = count < 0 ? static_cast<int>(channels[i].size()) - first : count;
        }
    }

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
