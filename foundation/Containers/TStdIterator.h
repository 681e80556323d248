#pragma once

#include "foundation/Containers/IIterator.h"

#include <iterator>

namespace Vantor::Core {

/// For containers that store the objects themselves.
struct TPointerToRefConverter {
    template <class T>
    static T& Convert(T& element) {
        return element;
    }
};

} // namespace Vantor::Core

namespace Vantor::Containers {

// Iterators over standard containers. A converter turns the stored element into what the caller
// sees. The container is borrowed.

/// What all of them share: a position in the container.
template <class Interface, class Container>
class TStdPosition : public virtual Interface {
public:
    explicit TStdPosition(Container& container)
        : container_(&container), position_(std::end(container)) {}

    bool IsEnd() const override { return position_ == std::end(*container_); }
    void GoToEnd() override { position_ = std::end(*container_); }
    void First() override { position_ = std::begin(*container_); }
    void Next() override {
        if (!IsEnd()) ++position_;
    }

protected:
    Container* container_;
    decltype(std::begin(*container_)) position_;
};

template <class T, class Container, class Converter>
class TStdConstIterator : public TStdPosition<IConstIterator<T>, const Container> {
public:
    using TStdPosition<IConstIterator<T>, const Container>::TStdPosition;
    const T& GetValue() const override { return Converter::Convert(*this->position_); }
};

template <class T, class Container, class Converter>
class TStdIterator : public TStdPosition<IIterator<T>, Container> {
public:
    using TStdPosition<IIterator<T>, Container>::TStdPosition;
    const T& GetValue() const override { return Converter::Convert(*this->position_); }
    T& GetValue() override { return Converter::Convert(*this->position_); }
};

template <class T, class Container, class Converter>
class TStd2WaysIterator : public TStdIterator<T, Container, Converter>,
                          public virtual I2WaysIterator<T> {
public:
    using TStdIterator<T, Container, Converter>::TStdIterator;
    using TStdIterator<T, Container, Converter>::GetValue;

    void Last() override {
        this->GoToEnd();
        Previous();
    }
    void Previous() override {
        if (this->position_ == std::begin(*this->container_))
            this->GoToEnd();
        else
            --this->position_;
    }
};

template <class T, class Container, class Access>
class TStdConstValueIterator : public TStdPosition<IConstValueIterator<T>, const Container> {
public:
    using TStdPosition<IConstValueIterator<T>, const Container>::TStdPosition;
    T GetValue() const override { return Access::Convert(*this->position_); }
};

/// For containers of pointers to ownership holders: the object that is held.
struct TOwnershipToRefConverter {
    template <class Holder>
    static auto& Convert(const Holder& holder) {
        return **holder;
    }
};

// For maps: the key or the value of an entry.
struct TStdPairFirstValueAccess {
    template <class Pair>
    static auto& Convert(Pair& pair) {
        return pair.first;
    }
};
struct TStdPairSecondValueAccess {
    template <class Pair>
    static auto& Convert(Pair& pair) {
        return pair.second;
    }
};

} // namespace Vantor::Containers
