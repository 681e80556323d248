#pragma once

#include "datamodel/TCaptureEvents.h"
#include "foundation/Core/TOwnership.h"

namespace Vantor::DataModel::Objects {

/// The read-only half of a capture object whose value is an object with a Clone operation.
template <typename Value, typename Interface, typename Info>
class TConstCaptureClone : public TDescribedCapture<Interface, Info> {
public:
    /// Valid until the value changes.
    const Value& GetValue() const override { return *value_; }

protected:
    /// Keeps the value itself. It may not be null.
    TConstCaptureClone(const Value* value, bool owned) : value_(value, owned) {}

    Core::TOwnership<const Value> value_;
};

/// Adds writing to Base, a class made with TConstCaptureClone: it keeps a clone of what it is given
/// and tells its listeners every time, since such values are not compared.
template <typename Base, typename Value, typename Interface>
class TCaptureClone : public TCaptureGesture<Base, Interface> {
public:
    void SetValue(const Value& value) override {
        this->value_.Set(value.Clone(), true);
        this->NotifyValueChanged();
    }
};

} // namespace Vantor::DataModel::Objects
