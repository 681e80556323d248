#pragma once

#include "foundation/Serialization/ISerializable.h"

namespace Vantor::Math {

/// A function of one variable, f(x).
///
/// Evaluating a function object changes nothing, allocates nothing and reports no error: results
/// outside a function's domain pass through as IEEE values. So any number of threads may evaluate
/// one object. Nothing guards the operations that change one; a holder that shares a function with
/// another thread hands over a clone.
///
/// Clone is deep: the copy belongs to the caller and owns everything it is built from.
class IFunction : public virtual Serialization::ITypeSerializable {
public:
    static constexpr const char* kInterfaceId = "{EC7456EE-AA8C-421c-B49E-3E5CA6519665}";

    virtual double Evaluate(double x) const = 0;
    virtual IFunction* Clone() const = 0;
};

} // namespace Vantor::Math
