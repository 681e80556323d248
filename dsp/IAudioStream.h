#pragma once

namespace Vantor::Audio::DSP {

/// One channel of sound: sample i is the float at i times the stride. With a stride of 0 every
/// sample reads the same value.
class IAudioStream {
public:
    virtual const float* GetData() const = 0;
    /// Null when the stream cannot be written.
    virtual float* GetData() = 0;
    /// In samples.
    virtual int GetLength() const = 0;
    virtual int GetStride() const = 0;
    virtual ~IAudioStream() = default;
};

} // namespace Vantor::Audio::DSP
