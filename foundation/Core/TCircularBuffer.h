#pragma once

#include "foundation/Containers/IVector.h"

#include <algorithm>
#include <bit>
#include <memory>

namespace Vantor::Core {

/// A ring of at least the requested size. The size is a power of two, so that positions wrap with a
/// mask. Contents are unset at first and after every change of the size: owners clear them.
template <class T>
class TCircularBuffer : public Containers::ICount {
public:
    /// Larger requests get this many: minutes of sound at any sample rate.
    static constexpr int kMaxCount = 1 << 26;

    explicit TCircularBuffer(int count) : size_(GetRingSize(count)), data_(Allocate(size_)) {}

    int GetCount() const override { return size_; }
    void SetCount(int count) override {
        const int size = GetRingSize(count);
        if (size == size_) return;
        data_ = Allocate(size);
        size_ = size;
        position_ = 0;
    }

    /// Silences the ring and starts anew.
    void Fill(const T& value) {
        std::fill_n(data_.get(), size_, value);
        position_ = 0;
    }

    void Write(const T& value) {
        position_ = (position_ + 1) & (size_ - 1);
        data_[position_] = value;
    }
    /// The value written `age` writes before the newest one.
    const T& Read(int age) const { return data_[(position_ - age) & (size_ - 1)]; }

private:
    static int GetRingSize(int count) {
        if (count == 1) return 2;
        return static_cast<int>(
            std::bit_ceil(static_cast<unsigned>(std::clamp(count, 0, kMaxCount))));
    }
    static std::unique_ptr<T[]> Allocate(int size) {
        return std::make_unique_for_overwrite<T[]>(size);
    }

    int size_;
    std::unique_ptr<T[]> data_;
    int position_ = 0;
};

} // namespace Vantor::Core
