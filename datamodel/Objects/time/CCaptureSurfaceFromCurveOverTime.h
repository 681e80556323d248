#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/CSurfaceInfo.h"
#include "datamodel/Objects/time/TFunctionOverTime.h"
#include "math/CSweptCurvesFunction.h"

namespace Vantor::DataModel::Objects {

/// The recent course of a curve as a surface: x is the time, y the curve's argument and z its
/// value. 10 seconds, sampled every 100 ms, unless set otherwise.
class CCaptureSurfaceFromCurveOverTime
    : public TFunctionOverTime<
          IConstCaptureCurve,
          TIConstCaptureObjectWrapper<const Math::IBinaryFunction&, IConstSurfaceInfo>,
          CSurfaceInfo, Math::CSweptCurvesFunction> {
public:
    /// A curve is left out when a history full of its like would take more.
    static constexpr std::size_t kMaxCurvesBytes = 8 << 20;

    CCaptureSurfaceFromCurveOverTime(const IConstCaptureCurve* curve,
                                     System::ITimerProvider* timers);
    ~CCaptureSurfaceFromCurveOverTime() override;

    /// Copies the curve's description. The samples of the previous curve stay.
    void SetCurve(const IConstCaptureCurve* curve);
    void SetDuration(int milliseconds);
    void Disconnect() override;

private:
    void AddSample(const IConstCaptureCurve& curve, double time) override;
};

} // namespace Vantor::DataModel::Objects
