#pragma once

#include "dsp/IAudioStream.h"
#include "foundation/Containers/IVector.h"

#include <memory>

namespace Vantor::Audio::DSP {

/// A view of samples that somebody else fills, such as a channel of the host. Its owner sets the
/// fields.
class CAudioStream : public IAudioStream {
public:
    CAudioStream() = default;
    CAudioStream(const CAudioStream&) = delete;
    CAudioStream& operator=(const CAudioStream&) = delete;
    ~CAudioStream() override;

    const float* GetData() const override { return buffer + offset; }
    float* GetData() override { return buffer + offset; }
    int GetLength() const override { return stride == 0 ? size : size / stride; }
    int GetStride() const override { return stride; }

    float* buffer = nullptr;
    int offset = 0;
    /// In floats of the buffer, not in samples of the stream.
    int size = 0;
    int stride = 1;
    /// The buffer is deleted with the stream.
    bool owned = false;
};

/// The channels of a block, held in one array.
class CAudioStreams : public Containers::IVector<IAudioStream> {
public:
    /// With `owned` the array is deleted with this list. A null array has no streams.
    CAudioStreams(int count, CAudioStream* streams, bool owned);
    CAudioStreams(const CAudioStreams&) = delete;
    CAudioStreams& operator=(const CAudioStreams&) = delete;
    ~CAudioStreams() override;

    int GetCount() const override { return count_; }
    const IAudioStream& GetItem(int index) const override { return streams_[index]; }
    IAudioStream& GetItem(int index) override { return streams_[index]; }

private:
    CAudioStream* streams_;
    bool owned_;
    int count_;
};

/// One stream as a list; null as an empty one.
class CAudioStreamToStreams : public Containers::IVector<IAudioStream> {
public:
    CAudioStreamToStreams(IAudioStream* stream, bool owned) : stream_(stream), owned_(owned) {}
    CAudioStreamToStreams(const CAudioStreamToStreams&) = delete;
    CAudioStreamToStreams& operator=(const CAudioStreamToStreams&) = delete;
    ~CAudioStreamToStreams() override;

    int GetCount() const override { return stream_ ? 1 : 0; }
    const IAudioStream& GetItem(int) const override { return *stream_; }
    IAudioStream& GetItem(int) override { return *stream_; }

private:
    IAudioStream* stream_;
    bool owned_;
};

/// The same for a stream that is only read.
class CConstAudioStreamToStreams : public Containers::IConstVector<IAudioStream> {
public:
    explicit CConstAudioStreamToStreams(const IAudioStream* stream) : stream_(stream) {}

    int GetCount() const override { return stream_ ? 1 : 0; }
    const IAudioStream& GetItem(int) const override { return *stream_; }

private:
    const IAudioStream* stream_;
};

/// Silence of any length without a buffer. Cannot be written.
class CEmptyStream : public IAudioStream {
public:
    explicit CEmptyStream(int length) : length_(length) {}

    const float* GetData() const override { return &zero_; }
    float* GetData() override { return nullptr; }
    int GetLength() const override { return length_; }
    int GetStride() const override { return 0; }

private:
    float zero_ = 0;
    int length_;
};

class CEmptyStreams : public Containers::IVector<IAudioStream> {
public:
    CEmptyStreams(int count, int length) : count_(count), stream_(length) {}

    int GetCount() const override { return count_; }
    const IAudioStream& GetItem(int) const override { return stream_; }
    IAudioStream& GetItem(int) override { return stream_; }

private:
    int count_;
    CEmptyStream stream_;
};

// Work on whole blocks. Channels that only one side has are left alone, and so is a stream that
// cannot be written. Source and destination may be the same samples.

void CopyStream(const IAudioStream& source, IAudioStream& destination, int samples);
void MixStream(const IAudioStream& source, IAudioStream& destination, int samples);
void CopyStreams(const Containers::IConstVector<IAudioStream>& source,
                 Containers::IVector<IAudioStream>& destination, int samples);
/// Adds the source to the destination.
void MixStreams(const Containers::IConstVector<IAudioStream>& source,
                Containers::IVector<IAudioStream>& destination, int samples);
/// Silences every stream over its whole length. All must be writable.
void ClearStreams(Containers::IVector<IAudioStream>& streams);

/// Writes a mix of `from`, heard at position 0, and `to`, heard at 1. The position moves by `step`
/// a sample and stays where it reaches an end. Returns whether it is still on its way.
bool CrossfadeStreams(const Containers::IConstVector<IAudioStream>& from,
                      const Containers::IConstVector<IAudioStream>& to,
                      Containers::IVector<IAudioStream>& output, int samples, float& position,
                      float step);

} // namespace Vantor::Audio::DSP
