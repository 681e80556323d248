#pragma once

#include "math/TIParametrizedFunction.h"

#include <memory>

namespace Vantor::Math {

// The formulas of skins, such as "sin(2 * x) + 1", as function objects. All functions return null
// for a text that is no formula, for names that the formula may not use, and for null; the caller
// reports it. They can be called from any thread.
//
// "pi" is a name that every formula may use. A formula with parameters turns all names it does not
// know into parameters; the others only know their variables. A null variable leaves the formula
// without one.

std::unique_ptr<IConstant> ParseConstantFormula(const char* formula);
std::unique_ptr<IFunction> ParseFunctionFormula(const char* formula, const char* variable);

std::unique_ptr<TIParametrizedFunction<IConstant>>
ParseParametrizedConstantFormula(const char* formula);
std::unique_ptr<TIParametrizedFunction<IFunction>>
ParseParametrizedFunctionFormula(const char* formula, const char* variable);
std::unique_ptr<TIParametrizedFunction<IBinaryFunction>>
ParseParametrizedBinaryFunctionFormula(const char* formula, const char* firstVariable,
                                       const char* secondVariable);

} // namespace Vantor::Math
