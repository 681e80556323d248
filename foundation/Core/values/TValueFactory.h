#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/values/IValue.h"
#include "foundation/Core/values/TStoredValue.h"

namespace Vantor::Core {

/// Hands out copies of its value, for readers that keep it, use it on another thread or pass it on
/// after it has changed. T is `const char*` or `const X&`; the caller owns what it gets: a char
/// array or an X. Null while there is no value.
template <class T>
class TIConstValueFactory : public virtual IValueChangedEventProvider {
public:
    using Created = decltype(std::declval<TStoredValue<T>>().Clone());

    virtual Created CreateValue() const = 0;
};

template <class T>
class TIValueFactory : public virtual TIConstValueFactory<T> {
public:
    virtual void SetValue(T value) = 0;
};

/// The standard value factory; announces changes as TValue does. One thread at a time.
template <class T, class EventProvider = CEventProvider>
class TValueFactory : public virtual TIValueFactory<T> {
public:
    typename TIConstValueFactory<T>::Created CreateValue() const override { return value_.Clone(); }
    void SetValue(T value) override {
        if (value_.Set(value)) valueChangedEvent_.Notify();
    }
    IEventProvider& GetValueChangedEvent() const override { return valueChangedEvent_; }

private:
    TStoredValue<T> value_;
    mutable EventProvider valueChangedEvent_;
};

} // namespace Vantor::Core
