#pragma once

#include "math/CFunctionList.h"
#include "math/CTimeRing.h"
#include "math/IBinaryFunction.h"
#include "math/TFunctionObject.h"

#include <memory>

namespace Vantor::Math {

/// A curve recorded over time, as a function of the time offset from the newest entry and of the
/// curve's own variable. It does with whole curves what CSweptValues does with values.
class CSweptCurvesFunction : public TFunctionObject<CSweptCurvesFunction, IBinaryFunction> {
public:
    static constexpr const char* kClassId = "{D4E5AB2C-72BD-446e-BC18-BA7745DCA94A}";

    CSweptCurvesFunction();
    CSweptCurvesFunction(const CSweptCurvesFunction& other);

    /// Forgets all curves and makes room for at least as many as asked for.
    void SetCapacity(unsigned capacity);
    /// Forgets all curves and gives up their room.
    void Clear();
    /// Keeps a clone of the curve, in place of the oldest one when the room is used up. False, and
    /// nothing changes, when the time is not later than that of the newest curve.
    bool AddCurve(double time, const IFunction& curve);
    /// For the owner's use: how far back it wants to see.
    void SetDuration(double seconds) { ring_.SetDuration(seconds); }
    /// Keeps a clone of the function.
    void SetDefaultFunction(const IFunction& function) { default_.reset(function.Clone()); }

    double Evaluate(double offset, double x) const override;
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    bool ReadDefault(const Serialization::IReadDataStream& stream);
    bool IsValid() const;

    CTimeRing ring_;
    CFunctionList curves_;
    std::unique_ptr<IFunction> default_;
};

} // namespace Vantor::Math
