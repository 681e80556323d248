#pragma once

#include "foundation/Core/TDynamicVector.h"

#include <memory>
#include <vector>

namespace Vantor::CoreUtilities {

// The standard ways to keep concrete objects C and publish them behind their interface I. V is the
// published list: IConstVector<I> or IVector<I>.

/// V with the writable GetItem that its owner needs, whether V publishes it or not.
template <class I, class V>
class TOwnedVector : public V {
public:
    using V::GetItem;
    virtual I& GetItem(int index) = 0;
};

/// A fixed number of elements, each allocated on its own.
template <class C, class I, class V>
class TCollection : public TOwnedVector<I, V> {
public:
    /// Copies the source's elements, or makes default ones without a source.
    explicit TCollection(int count, const C* source = nullptr) {
        Make(count, [source](int i) { return source ? new C(source[i]) : new C(); });
    }
    TCollection(const TCollection& other) : TOwnedVector<I, V>(other) {
        Make(other.GetCount(), [&other](int i) { return new C(*other.items_[i]); });
    }
    /// Makes each C from the other list's I.
    explicit TCollection(const V& other) {
        Make(other.GetCount(), [&other](int i) { return new C(other.GetItem(i)); });
    }
    TCollection& operator=(const TCollection&) = delete;

    int GetCount() const override { return static_cast<int>(items_.size()); }
    const I& GetItem(int index) const override { return *items_[index]; }
    I& GetItem(int index) override { return *items_[index]; }

private:
    template <class Create>
    void Make(int count, Create create) {
        items_.reserve(count);
        for (int i = 0; i < count; ++i)
            items_.emplace_back(create(i));
    }

    std::vector<std::unique_ptr<C>> items_;
};

/// Elements held by value in a vector that the owner resizes and fills. Elements that cannot be
/// copied take a TNCDynamicVector as storage: size it once.
template <class C, class I, class V, class S = Core::TDynamicVector<C>>
class TDynamicCollection : public TOwnedVector<I, V> {
public:
    explicit TDynamicCollection(int count = 0) : storage_(count) {}

    int GetCount() const override { return storage_.GetSize(); }
    const I& GetItem(int index) const override { return storage_[index]; }
    I& GetItem(int index) override { return storage_[index]; }

    S& GetStorage() { return storage_; }
    const S& GetStorage() const { return storage_; }

private:
    S storage_;
};

} // namespace Vantor::CoreUtilities
