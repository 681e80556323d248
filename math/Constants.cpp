/*
 * Registers the constant classes, each under the interface it implements, through static objects
 * that no code has to call.
 */
#include "math/Constants.h"

#include "foundation/Runtime/RegisterObjects.h"

namespace Vantor::Math {

static const Runtime::TRegisterObjects<IConstant, CConstant> kConstant;
static const Runtime::TRegisterObjects<IFunction, CConstantFunction> kFunction;
static const Runtime::TRegisterObjects<IBinaryFunction, CConstantBinaryFunction> kBinaryFunction;

} // namespace Vantor::Math
