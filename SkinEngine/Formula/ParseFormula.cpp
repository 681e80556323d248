#include "SkinEngine/Formula/ParseFormula.h"

#include "SkinEngine/Formula/TLocalFormulaBuilder.h"

namespace Vantor::Math {

template <class T>
using TVariables = std::vector<typename TLocalFormulaBuilder<T>::SVariable>;

/// A formula that needs more memory than there is yields nothing, like any other bad one.
template <class T>
static std::unique_ptr<T> Parse(const char* formula, TVariables<T> variables,
                                TParametrizedFunction<T>* parameters = nullptr) try {
    if (!formula) return nullptr;
    const CFormulaTree tree(formula);
    if (!tree.GetRoot()) return nullptr;
    return TLocalFormulaBuilder<T>(std::move(variables), parameters).Build(tree.GetRoot());
} catch (const std::bad_alloc&) {
    return nullptr;
}

template <class T>
static std::unique_ptr<TIParametrizedFunction<T>> ParseParametrized(const char* formula,
                                                                    TVariables<T> variables) {
    auto result = std::make_unique<TParametrizedFunction<T>>();
    std::unique_ptr<T> function = Parse<T>(formula, std::move(variables), result.get());
    if (!function) return nullptr;
    result->SetFunction(std::move(function));
    return result;
}

static TVariables<IFunction> MakeVariable(const char* name) {
    return {{name, TFunction<FunctionsLibrary::Identity>::GetInstance()}};
}

std::unique_ptr<IConstant> ParseConstantFormula(const char* formula) {
    return Parse<IConstant>(formula, {});
}

std::unique_ptr<IFunction> ParseFunctionFormula(const char* formula, const char* variable) {
    return Parse<IFunction>(formula, MakeVariable(variable));
}

std::unique_ptr<TIParametrizedFunction<IConstant>>
ParseParametrizedConstantFormula(const char* formula) {
    return ParseParametrized<IConstant>(formula, {});
}

std::unique_ptr<TIParametrizedFunction<IFunction>>
ParseParametrizedFunctionFormula(const char* formula, const char* variable) {
    return ParseParametrized<IFunction>(formula, MakeVariable(variable));
}

std::unique_ptr<TIParametrizedFunction<IBinaryFunction>>
ParseParametrizedBinaryFunctionFormula(const char* formula, const char* firstVariable,
                                       const char* secondVariable) {
    return ParseParametrized<IBinaryFunction>(
        formula, {{firstVariable, TBinaryFunction<FunctionsLibrary::X>::GetInstance()},
                  {secondVariable, TBinaryFunction<FunctionsLibrary::Y>::GetInstance()}});
}

} // namespace Vantor::Math
