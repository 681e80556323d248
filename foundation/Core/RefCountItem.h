#pragma once

#include <atomic>
#include <memory>
#include <utility>

namespace Vantor::Core {

/// A value that lives as long as the last of its holders, with a count of them. Starts with one
/// reference, its creator's; the last Release deletes the item with the value.
template <class T>
class IRefCountItem {
public:
    virtual void AddRef() = 0;
    virtual void Release() = 0;
    /// Only a snapshot when several threads hold the item.
    virtual int GetRefCount() const = 0;
    virtual T Get() const = 0;
    virtual ~IRefCountItem() = default;
};

/// The holder for items that own an object, possibly none.
template <class T>
class OwnedPtr {
public:
    OwnedPtr(T* object = nullptr) : object_(object) {}

    OwnedPtr& operator=(T* object) {
        if (object != object_.get()) object_.reset(object);
        return *this;
    }
    operator T*() const { return object_.get(); }
    operator T&() const { return *object_; }

private:
    std::unique_ptr<T> object_;
};

/// Holder keeps the value: an OwnedPtr, or a CCharString for texts.
template <class T, class Holder, class Counter>
class TRefCountItem : public virtual IRefCountItem<T> {
public:
    template <class Value>
    explicit TRefCountItem(Value* value) : value_(value) {}

    void AddRef() override { ++count_; }
    void Release() override {
        if (--count_ == 0) delete this;
    }
    int GetRefCount() const override { return count_; }
    T Get() const override { return value_; }

private:
    Holder value_;
    Counter count_ = 1;
};

/// All holders live on one thread at a time.
template <class T, class Holder>
using RefCountItem = TRefCountItem<T, Holder, int>;

/// Holders may live on any thread. Only the count is protected: the value must not change.
template <class T, class Holder>
using MTRefCountItem = TRefCountItem<T, Holder, std::atomic<int>>;

/// A counted pointer, as containers keep them. One such pointer belongs to one thread at a time.
template <class T>
class RefCountItemPtr {
public:
    RefCountItemPtr() = default;
    explicit RefCountItemPtr(IRefCountItem<T>& item) { Set(&item); }
    RefCountItemPtr(const RefCountItemPtr& other) { Set(other.item_); }
    ~RefCountItemPtr() { Set(nullptr); }

    RefCountItemPtr& operator=(const RefCountItemPtr& other) {
        Set(other.item_);
        return *this;
    }
    RefCountItemPtr& operator=(IRefCountItem<T>& item) {
        Set(&item);
        return *this;
    }
    RefCountItemPtr& operator=(IRefCountItem<T>* item) {
        Set(item);
        return *this;
    }

    explicit operator bool() const { return item_; }
    operator IRefCountItem<T>&() const { return *item_; }
    operator IRefCountItem<T>*() const { return item_; }
    IRefCountItem<T>& operator*() const { return *item_; }
    IRefCountItem<T>* operator->() const { return item_; }

private:
    void Set(IRefCountItem<T>* item) {
        if (item) item->AddRef();
        IRefCountItem<T>* previous = std::exchange(item_, item);
        if (previous) previous->Release();
    }

    IRefCountItem<T>* item_ = nullptr;
};

} // namespace Vantor::Core
