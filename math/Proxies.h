#pragma once

#include "math/TMember.h"

namespace Vantor::Math {

/// Stands in a function for another one that is only known, or changes, after the function was
/// built.
template <class Class, class Interface>
class TProxyBase : public TFunctionObject<Class, Interface> {
public:
    TProxyBase() = default;
    TProxyBase(Interface* target, bool isOwned) : target_(target, isOwned) {}

    /// Null gives the default target.
    void SetTarget(Interface* target, bool isOwned) { target_.Set(target, isOwned); }

    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return target_.Write(stream, "value");
    }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        return target_.Read(stream, "value") || stream.IsIncremental();
    }

protected:
    TMember<Interface> target_;
};

/// Forwards to the identity until it has a target.
class CFunctionProxy : public TProxyBase<CFunctionProxy, IFunction> {
public:
    static constexpr const char* kClassId = "{709DCE8B-8C2B-44c4-AF00-EF02D7F53121}";

    using TProxyBase::TProxyBase;
    double Evaluate(double x) const override { return target_->Evaluate(x); }
};

/// Forwards to the average until it has a target.
class CBinaryFunctionProxy : public TProxyBase<CBinaryFunctionProxy, IBinaryFunction> {
public:
    static constexpr const char* kClassId = "{3F409A8F-20F5-4531-80DA-99441215C125}";

    using TProxyBase::TProxyBase;
    double Evaluate(double x, double y) const override { return target_->Evaluate(x, y); }
};

} // namespace Vantor::Math
