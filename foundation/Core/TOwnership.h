#pragma once

#include <utility>

namespace Vantor::Core {

/// Something whose only use is to be deleted when its owner goes.
class IDestroy {
public:
    virtual ~IDestroy() = default;
};

/// Holds a pointer whose type only its user knows.
class IVoid : public IDestroy {
public:
    virtual const void* Get() const = 0;
    virtual void* Get() = 0;
};

/// Holds an object that is either owned, and then deleted with the holder, or borrowed.
template <class T>
class TOwnership : public virtual IVoid {
public:
    TOwnership() = default;
    TOwnership(T* object, bool isOwned) : object_(object), isOwned_(isOwned) {}
    TOwnership(const TOwnership&) = delete;
    TOwnership& operator=(const TOwnership&) = delete;
    ~TOwnership() override { Set(nullptr, false); }

    /// Deletes the previous object when it is owned and another one.
    void Set(T* object, bool isOwned) {
        T* previous = std::exchange(object_, object);
        const bool wasOwned = std::exchange(isOwned_, isOwned);
        if (wasOwned && previous != object) delete previous;
    }

    const void* Get() const override { return object_; }
    void* Get() override { return const_cast<void*>(static_cast<const void*>(object_)); }

    T* GetObject() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    bool IsOwned() const { return isOwned_; }

private:
    T* object_ = nullptr;
    bool isOwned_ = false;
};

/// The holder for objects with a Clone operation. Who has to change a borrowed one changes a clone
/// of it and hands that to the holder: see Serialization::TOwnershipWithCloneTypeDeSerializer.
template <class T>
using TOwnershipWithClone = TOwnership<T>;

} // namespace Vantor::Core
