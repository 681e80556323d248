#pragma once

#include "foundation/Runtime/IDynamicObject.h"
#include "foundation/Serialization/ISerializable.h"

namespace Vantor::DataModel::Objects {

/// The value of a custom property: any object that can be stored, copied and asked for its
/// interfaces. Every class that documents may name registers itself under this interface.
class IDynamicPropertyValue : public Runtime::IDynamicObject,
                              public virtual Serialization::ITypeSerializable {
public:
    static constexpr const char* kInterfaceId = "{DED55871-A4C3-4ccf-856E-9EBFB0637FD9}";

    virtual IDynamicPropertyValue* Clone() const = 0;
    /// True for a value of the same class with the same data.
    virtual bool IsEqual(const IDynamicPropertyValue& other) const = 0;
};

} // namespace Vantor::DataModel::Objects
