/*
 * Registers one TFunction class for each row of kFunctions, so a row added there is included here.
 */
#include "math/TFunction.h"

#include "foundation/Runtime/RegisterObjects.h"

namespace Vantor::Math {

template <std::size_t... i>
static auto RegisterAll(std::index_sequence<i...>) {
    return Runtime::TRegisterObjects<IFunction, TFunction<kFunctions[i].function>...>();
}

static const auto kRegistered = RegisterAll(TIndices<kFunctions>());

} // namespace Vantor::Math
