#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/CCurveInfo.h"
#include "datamodel/Objects/time/TFunctionOverTime.h"
#include "math/CSweptValues.h"

namespace Vantor::DataModel::Objects {

/// The recent course of a parameter as a curve: 10 seconds, sampled every 50 ms, unless set
/// otherwise.
class CCurveFromParamOverTime
    : public TFunctionOverTime<IConstCaptureParam,
                               TIConstCaptureObjectWrapper<const Math::IFunction&, IConstCurveInfo>,
                               CCurveInfo, Math::CSweptValues> {
public:
    CCurveFromParamOverTime(const IConstCaptureParam* param, System::ITimerProvider* timers);

    /// Copies the parameter's description. The samples of the previous parameter stay.
    void SetParam(const IConstCaptureParam* param);
    void Disconnect() override;

private:
    void AddSample(const IConstCaptureParam& param, double time) override;
};

} // namespace Vantor::DataModel::Objects
