#pragma once

namespace Vantor::Containers {

// Lists as components hand them to each other, however they store them. Indexes are not checked:
// callers compare with GetCount first. What the operations return is valid until the list is
// resized or destroyed.

class IConstCount {
public:
    virtual int GetCount() const = 0;
    virtual ~IConstCount() = default;
};

class ICount : public virtual IConstCount {
public:
    virtual void SetCount(int count) = 0;
};

/// A list of objects behind their interface T.
template <class T>
class IConstVector : public virtual IConstCount {
public:
    virtual const T& GetItem(int index) const = 0;
};

template <class T>
class IVector : public virtual IConstVector<T> {
public:
    using IConstVector<T>::GetItem;
    virtual T& GetItem(int index) = 0;
};

/// A list of values: numbers, texts or references to read-only objects.
template <class T>
class IConstValueVector : public virtual IConstCount {
public:
    virtual T GetValue(int index) const = 0;
};

template <class T>
class IValueVector : public virtual IConstValueVector<T> {
public:
    virtual void SetValue(int index, T value) = 0;
};

} // namespace Vantor::Containers
