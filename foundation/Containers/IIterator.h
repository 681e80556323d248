#pragma once

namespace Vantor::Containers {

// Walks over containers whose elements have no index: First, then while not IsEnd: GetValue, Next.
// A new iterator stands at the end; GoToEnd leaves a walk early. Who is handed an iterator deletes
// it. Adding or removing elements during a walk is not allowed.

template <class T>
class IConstIterator {
public:
    virtual bool IsEnd() const = 0;
    virtual void GoToEnd() = 0;
    virtual void First() = 0;
    virtual void Next() = 0;
    virtual const T& GetValue() const = 0;
    virtual ~IConstIterator() = default;
};

template <class T>
class IIterator : public virtual IConstIterator<T> {
public:
    using IConstIterator<T>::GetValue;
    virtual T& GetValue() = 0;
};

template <class T>
class TIConst2WaysIterator : public virtual IConstIterator<T> {
public:
    virtual void Last() = 0;
    /// From the first element to the end, and from the end to the last element.
    virtual void Previous() = 0;
};

template <class T>
class I2WaysIterator : public virtual IIterator<T>, public virtual TIConst2WaysIterator<T> {
public:
    using IIterator<T>::GetValue;
};

/// For values, such as texts, in place of objects.
template <class T>
class IConstValueIterator {
public:
    virtual bool IsEnd() const = 0;
    virtual void GoToEnd() = 0;
    virtual void First() = 0;
    virtual void Next() = 0;
    virtual T GetValue() const = 0;
    virtual ~IConstValueIterator() = default;
};

} // namespace Vantor::Containers
