#pragma once

#include "math/IBinaryFunction.h"
#include "math/IFunction.h"

#include <cstdint>

namespace Vantor::Math {

// The members of the function library that formulas write as operators or call by name, and null
// for everything else. They are shared: clone them.

const IFunction* FindPrefixOperator(std::uint32_t tokenType);
const IBinaryFunction* FindInfixOperator(std::uint32_t tokenType);
const IFunction* FindFunction(const char* name);
const IBinaryFunction* FindBinaryFunction(const char* name);

} // namespace Vantor::Math
