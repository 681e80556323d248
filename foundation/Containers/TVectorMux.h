#pragma once

#include "foundation/Containers/IVector.h"

#include <utility>

namespace Vantor::Containers {

// Views that show two lists, one after the other, as one. They follow the parts as these grow and
// shrink, and own nothing: the parts must outlive them.

template <class V>
class TMuxParts {
public:
    TMuxParts(V& first, V& second) : first_(&first), second_(&second) {}

    int GetCount() const { return first_->GetCount() + second_->GetCount(); }
    void Swap() { std::swap(first_, second_); }

    /// Calls read(part, index within it) for an element of the whole.
    template <class Read>
    decltype(auto) Get(int index, Read read) const {
        const int count = first_->GetCount();
        return index < count ? read(*first_, index) : read(*second_, index - count);
    }

private:
    V* first_;
    V* second_;
};

template <class T, class V = const IConstVector<T>>
class TConstVectorMux : public virtual IConstVector<T> {
public:
    TConstVectorMux(V& first, V& second) : parts_(first, second) {}

    int GetCount() const override { return parts_.GetCount(); }
    const T& GetItem(int index) const override {
        return parts_.Get(index, [](V& part, int i) -> const T& { return part.GetItem(i); });
    }
    /// Shows the second part first from now on.
    virtual void Swap() { parts_.Swap(); }

protected:
    TMuxParts<V> parts_;
};

template <class T, class V = IVector<T>>
class TVectorMux : public TConstVectorMux<T, V>, public virtual IVector<T> {
public:
    using TConstVectorMux<T, V>::TConstVectorMux;
    using TConstVectorMux<T, V>::GetItem;

    T& GetItem(int index) override {
        return this->parts_.Get(index, [](V& part, int i) -> T& { return part.GetItem(i); });
    }
};

template <class T, class V = const IConstValueVector<T>>
class TConstValueVectorMux : public virtual IConstValueVector<T> {
public:
    TConstValueVectorMux(V& first, V& second) : parts_(first, second) {}

    int GetCount() const override { return parts_.GetCount(); }
    T GetValue(int index) const override {
        return parts_.Get(index, [](V& part, int i) -> T { return part.GetValue(i); });
    }

private:
    TMuxParts<V> parts_;
};

} // namespace Vantor::Containers
