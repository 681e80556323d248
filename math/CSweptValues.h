#pragma once

#include "math/CTimeRing.h"
#include "math/IFunction.h"
#include "math/TFunctionObject.h"

namespace Vantor::Math {

/// A value recorded over time, as a function of the time offset from the newest point. Between the
/// points it is interpolated; what they don't cover has the default value. It takes points only
/// after SetCapacity.
class CSweptValues : public TFunctionObject<CSweptValues, IFunction> {
public:
    static constexpr const char* kClassId = "{852FDB81-5DDA-4440-9598-AF98A8CFBC3D}";

    /// Forgets all points and makes room for at least as many as asked for.
    void SetCapacity(unsigned capacity);
    /// Takes the place of the oldest point when the room is used up. False, and nothing changes,
    /// when the time is not later than that of the newest point.
    bool AddPoint(double time, double value);
    /// For the owner's use: how far back it wants to see.
    void SetDuration(double seconds) { ring_.SetDuration(seconds); }
    double SetDefaultValue(double value) { return defaultValue_ = value; }

    double Evaluate(double offset) const override;
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    CTimeRing ring_;
    Core::TDynamicVector<double> values_;
    double defaultValue_ = 0;
};

} // namespace Vantor::Math
