/*
 * Offers one stored number in three shapes: a plain value, a function of x and a function of x and
 * y. The shared base keeps the number and streams it, and the classes add an identifier and an
 * evaluation that ignores its arguments. Each class passes itself to the base, because
 * TFunctionObject takes the identifier and the type to clone from there.
 */
#pragma once

#include "math/IBinaryFunction.h"
#include "math/IConstant.h"
#include "math/IFunction.h"
#include "math/TFunctionObject.h"

namespace Vantor::Math {

/// What the constants share: a number that can be changed after they were built into a function.
/// Everything that holds the constant sees the new number when it is evaluated next.
template <class Class, class Interface>
class TConstantBase : public TFunctionObject<Class, Interface> {
public:
    explicit TConstantBase(double value) : value_(value) {}

    void SetValue(double value) { value_ = value; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return stream.WriteDouble("value", value_);
    }

    // A missing value counts as success in an incremental stream, which need not carry it. In a
    // full stream the number is reset, so an object that held 5 ends with 0 and the result is
    // false.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        if (stream.ReadDouble("value", value_)) return true;
        if (!stream.IsIncremental()) value_ = 0;
        return stream.IsIncremental();
    }

protected:
    double value_;
};

class CConstant : public TConstantBase<CConstant, IConstant> {
public:
    static constexpr const char* kClassId = "{8794ACBA-1CC8-4ab8-902F-3A2C352E66CE}";

    explicit CConstant(double value = 0) : TConstantBase(value) {}
    double GetValue() const override { return value_; }
};

class CConstantFunction : public TConstantBase<CConstantFunction, IFunction> {
public:
    static constexpr const char* kClassId = "{72E2E475-5248-41cb-BBE2-9E1F1E4BAF30}";

    explicit CConstantFunction(double value = 0) : TConstantBase(value) {}
    double Evaluate(double) const override { return value_; }
};

class CConstantBinaryFunction : public TConstantBase<CConstantBinaryFunction, IBinaryFunction> {
public:
    static constexpr const char* kClassId = "{D21815E0-885C-4996-B493-90E08E953055}";

    explicit CConstantBinaryFunction(double value = 0) : TConstantBase(value) {}
    double Evaluate(double, double) const override { return value_; }
};

} // namespace Vantor::Math
