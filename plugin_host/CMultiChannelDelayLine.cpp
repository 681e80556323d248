/*
 * Keeps a ring of past samples for each channel and gives them out delay_ samples later. Process
 * and Drain read and fill the rings through Delay, while Write only fills them. Each ring must
 * hold at least delay_ samples, which Reserve sees to. There is no lock, so resizing must not
 * overlap with processing.
 */
#include "plugin_host/CMultiChannelDelayLine.h"

#include "dsp/AudioStreams.h"

#include <algorithm>

namespace Vantor::Audio::DSP {

void CMultiChannelDelayLine::Configure(int maxDelay, int channels) {
    while (std::ssize(rings_) < channels)
        rings_.emplace_back(0);
    while (channels > 0 && std::ssize(rings_) > channels)
        rings_.pop_back();
    // The delay in use counts too: with delay_ at 64, a maxDelay of 0 still leaves room for 64.
    Reserve(std::max(maxDelay, delay_));
    for (Ring& ring : rings_)
        ring.Fill(0);
}

void CMultiChannelDelayLine::SetDelay(int delay) {
    delay_ = std::clamp(delay, 0, Ring::kMaxCount);
    Reserve(delay_);
}

void CMultiChannelDelayLine::Reserve(int delay) {
    for (Ring& ring : rings_) {
        // Rings only grow. One that is long enough keeps its sound.
        if (ring.GetCount() >= delay) continue;
        ring.SetCount(delay);
        ring.Fill(0);
    }
}

int CMultiChannelDelayLine::CountChannels(const Containers::IConstCount* inputs,
                                          const Containers::IConstCount* outputs) const {
    if (!inputs || !outputs) return 0;
    // The smallest count wins: 2 inputs, 6 outputs and 4 rings give 2.
    return std::min({inputs->GetCount(), outputs->GetCount(), static_cast<int>(rings_.size())});
}

void CMultiChannelDelayLine::Write(const CProcessData& data) {
    const int channels = CountChannels(data.inputs, data.outputs);
    for (int channel = 0; channel < channels; ++channel) {
        // Only the newest samples that fit are stored: 512 samples for a ring of 100 start at
        // index 412.
        Ring& ring = rings_[channel];
        const IAudioStream& input = data.inputs->GetItem(channel);
        const float* const samples = input.GetData();
        const int stride = input.GetStride();
        // Earlier samples would be overwritten within this block.
        for (int i = std::max(data.samples - ring.GetCount(), 0); i < data.samples; ++i)
            ring.Write(samples ? samples[i * stride] : 0);
    }
}

int CMultiChannelDelayLine::Process(const CProcessData& data) {
    if (!data.inputs) return Drain(data);
    if (!data.outputs) return 0;
    if (delay_ == 0) {
        // Fills the rings even without a delay, so that a later one finds real sound. It comes
        // before the copy because the outputs may be the inputs.
        Write(data);
        CopyStreams(*data.inputs, *data.outputs, data.samples);
        return std::min(data.inputs->GetCount(), data.outputs->GetCount());
    }
    const int channels = CountChannels(data.inputs, data.outputs);
    for (int i = 0; i < channels; ++i)
        Delay(rings_[i], data.inputs->GetItem(i), data.outputs->GetItem(i), data.samples);
    return channels;
}

int CMultiChannelDelayLine::Drain(const CProcessData& data) {
    // The outputs stand in for the missing inputs; null outputs give 0 channels.
    const int channels = CountChannels(data.outputs, data.outputs);
    for (int i = 0; i < channels; ++i)
        Delay(rings_[i], CEmptyStream(data.samples), data.outputs->GetItem(i), data.samples);
    return channels;
}

void CMultiChannelDelayLine::Delay(Ring& ring, const IAudioStream& input, IAudioStream& output,
                                   int samples) const {
    const float* const from = input.GetData();
    float* const to = output.GetData();
    const int fromStride = input.GetStride();
    const int toStride = output.GetStride();
    for (int i = 0; i < samples; ++i) {
        // Read before the write, so a delay of 1 gets the sample written last, Read(0). The output
        // is set after the input was read, which lets both share a buffer.
        const float late = delay_ > 0 ? ring.Read(delay_ - 1) : 0;
        ring.Write(from ? from[i * fromStride] : 0);
        if (to) to[i * toStride] = late;
    }
}

} // namespace Vantor::Audio::DSP
