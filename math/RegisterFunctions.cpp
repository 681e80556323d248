// Makes every function object creatable by its identifier.
#include "foundation/Runtime/RegisterObjects.h"
#include "math/CSweptCurvesFunction.h"
#include "math/CSweptValues.h"
#include "math/Combinations.h"
#include "math/Compositions.h"
#include "math/Constants.h"
#include "math/Proxies.h"
#include "math/TFunctionsOperation.h"

namespace Vantor::Math {

using Runtime::TRegisterObjects;

// The interface comes first in the list, and the classes after it must implement it.
static const TRegisterObjects<IConstant, CConstant, CConstantComposition, CConstantsCombination>
    kConstants;

static const TRegisterObjects<IFunction, CConstantFunction, CFunctionProxy, CFunctionsCombination,
                              CFunctionsComposition, CSweptValues>
    kFunctionClasses;

static const TRegisterObjects<IBinaryFunction, CConstantBinaryFunction, CBinaryFunctionProxy,
                              CBinaryFunctionsCombination, CBinaryFunctionComposition,
                              CSweptCurvesFunction>
    kBinaryFunctionClasses;

// Turns a table into one class per row by expanding the row indices. For kOperations the indices 0
// to 3 give TFunctionsOperation of Difference, Product, Division and Sum, so a new row is
// registered without a change here.
template <class Interface, const auto& table, template <auto> class Function, std::size_t... i>
static auto RegisterTable(std::index_sequence<i...>) {
    return TRegisterObjects<Interface, Function<table[i].function>...>();
}

// The returned object is constructed directly in the static variable, without a copy or a
// temporary.
static const auto kFunctionLibrary =
    RegisterTable<IFunction, kFunctions, TFunction>(TIndices<kFunctions>());
static const auto kBinaryFunctionLibrary =
    RegisterTable<IBinaryFunction, kBinaryFunctions, TBinaryFunction>(TIndices<kBinaryFunctions>());
// The table holds functions of two variables, but merging a list at one x leaves a function of
// one, hence IFunction.
static const auto kOperationClasses =
    RegisterTable<IFunction, kOperations, TFunctionsOperation>(TIndices<kOperations>());

} // namespace Vantor::Math
