#include "datamodel/Objects/time/CCaptureSurfaceFromCurveOverTime.h"

#include "datamodel/CChangeStep.h"
#include "math/CFunctionSize.h"
#include "math/Constants.h"

namespace Vantor::DataModel::Objects {

CCaptureSurfaceFromCurveOverTime::CCaptureSurfaceFromCurveOverTime(const IConstCaptureCurve* curve,
                                                                   System::ITimerProvider* timers)
    : TFunctionOverTime(timers, 100) {
    SetCurve(curve);
}

CCaptureSurfaceFromCurveOverTime::~CCaptureSurfaceFromCurveOverTime() {
    Disconnect();
}

void CCaptureSurfaceFromCurveOverTime::SetCurve(const IConstCaptureCurve* curve) {
    Disconnect();
    if (!curve) return;
    source_ = curve;
    const IConstCurveInfo& info = curve->GetInfo();
    history_.SetDefaultFunction(Math::CConstantFunction(info.GetYInfo().GetDefault()));
    GetInfo().SetYInfo(info.GetXInfo());
    GetInfo().SetZInfo(info.GetYInfo());
}

void CCaptureSurfaceFromCurveOverTime::SetDuration(int milliseconds) {
    TFunctionOverTime::SetDuration(milliseconds);
    NotifyValueChanged();
}

void CCaptureSurfaceFromCurveOverTime::Disconnect() {
    source_ = nullptr;
    history_.SetDefaultFunction(Math::CConstantFunction(0));
    NotifyValueChanged();
}

void CCaptureSurfaceFromCurveOverTime::AddSample(const IConstCaptureCurve& curve, double time) {
    // The ring has up to twice the slots that it was asked for.
    static_assert(2 * kMaxCurvesBytes <= Math::CFunctionSize::kMaxHistoryBytes);
    constexpr std::size_t kSlotBytes = 128;
    const Math::CFunctionSize size(curve.GetValue());
    if (size.IsTooLarge() || (size.GetBytes() + kSlotBytes) * GetCapacity() > kMaxCurvesBytes)
        return CChangeStep().Refuse();
    history_.AddCurve(time, curve.GetValue());
}

} // namespace Vantor::DataModel::Objects
