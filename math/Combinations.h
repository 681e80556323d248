/*
 * Joins two constants, two functions or two binary functions into one object of the same kind,
 * whose value is a third function applied to both results. The base template holds the operands
 * and the combining function and stores them; the three classes differ only in the arguments they
 * pass to the operands. Nothing is cached, so each call evaluates both operands again.
 */
#pragma once

#include "math/TMember.h"

namespace Vantor::Math {

/// Merges the values of two operands with a function of two variables. Derived classes evaluate the
/// operands, the first one first.
template <class Class, class Interface>
class TNFunctionsCombination : public TFunctionObject<Class, Interface> {
public:
    TNFunctionsCombination() = default;
    // One flag serves all three members, so a caller cannot hand over some and keep the others.
    TNFunctionsCombination(Interface* first, Interface* second, IBinaryFunction* combine,
                           bool isOwned)
        : first_(first, isOwned), second_(second, isOwned), combine_(combine, isOwned) {}

    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        // Each result is kept in a variable, so a failure in one member does not stop the others
        // from being written.
        const bool isFirstWritten = first_.Write(stream, "func1");
        const bool isSecondWritten = second_.Write(stream, "func2");
        return combine_.Write(stream, "combineFunction") && isFirstWritten && isSecondWritten;
    }

    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        const bool isFirstRead = first_.Read(stream, "func1");
        const bool isSecondRead = second_.Read(stream, "func2");
        const bool isCombineRead = combine_.Read(stream, "combineFunction");
        // An increment may leave out members that did not change, so it succeeds whatever was
        // found; a full stream must bring all three.
        return (isFirstRead && isSecondRead && isCombineRead) || stream.IsIncremental();
    }

protected:
    TMember<Interface> first_;
    TMember<Interface> second_;
    TMember<IBinaryFunction> combine_;
};

class CConstantsCombination : public TNFunctionsCombination<CConstantsCombination, IConstant> {
public:
    static constexpr const char* kClassId = "{5145420A-1DCF-449e-8AC4-0006CF96D0F2}";

    using TNFunctionsCombination::TNFunctionsCombination;
    double GetValue() const override {
        // C++ leaves the order of evaluating arguments open, so a variable makes sure that the
        // first operand goes first.
        const double first = first_->GetValue();
        return combine_->Evaluate(first, second_->GetValue());
    }
};

class CFunctionsCombination : public TNFunctionsCombination<CFunctionsCombination, IFunction> {
public:
    static constexpr const char* kClassId = "{FA439331-DF20-4e00-8922-1FEEE83F9B39}";

    using TNFunctionsCombination::TNFunctionsCombination;
    double Evaluate(double x) const override {
        const double first = first_->Evaluate(x);
        // The operands keep their places, which matters when the combination is not symmetric: for
        // a - b, results of 5 and 3 give 2, not -2.
        return combine_->Evaluate(first, second_->Evaluate(x));
    }
};

class CBinaryFunctionsCombination
    : public TNFunctionsCombination<CBinaryFunctionsCombination, IBinaryFunction> {
public:
    static constexpr const char* kClassId = "{A8FBFEF4-0FFE-41a6-83AC-D8B94B84AABF}";

    using TNFunctionsCombination::TNFunctionsCombination;
    double Evaluate(double x, double y) const override {
        // Both operands get the same pair; only their two results reach the combining function.
        const double first = first_->Evaluate(x, y);
        return combine_->Evaluate(first, second_->Evaluate(x, y));
    }
};

} // namespace Vantor::Math
