/*
 * Builds functions by nesting: the result of an inner one becomes the argument of an outer one.
 * One class chains any number of functions of one variable, while the other two put a single
 * function around a binary function or a constant. Values are computed anew on each call, from the
 * inside out.
 */
#pragma once

#include "math/TMember.h"
#include "math/TNFunctionsAggregate.h"

namespace Vantor::Math {

/// Feeds each function with the value of the one before it; empty places pass the value on.
class CFunctionsComposition : public TFunctionObject<CFunctionsComposition, TNFunctionsAggregate> {
public:
    static constexpr const char* kClassId = "{C6B18AB7-10C4-46c3-975E-91255060ECA9}";

    // Without arguments the chain is empty and borrows what it is given.
    explicit CFunctionsComposition(int count = 0, bool isOwner = false)
        : TFunctionObject(count, isOwner) {}
    /// function(argument(x))
    CFunctionsComposition(IFunction* function, IFunction* argument, bool isOwner)
        : TFunctionObject(2, isOwner) {
        // The argument takes place 0 because Evaluate runs upwards. With x + 1 as argument and 2x
        // as function, 3 becomes 4 and then 8; swapped, it would give 7.
        SetFunctionAt(0, argument);
        SetFunctionAt(1, function);
    }

    double Evaluate(double x) const override {
        // The parameter itself carries the running value, so a chain without functions returns x
        // unchanged.
        for (int i = 0; i < GetCount(); ++i)
            if (functions_[i]) x = functions_[i]->Evaluate(x);
        return x;
    }
};

/// function(binaryFunction(x, y))
class CBinaryFunctionComposition
    : public TFunctionObject<CBinaryFunctionComposition, IBinaryFunction> {
public:
    static constexpr const char* kClassId = "{D9BEEC6F-C530-46c7-A19C-FF009E5E2C26}";

    CBinaryFunctionComposition() = default;
    // The outer function comes first here, as in the written formula, though it is evaluated last.
    // The flag applies to both members.
    CBinaryFunctionComposition(IFunction* function, IBinaryFunction* binaryFunction, bool isOwned)
        : function_(function, isOwned), binaryFunction_(binaryFunction, isOwned) {}

    double Evaluate(double x, double y) const override {
        // The two variables are reduced to one number before the outer function sees them.
        return function_->Evaluate(binaryFunction_->Evaluate(x, y));
    }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    TMember<IFunction> function_;
    TMember<IBinaryFunction> binaryFunction_;
};

/// function(constant). Unlike all others it takes an increment without one of its members for a
/// failure.
class CConstantComposition : public TFunctionObject<CConstantComposition, IConstant> {
public:
    static constexpr const char* kClassId = "{83F37E7C-0ABF-4083-9F35-DD6310CC0951}";

    CConstantComposition() = default;
    CConstantComposition(IFunction* function, IConstant* constant, bool isOwned)
        : function_(function, isOwned), constant_(constant, isOwned) {}

    // The constant is asked each time, so a change in its value shows in the next call.
    double GetValue() const override { return function_->Evaluate(constant_->GetValue()); }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    TMember<IFunction> function_;
    TMember<IConstant> constant_;
};

} // namespace Vantor::Math
