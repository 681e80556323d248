#pragma once

#include "SkinEngine/Formula/CFormulaTree.h"
#include "SkinEngine/Formula/FormulaFunctions.h"
#include "SkinEngine/Formula/TParametrizedFunction.h"
#include "foundation/Core/Numbers.h"

#include <cstring>
#include <memory>
#include <numbers>
#include <vector>

namespace Vantor::Math {

/// Turns the syntax tree of one formula into a T that mirrors it node for node, or into null when
/// the formula uses something that has no meaning.
template <class T>
class TFormulaBuilder {
public:
    struct SVariable {
        const char* name;
        const T* function;
    };

    /// Names that are no variables become parameters; without `parameters` they are errors.
    TFormulaBuilder(std::vector<SVariable> variables, TParametrizedFunction<T>* parameters)
        : variables_(std::move(variables)), parameters_(parameters) {}

    std::unique_ptr<T> Build(pANTLR3_BASE_TREE node) {
        if (depth_ == kMaxDepth) return nullptr;
        ++depth_;
        std::unique_ptr<T> result = BuildNode(node);
        --depth_;
        return result;
    }

private:
    /// Evaluating, cloning, storing and deleting a function need stack for each level, too.
    static constexpr int kMaxDepth = 256;

    using Classes = TFormulaClasses<T>;

    std::unique_ptr<T> BuildNode(pANTLR3_BASE_TREE node) {
        const ANTLR3_UINT32 type = node->getType(node);
        switch (type) {
        case PARAM:
            return BuildName(GetText(GetChild(node, 0)));
        case INTEGER:
        case FLOAT:
            return BuildNumber(GetText(node));
        case BOOLEAN:
            return NewConstant(std::strcmp(GetText(node), "true") == 0);
        case IDENT:
            return BuildCall(node);
        }
        if (const IFunction* function = FindPrefixOperator(type)) return Compose(function, node);
        if (const IBinaryFunction* function = FindInfixOperator(type))
            return Combine(function, node);
        return nullptr;
    }

    std::unique_ptr<T> BuildName(const char* name) {
        if (std::strcmp(name, "pi") == 0) return NewConstant(std::numbers::pi);
        for (const SVariable& variable : variables_)
            if (variable.name && std::strcmp(name, variable.name) == 0)
                return std::unique_ptr<T>(variable.function->Clone());
        if (!parameters_) return nullptr;
        return NewParameter<typename Classes::Constant>(name);
    }

    std::unique_ptr<T> BuildNumber(const char* text) {
        double value = 0;
        if (Core::StringToDouble(text, value) == 0) return nullptr;
        return NewConstant(value);
    }

    /// A name of the library never becomes a parameter, whatever its arguments are.
    std::unique_ptr<T> BuildCall(pANTLR3_BASE_TREE node) {
        const char* name = GetText(node);
        const ANTLR3_UINT32 argumentCount = node->getChildCount(node);
        if (argumentCount == 1) {
            if (const IFunction* function = FindFunction(name)) return Compose(function, node);
            if (parameters_) return Compose(NewParameter<CFunctionProxy>(name), node);
        }
        if (argumentCount == 2) {
            if (const IBinaryFunction* function = FindBinaryFunction(name))
                return Combine(function, node);
            if (parameters_) return Combine(NewParameter<CBinaryFunctionProxy>(name), node);
        }
        return nullptr;
    }

    std::unique_ptr<T> Compose(const IFunction* function, pANTLR3_BASE_TREE node) {
        return Compose(std::unique_ptr<IFunction>(function->Clone()), node);
    }
    std::unique_ptr<T> Compose(std::unique_ptr<IFunction> function, pANTLR3_BASE_TREE node) {
        std::unique_ptr<T> argument = Build(GetChild(node, 0));
        if (!argument) return nullptr;
        return std::make_unique<typename Classes::Composition>(function.release(),
                                                               argument.release(), true);
    }

    std::unique_ptr<T> Combine(const IBinaryFunction* function, pANTLR3_BASE_TREE node) {
        return Combine(std::unique_ptr<IBinaryFunction>(function->Clone()), node);
    }
    std::unique_ptr<T> Combine(std::unique_ptr<IBinaryFunction> function, pANTLR3_BASE_TREE node) {
        std::unique_ptr<T> first = Build(GetChild(node, 0));
        if (!first) return nullptr;
        std::unique_ptr<T> second = Build(GetChild(node, 1));
        if (!second) return nullptr;
        return std::make_unique<typename Classes::Combination>(first.release(), second.release(),
                                                               function.release(), true);
    }

    static std::unique_ptr<T> NewConstant(double value) {
        return std::make_unique<typename Classes::Constant>(value);
    }

    template <class Object>
    std::unique_ptr<Object> NewParameter(const char* name) {
        auto object = std::make_unique<Object>();
        parameters_->Add(name, object.get());
        return object;
    }

    static pANTLR3_BASE_TREE GetChild(pANTLR3_BASE_TREE node, ANTLR3_UINT32 index) {
        return static_cast<pANTLR3_BASE_TREE>(node->getChild(node, index));
    }
    static const char* GetText(pANTLR3_BASE_TREE node) {
        return reinterpret_cast<const char*>(node->getText(node)->chars);
    }

    std::vector<SVariable> variables_;
    TParametrizedFunction<T>* parameters_;
    int depth_ = 0;
};

} // namespace Vantor::Math
