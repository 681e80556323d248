#pragma once

#include "foundation/Containers/IIterator.h"
#include "math/IBinaryFunction.h"
#include "math/IConstant.h"
#include "math/IFunction.h"

#include <memory>

namespace Vantor::Math {

/// What a formula with named parameters yields: a function of type T and the names it uses. A
/// number parameter is 0, a function parameter the identity and a binary function parameter the
/// average of its arguments until they are set. One name may be a parameter of each kind.
///
/// Parameters are set and the function is evaluated by one thread at a time.
template <class T>
class TIParametrizedFunction {
public:
    /// Belongs to this object and shows every parameter that is set later.
    virtual const T* GetFunction() const = 0;

    // The setters return false, and do nothing, when the formula has no such parameter. Functions
    // are cloned.
    virtual bool SetParameter(const char* name, double value) = 0;
    virtual bool SetFunctionParameter(const char* name, const IFunction& function) = 0;
    virtual bool SetBinaryFunctionParameter(const char* name, const IBinaryFunction& function) = 0;

    // Each name once, in no particular order.
    using NameIterator = Containers::IConstValueIterator<const char*>;
    virtual std::unique_ptr<NameIterator> NewParameterNameIterator() const = 0;
    virtual std::unique_ptr<NameIterator> NewFunctionParameterNameIterator() const = 0;
    virtual std::unique_ptr<NameIterator> NewBinaryFunctionParameterNameIterator() const = 0;

    virtual ~TIParametrizedFunction() = default;
};

} // namespace Vantor::Math
