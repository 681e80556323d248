#include "SkinEngine/Formula/FormulaFunctions.h"

#include "SkinEngine/Formula/FormulaParser.h"
#include "math/TBinaryFunction.h"
#include "math/TFunction.h"

#include <string_view>

namespace Vantor::Math {

template <class Key, class Function>
struct TNamedFunction {
    Key key;
    const Function* function;
};

template <class Key, class Function, int count>
static const Function* Find(const TNamedFunction<Key, Function> (&table)[count], const Key& key) {
    for (const auto& entry : table)
        if (entry.key == key) return entry.function;
    return nullptr;
}

template <double (*function)(double)>
static const IFunction* Get() {
    return TFunction<function>::GetInstance();
}
template <double (*function)(double, double)>
static const IBinaryFunction* Get() {
    return TBinaryFunction<function>::GetInstance();
}

const IFunction* FindPrefixOperator(std::uint32_t tokenType) {
    static const TNamedFunction<std::uint32_t, IFunction> kTable[] = {
        {NEGATE, Get<FunctionsLibrary::Negate>()},
        {NOT, Get<FunctionsLibrary::Not>()},
    };
    return Find(kTable, tokenType);
}

const IBinaryFunction* FindInfixOperator(std::uint32_t tokenType) {
    static const TNamedFunction<std::uint32_t, IBinaryFunction> kTable[] = {
        {OR, Get<FunctionsLibrary::Or>()},
        {AND, Get<FunctionsLibrary::And>()},
        {EQUALS, Get<FunctionsLibrary::Equality>()},
        {NOTEQUALS, Get<FunctionsLibrary::NotEqual>()},
        {LTH, Get<FunctionsLibrary::LowerThan>()},
        {LTEQ, Get<FunctionsLibrary::LowerThanEqual>()},
        {GT, Get<FunctionsLibrary::GreaterThan>()},
        {GTEQ, Get<FunctionsLibrary::GreaterThanEqual>()},
        {PLUS, Get<FunctionsLibrary::Sum>()},
        {MINUS, Get<FunctionsLibrary::Difference>()},
        {MULT, Get<FunctionsLibrary::Product>()},
        {DIV, Get<FunctionsLibrary::Division>()},
        {MOD, Get<FunctionsLibrary::Modulo>()},
        {POW, Get<FunctionsLibrary::Power>()},
    };
    return Find(kTable, tokenType);
}

const IFunction* FindFunction(const char* name) {
    static const TNamedFunction<std::string_view, IFunction> kTable[] = {
        {"exp", Get<FunctionsLibrary::Exp>()},   {"log", Get<FunctionsLibrary::Log>()},
        {"cosh", Get<FunctionsLibrary::Cosh>()}, {"sinh", Get<FunctionsLibrary::Sinh>()},
        {"tanh", Get<FunctionsLibrary::Tanh>()}, {"sqrt", Get<FunctionsLibrary::SquareRoot>()},
        {"cos", Get<FunctionsLibrary::Cos>()},   {"sin", Get<FunctionsLibrary::Sin>()},
        {"tan", Get<FunctionsLibrary::Tan>()},   {"floor", Get<FunctionsLibrary::Floor>()},
        {"ceil", Get<FunctionsLibrary::Ceil>()}, {"round", Get<FunctionsLibrary::Round>()},
        {"abs", Get<FunctionsLibrary::Abs>()},
    };
    return Find(kTable, std::string_view(name));
}

const IBinaryFunction* FindBinaryFunction(const char* name) {
    static const TNamedFunction<std::string_view, IBinaryFunction> kTable[] = {
        {"min", Get<FunctionsLibrary::Min>()},
        {"max", Get<FunctionsLibrary::Max>()},
    };
    return Find(kTable, std::string_view(name));
}

} // namespace Vantor::Math
