#pragma once

#include "foundation/Core/CCharString.h"

#include <atomic>
#include <memory>

namespace Vantor::Core {

/// How an observable value keeps what it is given. Set tells whether that changed anything.
///
/// Numbers, flags and enumerations may be read by one thread while another writes them.
template <class T>
class TStoredValue {
public:
    explicit TStoredValue(T value = T()) : value_(value) {}

    T Get() const { return value_.load(std::memory_order_acquire); }
    bool Set(T value) {
        if (value == Get() || value != value) return false; // a NaN replaces nothing
        value_.store(value, std::memory_order_release);
        return true;
    }

private:
    std::atomic<T> value_;
};

/// Keeps a copy of a text, or null.
template <>
class TStoredValue<const char*> {
public:
    explicit TStoredValue(const char* value = nullptr) : value_(StringDuplicate(value)) {}
    TStoredValue(const TStoredValue& other) : TStoredValue(other.Get()) {}

    const char* Get() const { return value_.get(); }
    /// A new array that the caller frees with delete[], or null.
    char* Clone() const { return StringDuplicate(Get()); }
    bool Set(const char* value) {
        if (StringsEqual(value, Get())) return false;
        value_.reset(StringDuplicate(value));
        return true;
    }

private:
    std::unique_ptr<char[]> value_;
};

/// Keeps a clone of an object. There is nothing to get before the first Set.
template <class T>
class TStoredValue<const T&> {
public:
    TStoredValue() = default;
    explicit TStoredValue(const T& value) { Set(value); }

    const T& Get() const { return *value_; }
    /// A new object that the caller owns, or null before the first Set.
    T* Clone() const { return value_ ? value_->Clone() : nullptr; }
    bool Set(const T& value) {
        value_.reset(value.Clone());
        return true;
    }

private:
    std::unique_ptr<T> value_;
};

} // namespace Vantor::Core
