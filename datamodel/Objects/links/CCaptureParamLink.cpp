/*
 * Carries one parameter's value to another through a function. The setters store a setting and
 * then update, unless the link waits for the source to change. Diff mode and that trigger both
 * measure against the last source value, which Update replaces whenever there is a source.
 */
#include "datamodel/Objects/links/CCaptureParamLink.h"

#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/links/CParamMapping.h"
#include "math/CFunctionSize.h"
#include "math/IFunction.h"

#include <cmath>

namespace Vantor::DataModel::Objects {

CCaptureParamLink::CCaptureParamLink(const IConstCaptureParam* source, ICaptureParam* target)
    : targetInfoListener_(this, &CCaptureParamLink::OnTargetInfoChanged) {
    // The function comes first, because Update dereferences it once both ends are set.
    SetResponseCurve(EParamValueCurve::Linear);
    SetSource(source);
    SetTarget(target);
}

CCaptureParamLink::~CCaptureParamLink() = default;

void CCaptureParamLink::Update() {
    if (!source_) return;
    const double value = source_->GetValue();
    // Stored even without a target, so that one attached later does not receive steps made before
    // it.
    const double last = std::exchange(lastSourceValue_, value);
    // NaN compares as neither less nor greater, so it counts as no change.
    if (!target_ || (isTriggeredOnModify_ && !std::islessgreater(value, last))) return;

    if (!CChangeStep().Spend(functionBytes_)) return;
    const double mapped = MapValue(value);
    // With a doubling function, a source going from 2 to 5 takes a target at 10 to 10 + 10 - 4 =
    // 16.
    target_->SetValue(isDiffMode_ ? target_->GetValue() + mapped - MapValue(last) : mapped);
}

double CCaptureParamLink::MapValue(double value) const {
    const CParamMapping mapping{*function_, isNormalized_, IsReversed()};
    return mapping.Map(value, source_->GetInfo(), target_->GetInfo());
}

void CCaptureParamLink::SetFunction(const Math::IFunction* function, bool owned) {
    function_.Set(function, owned);
    functionBytes_ = function ? Math::CFunctionSize(*function).GetBytes() : 0;
    UpdateUnlessTriggeredOnModify();
}

void CCaptureParamLink::SetResponseCurve(EParamValueCurve curve) {
    const Math::IFunction* forward;
    const Math::IFunction* inverse;
    GetCurveFunctions(curve, &forward, &inverse);
    SetFunction(forward, false);
}

void CCaptureParamLink::SetNormalized(bool isNormalized) {
    if (isNormalized == isNormalized_) return;
    isNormalized_ = isNormalized;
    UpdateUnlessTriggeredOnModify();
}

void CCaptureParamLink::SetDiffMode(bool isDiffMode) {
    if (isDiffMode == isDiffMode_) return;
    isDiffMode_ = isDiffMode;
    // Turning diff mode on leaves the target where it stands; turning it off returns it to the
    // mapped value.
    if (!isDiffMode) UpdateUnlessTriggeredOnModify();
}

void CCaptureParamLink::OnTargetAttached() {
    targetInfoListener_.ListenTo(target_ ? &target_->GetInfo().GetChangedEvent() : nullptr);
}

void CCaptureParamLink::OnTargetInfoChanged() {
    if (!isTriggeredOnModify_) OnSourceValueChanged();
}

} // namespace Vantor::DataModel::Objects
