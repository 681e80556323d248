#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Core/TDynamicVector.h"

namespace Vantor::Containers {

/// Keeps values of type T in elements of type S: texts in CCharString, counted items in
/// RefCountItemPtr (Set such an element before reading it).
template <class T, class S>
class ValueVector : public IValueVector<T> {
public:
    explicit ValueVector(int count = 0) : values_(count) {}

    int GetCount() const override { return values_.GetSize(); }
    T GetValue(int index) const override { return values_[index]; }
    void SetValue(int index, T value) override { values_[index] = value; }
    virtual void SetCount(int count) {
        // The vector may keep what it no longer counts, and count it again when it grows.
        for (int i = count; i < GetCount(); ++i)
            values_[i] = S();
        values_.Resize(count, true);
    }

private:
    Core::TDynamicVector<S> values_;
};

/// Shows objects that others own, R being `const I&`.
template <class I, class R>
class TPointersValueVector : public IConstValueVector<R> {
public:
    int GetCount() const override { return pointers_.GetSize(); }
    R GetValue(int index) const override { return *pointers_[index]; }

    Core::TDynamicVector<I*>& GetPointers() { return pointers_; }

private:
    Core::TDynamicVector<I*> pointers_;
};

} // namespace Vantor::Containers
