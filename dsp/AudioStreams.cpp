#include "dsp/AudioStreams.h"

#include <algorithm>
#include <cstddef>

namespace Vantor::Audio::DSP {

using CConstStreams = Containers::IConstVector<IAudioStream>;
using CStreams = Containers::IVector<IAudioStream>;

CAudioStream::~CAudioStream() {
    if (owned) delete[] buffer;
}

CAudioStreams::CAudioStreams(int count, CAudioStream* streams, bool owned)
    : streams_(streams), owned_(owned), count_(streams ? count : 0) {}

CAudioStreams::~CAudioStreams() {
    if (owned_) delete[] streams_;
}

CAudioStreamToStreams::~CAudioStreamToStreams() {
    if (owned_) delete stream_;
}

namespace {

/// Steps over the samples of a stream.
template <class Sample>
class TSamples {
public:
    TSamples(Sample* data, int stride) : data_(data), stride_(stride) {}
    Sample& operator[](int i) const { return data_[i * stride_]; }

private:
    Sample* data_;
    std::ptrdiff_t stride_;
};

TSamples<const float> Read(const IAudioStream& stream) {
    return {stream.GetData(), stream.GetStride()};
}

TSamples<float> Write(IAudioStream& stream) {
    return {stream.GetData(), stream.GetStride()};
}

void ClearStream(IAudioStream& stream, int samples) {
    const auto output = Write(stream);
    for (int i = 0; i < samples; ++i)
        output[i] = 0;
}

template <class Operation>
void ForEachPair(const CConstStreams& source, CStreams& destination, int samples,
                 Operation operation) {
    const int channels = std::min(source.GetCount(), destination.GetCount());
    for (int i = 0; i < channels; ++i)
        operation(source.GetItem(i), destination.GetItem(i), samples);
}

} // namespace

void CopyStream(const IAudioStream& source, IAudioStream& destination, int samples) {
    const float* const sourceData = source.GetData();
    const float* const destinationData = destination.GetData();
    if (!destinationData) return;
    if (!sourceData) return ClearStream(destination, samples);
    if (sourceData == destinationData && source.GetStride() == destination.GetStride()) return;

    const auto input = Read(source);
    const auto output = Write(destination);
    for (int i = 0; i < samples; ++i)
        output[i] = input[i];
}

void MixStream(const IAudioStream& source, IAudioStream& destination, int samples) {
    if (!source.GetData() || !destination.GetData()) return;

    const auto input = Read(source);
    const auto output = Write(destination);
    for (int i = 0; i < samples; ++i)
        output[i] += input[i];
}

void CopyStreams(const CConstStreams& source, CStreams& destination, int samples) {
    ForEachPair(source, destination, samples, CopyStream);
}

void MixStreams(const CConstStreams& source, CStreams& destination, int samples) {
    ForEachPair(source, destination, samples, MixStream);
}

void ClearStreams(CStreams& streams) {
    for (int i = 0; i < streams.GetCount(); ++i)
        ClearStream(streams.GetItem(i), streams.GetItem(i).GetLength());
}

bool CrossfadeStreams(const CConstStreams& from, const CConstStreams& to, CStreams& output,
                      int samples, float& position, float step) {
    const int channels = std::min({from.GetCount(), to.GetCount(), output.GetCount()});
    float reached = position;
    for (int channel = 0; channel < channels; ++channel) {
        const auto a = Read(from.GetItem(channel));
        const auto b = Read(to.GetItem(channel));
        const auto mix = Write(output.GetItem(channel));
        reached = position;
        for (int i = 0; i < samples; ++i) {
            mix[i] = (b[i] - a[i]) * reached + a[i];
            reached = std::clamp(reached + step, 0.0f, 1.0f);
        }
    }
    position = reached;
    return position != 0 && position != 1;
}

} // namespace Vantor::Audio::DSP
