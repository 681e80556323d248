#pragma once

#include <memory>

namespace Vantor::Audio::DSP::Algorithm {

/// A ring of samples whose size is a power of two, so that a bitwise AND with the mask wraps every
/// position: a delay line, or one period of a waveform. The fields are open because the owner reads
/// and writes samples in its own loop.
class CCircularAudioBuffer {
public:
    /// Silent, with at least `count` samples; 0 gives no ring at all.
    explicit CCircularAudioBuffer(int count = 0);
    CCircularAudioBuffer(const CCircularAudioBuffer& other);
    CCircularAudioBuffer& operator=(const CCircularAudioBuffer&) = delete;
    virtual ~CCircularAudioBuffer() = default;

    /// Grows only. The samples of a new ring are not set: clear it before reading. Returns whether
    /// memory ran out, which leaves no ring.
    bool Resize(int count);
    void Clear();
    /// Goes on as if `count` samples of silence had been written.
    void Skip(int count);

    std::unique_ptr<float[]> data;
    int size = 0;
    int mask = -1;
    int position = 0; // where the next sample is written
};

} // namespace Vantor::Audio::DSP::Algorithm
