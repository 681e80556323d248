#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <memory>

namespace Vantor::Core {

/// Capacity for buffers that are appended to again and again: grows by half, in steps of 4.
class CExpGrowthStrategy {
public:
    int GetCapacity(int size, int capacity) const {
        if (size > capacity)
            return RoundUp(std::max<std::int64_t>(size, 3 * std::int64_t{capacity} / 2));
        return 2 * std::int64_t{capacity} / 3 > size ? RoundUp(size) : capacity;
    }

private:
    static int RoundUp(std::int64_t size) { return static_cast<int>((size + 3) / 4 * 4); }
};

/// Capacity for tables that are sized once and then only indexed: follows the size closely.
class CStepGrowthStrategy {
public:
    int GetCapacity(int size, int capacity) const {
        if (size > capacity) return std::max(size, capacity + kStep);
        return size < capacity - kStep ? size : capacity;
    }

private:
    static constexpr int kStep = 1;
};

/// Moves kept elements byte for byte: only for plain types.
struct TMemoryCopier {
    template <class T>
    static void Copy(T* target, const T* source, int count) {
        if (count > 0) std::memcpy(target, source, sizeof(T) * count);
    }
};

struct TEqualOperatorCopier {
    template <class T>
    static void Copy(T* target, const T* source, int count) {
        std::copy_n(source, count, target);
    }
};

/// Growable array for elements that cannot be copied: Resize loses the contents whenever it
/// reallocates. Elements of plain types start uninitialised; indexes are not checked.
template <class T, class GrowthStrategy = CStepGrowthStrategy>
class TNCDynamicVector {
public:
    TNCDynamicVector() = default;
    explicit TNCDynamicVector(int size) : data_(Allocate(size)), size_(size), capacity_(size) {}
    TNCDynamicVector(const TNCDynamicVector&) = delete;
    TNCDynamicVector& operator=(const TNCDynamicVector&) = delete;
    virtual ~TNCDynamicVector() = default;

    /// Memory is only given back with freeExtra, and only when the growth strategy finds it worth.
    virtual void Resize(int size, bool freeExtra) {
        Reallocate(size, freeExtra, [](T*, const T*, int) {});
    }

    int GetSize() const { return size_; }
    int GetCapacity() const { return capacity_; }

    T* GetData() { return data_.get(); }
    const T* GetData() const { return data_.get(); }
    T& operator[](int index) { return data_[index]; }
    const T& operator[](int index) const { return data_[index]; }

    T* begin() { return data_.get(); }
    T* end() { return data_.get() + size_; }
    const T* begin() const { return data_.get(); }
    const T* end() const { return data_.get() + size_; }

    /// Takes over an array of exactly `size` elements in place of the present one.
    void Attach(std::unique_ptr<T[]> data, int size) {
        data_ = std::move(data);
        size_ = capacity_ = size;
    }

    /// Hands the array over and leaves the vector without one.
    std::unique_ptr<T[]> Detach() {
        size_ = capacity_ = 0;
        return std::move(data_);
    }

protected:
    /// keep(target, source, count) moves what stays into the new array.
    template <class Keep>
    void Reallocate(int size, bool freeExtra, Keep keep) {
        const int capacity = growth_.GetCapacity(size, capacity_);
        if (capacity > capacity_ || (capacity < capacity_ && freeExtra)) {
            auto data = Allocate(capacity);
            keep(data.get(), data_.get(), std::min(capacity, size_));
            data_ = std::move(data);
            capacity_ = capacity;
        }
        size_ = size;
    }

private:
    static std::unique_ptr<T[]> Allocate(int capacity) {
        return capacity == 0 ? nullptr : std::make_unique_for_overwrite<T[]>(capacity);
    }

    std::unique_ptr<T[]> data_;
    int size_ = 0;
    int capacity_ = 0;
    [[no_unique_address]] GrowthStrategy growth_;
};

/// The growable array of the system: Resize keeps the contents, copies are deep.
template <class T, class GrowthStrategy = CStepGrowthStrategy, class Copier = TEqualOperatorCopier>
class TDynamicVector : public TNCDynamicVector<T, GrowthStrategy> {
    using Base = TNCDynamicVector<T, GrowthStrategy>;

public:
    using Base::Base;
    TDynamicVector() = default;
    TDynamicVector(const TDynamicVector& other) : Base(other.GetSize()) { CopyFrom(other); }
    TDynamicVector& operator=(const TDynamicVector& other) {
        if (this == &other) return *this;
        Base::Resize(other.GetSize(), true);
        CopyFrom(other);
        return *this;
    }

    void Resize(int size, bool freeExtra) override {
        this->Reallocate(size, freeExtra, Copier::template Copy<T>);
    }

private:
    void CopyFrom(const TDynamicVector& other) {
        Copier::Copy(this->GetData(), other.GetData(), other.GetSize());
    }
};

} // namespace Vantor::Core
