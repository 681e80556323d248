#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/values/IValue.h"
#include "foundation/Core/values/TStoredValue.h"

namespace Vantor::Core {

/// The standard observable value. Listeners run inside SetValue and see the new value; they hear of
/// real changes only, objects (given as `const X&`) excepted: those count as changed every time.
template <class T, class EventProvider = CEventProvider>
class TValue : public TIValue<T> {
public:
    TValue() = default;
    explicit TValue(T value) : value_(value) {}

    T GetValue() const override { return value_.Get(); }
    void SetValue(T value) override {
        if (value_.Set(value)) valueChangedEvent_.Notify();
    }
    IEventProvider& GetValueChangedEvent() const override { return valueChangedEvent_; }

private:
    TStoredValue<T> value_;
    mutable EventProvider valueChangedEvent_;
};

} // namespace Vantor::Core
