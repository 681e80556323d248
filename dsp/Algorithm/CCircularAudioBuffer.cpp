#include "dsp/Algorithm/CCircularAudioBuffer.h"

#include <algorithm>
#include <bit>
#include <new>

namespace Vantor::Audio::DSP::Algorithm {

CCircularAudioBuffer::CCircularAudioBuffer(int count) {
    Resize(count);
    Clear();
}

CCircularAudioBuffer::CCircularAudioBuffer(const CCircularAudioBuffer& other) {
    Resize(other.size);
    std::copy_n(other.data.get(), size, data.get());
    position = other.position;
}

bool CCircularAudioBuffer::Resize(int count) {
    if (size >= count) return false;

    constexpr unsigned kSmallest = 2;
    constexpr unsigned kLargest = 1u << 30;
    const unsigned wanted = std::bit_ceil(std::max(static_cast<unsigned>(count), kSmallest));
    data.reset(wanted <= kLargest ? new (std::nothrow) float[wanted] : nullptr);
    size = static_cast<int>(wanted);
    if (!data) size = position = 0;
    mask = size - 1;
    return !data;
}

void CCircularAudioBuffer::Clear() {
    std::fill_n(data.get(), size, 0.0f);
}

void CCircularAudioBuffer::Skip(int count) {
    if (count > size) {
        Clear();
        position = 0;
        return;
    }
    const int untilEnd = std::min(count, size - position);
    std::fill_n(data.get() + position, untilEnd, 0.0f);
    std::fill_n(data.get(), count - untilEnd, 0.0f);
    position = (position + count) & mask;
}

} // namespace Vantor::Audio::DSP::Algorithm
