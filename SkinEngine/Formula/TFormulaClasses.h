#pragma once

#include "math/Combinations.h"
#include "math/Compositions.h"
#include "math/Constants.h"

namespace Vantor::Math {

/// What a formula is built of when it becomes a T.
template <class T>
struct TFormulaClasses;

template <>
struct TFormulaClasses<IConstant> {
    using Constant = CConstant;
    using Composition = CConstantComposition;
    using Combination = CConstantsCombination;
};

template <>
struct TFormulaClasses<IFunction> {
    using Constant = CConstantFunction;
    using Composition = CFunctionsComposition;
    using Combination = CFunctionsCombination;
};

template <>
struct TFormulaClasses<IBinaryFunction> {
    using Constant = CConstantBinaryFunction;
    using Composition = CBinaryFunctionComposition;
    using Combination = CBinaryFunctionsCombination;
};

} // namespace Vantor::Math
