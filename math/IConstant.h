#pragma once

#include "foundation/Serialization/ISerializable.h"

namespace Vantor::Math {

/// A number that depends on no variable. What IFunction.h says of function objects holds here too.
class IConstant : public virtual Serialization::ITypeSerializable {
public:
    static constexpr const char* kInterfaceId = "{EAD44198-7EE3-4880-BC12-476597EF40AA}";

    virtual double GetValue() const = 0;
    virtual IConstant* Clone() const = 0;
};

} // namespace Vantor::Math
