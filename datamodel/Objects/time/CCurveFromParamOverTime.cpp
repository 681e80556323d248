#include "datamodel/Objects/time/CCurveFromParamOverTime.h"

namespace Vantor::DataModel::Objects {

CCurveFromParamOverTime::CCurveFromParamOverTime(const IConstCaptureParam* param,
                                                 System::ITimerProvider* timers)
    : TFunctionOverTime(timers, 50) {
    SetParam(param);
}

void CCurveFromParamOverTime::SetParam(const IConstCaptureParam* param) {
    Disconnect();
    if (!param) return;
    source_ = param;
    history_.SetDefaultValue(param->GetInfo().GetDefault());
    GetInfo().SetYInfo(param->GetInfo());
}

void CCurveFromParamOverTime::Disconnect() {
    source_ = nullptr;
    history_.SetDefaultValue(0);
}

void CCurveFromParamOverTime::AddSample(const IConstCaptureParam& param, double time) {
    history_.AddPoint(time, param.GetValue());
}

} // namespace Vantor::DataModel::Objects
