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
class TLocalFormulaBuilder {
public:
    struct SVariable {
        const char* name;
        const T* function;
    };

    /// Names that are no variables become parameters; without `parameters` they are errors.
    TLocalFormulaBuilder(std::vector<SVariable> variables, TParametrizedFunction<T>* parameters)
        : variables_(std::move(variables)), parameters_(parameters) {}

    std::unique_ptr<T> Build(pANTLR3_BASE_TREE root) { return Build(root, kRoom); }

private:
    using Classes = TFormulaClasses<T>;

    // Evaluating and copying a function take stack for each level of its tree. This is enough for a
    // sum of 500 terms, which is more than documents can store.
    static constexpr int kRoom = 1000;
    // A level counts as the elements that it nests in a document: the argument and its content, and
    // around those of a composition a list.
    static constexpr int kRoomOfComposition = 3;
    static constexpr int kRoomOfCombination = 2;

    std::unique_ptr<T> Build(pANTLR3_BASE_TREE node, int room) {
        if (room <= 0) return nullptr;
        const ANTLR3_UINT32 type = node->getType(node);
        switch (type) {
        case PARAM:
            return BuildParameter(node);
        case INTEGER:
        case FLOAT:
            return BuildNumber(GetText(node));
        case BOOLEAN:
            return NewConstant(std::strcmp(GetText(node), "true") == 0);
        case IDENT:
            return BuildCall(node, room);
        }
        if (const IFunction* function = FindPrefixOperator(type))
            return BuildComposition(node, function, room);
        if (const IBinaryFunction* function = FindInfixOperator(type))
            return BuildCombination(node, function, room);
        return nullptr;
    }

    std::unique_ptr<T> BuildParameter(pANTLR3_BASE_TREE node) {
        const char* name = GetText(GetChild(node, 0));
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

    std::unique_ptr<T> BuildCall(pANTLR3_BASE_TREE node, int room) {
        switch (node->getChildCount(node)) {
        case 1:
            return BuildUnaryCall(node, room);
        case 2:
            return BuildBinaryCall(node, room);
        }
        return nullptr;
    }

    // A name that the library has for as many arguments never becomes a parameter.

    std::unique_ptr<T> BuildUnaryCall(pANTLR3_BASE_TREE node, int room) {
        const char* name = GetText(node);
        if (const IFunction* function = FindFunction(name))
            return BuildComposition(node, function, room);
        if (!parameters_) return nullptr;
        return BuildComposition(node, NewParameter<CFunctionProxy>(name), room);
    }

    std::unique_ptr<T> BuildBinaryCall(pANTLR3_BASE_TREE node, int room) {
        const char* name = GetText(node);
        if (const IBinaryFunction* function = FindBinaryFunction(name))
            return BuildCombination(node, function, room);
        if (!parameters_) return nullptr;
        return BuildCombination(node, NewParameter<CBinaryFunctionProxy>(name), room);
    }

    std::unique_ptr<T> BuildComposition(pANTLR3_BASE_TREE node, const IFunction* function,
                                        int room) {
        return BuildComposition(node, std::unique_ptr<IFunction>(function->Clone()), room);
    }
    std::unique_ptr<T> BuildComposition(pANTLR3_BASE_TREE node, std::unique_ptr<IFunction> function,
                                        int room) {
        std::unique_ptr<T> argument = Build(GetChild(node, 0), room - kRoomOfComposition);
        if (!argument) return nullptr;
        return std::make_unique<typename Classes::Composition>(function.release(),
                                                               argument.release(), true);
    }

    std::unique_ptr<T> BuildCombination(pANTLR3_BASE_TREE node, const IBinaryFunction* function,
                                        int room) {
        return BuildCombination(node, std::unique_ptr<IBinaryFunction>(function->Clone()), room);
    }
    std::unique_ptr<T> BuildCombination(pANTLR3_BASE_TREE node,
                                        std::unique_ptr<IBinaryFunction> function, int room) {
        std::unique_ptr<T> first = Build(GetChild(node, 0), room - kRoomOfCombination);
        if (!first) return nullptr;
        std::unique_ptr<T> second = Build(GetChild(node, 1), room - kRoomOfCombination);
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
};

} // namespace Vantor::Math
