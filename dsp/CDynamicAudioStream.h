#pragma once

#include "dsp/IAudioStream.h"
#include "foundation/Containers/IVector.h"
#include "foundation/CoreUtilities/TCollection.h"

#include <vector>

namespace Vantor::Audio::DSP {

/// A stream that owns its samples. It never gives memory back, so going back to a length it had
/// before allocates nothing.
class CDynamicAudioStream : public IAudioStream {
public:
    const float* GetData() const override { return samples_.data(); }
    float* GetData() override { return samples_.data(); }
    int GetLength() const override { return static_cast<int>(samples_.size()); }
    int GetStride() const override { return 1; }

    /// Keeps the samples that still fit; new ones are silent.
    void Resize(int length) { samples_.resize(static_cast<std::size_t>(length)); }

private:
    std::vector<float> samples_;
};

using CDynamicAudioStreams = CoreUtilities::TDynamicCollection<CDynamicAudioStream, IAudioStream,
                                                               Containers::IVector<IAudioStream>>;

} // namespace Vantor::Audio::DSP
