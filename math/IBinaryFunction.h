#pragma once

#include "foundation/Serialization/ISerializable.h"

namespace Vantor::Math {

/// A function of two variables, f(x, y). What IFunction.h says of function objects holds here too.
class IBinaryFunction : public virtual Serialization::ITypeSerializable {
public:
    static constexpr const char* kInterfaceId = "{C3FE0CFA-7AAC-413b-B803-A9B885B86EE1}";

    virtual double Evaluate(double x, double y) const = 0;
    virtual IBinaryFunction* Clone() const = 0;
};

} // namespace Vantor::Math
