/*
 * Registers one TBinaryFunction class for each row of kBinaryFunctions, so the table alone decides
 * which functions of two variables are included.
 */
#include "math/TBinaryFunction.h"

#include "foundation/Runtime/RegisterObjects.h"

namespace Vantor::Math {

template <std::size_t... i>
static auto RegisterAll(std::index_sequence<i...>) {
    return Runtime::TRegisterObjects<IBinaryFunction,
                                     TBinaryFunction<kBinaryFunctions[i].function>...>();
}

static const auto kRegistered = RegisterAll(TIndices<kBinaryFunctions>());

} // namespace Vantor::Math
