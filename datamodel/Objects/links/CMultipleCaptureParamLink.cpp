/*
 * Merges the sources into one number and sets the destinations to it. Sources are compared and
 * merged by plain value or, normalized, by their places in their own ranges, and the result is
 * then converted to the range of each destination. A null argument to Update means that no single
 * source caused it.
 */
#include "datamodel/Objects/links/CMultipleCaptureParamLink.h"

#include "datamodel/ClampPosition.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "foundation/Containers/TStdIterator.h"
#include "foundation/Core/values/TValue.h"
#include "math/FunctionsLibrary.h"

namespace Vantor::DataModel::Objects {

void CMultipleCaptureParamLink::SetMergeFunction(MergeFunction function) {
    merge_ = function;
    UpdateForSettings();
}

void CMultipleCaptureParamLink::SetNormalized(bool isNormalized) {
    if (isNormalized == isNormalized_) return;
    isNormalized_ = isNormalized;
    UpdateForSettings();
}

void CMultipleCaptureParamLink::Update(const IConstCaptureParam* changed) {
    if (!HasSources() || !merge_ || (changed && !IsInTriggerRange(*changed))) return;
    const double merged = ComputeMergedValue();
    // Without a change, the parameters in the trigger range are those that would have caused one.
    const bool sparesTriggers = !changed && (hasTriggerMin_ || hasTriggerMax_);
    ForEachDestination([&](ICaptureParam& destination) {
        // With a reversed MergeMax and a lower trigger limit of 1, a button going to 1 sets the
        // others to 1 - 1 = 0. At 0 they lie below the limit and start no update of their own.
        if (&destination == changed || (sparesTriggers && IsInTriggerRange(destination))) return;
        if (!isNormalized_) return destination.SetValue(merged);
        const IConstParamInfo& info = destination.GetInfo();
        destination.SetValue(
            Math::FunctionsLibrary::Denormalize(merged, info.GetMin(), info.GetMax()));
    });
}

double CMultipleCaptureParamLink::GetComparableValue(const IConstCaptureParam& param) const {
    const IConstParamInfo& info = param.GetInfo();
    return isNormalized_
               ? Math::FunctionsLibrary::Normalize(param.GetValue(), info.GetMin(), info.GetMax())
               : param.GetValue();
}

bool CMultipleCaptureParamLink::IsInTriggerRange(const IConstCaptureParam& param) const {
    const double value = GetComparableValue(param);
    // Both limits are inclusive. NaN fails a lower limit but passes an upper one.
    return (!hasTriggerMin_ || value >= triggerMin_) && (!hasTriggerMax_ || !(value > triggerMax_));
}

double CMultipleCaptureParamLink::ComputeMergedValue() const {
    using Values = std::list<Core::TValue<double>>;
    Values values;
    // The values keep the order of the sources, on which the merge functions that test an order
    // depend.
    ForEachSource(
        [&](const IConstCaptureParam& source) { values.emplace_back(GetComparableValue(source)); });
    Containers::TStdConstIterator<Core::TIConstValue<double>, Values, Core::TPointerToRefConverter>
        iterator(values);
    const double merged = merge_(iterator);
    const double limited = isNormalized_ ? ClampPosition(merged, 1) : merged;
    // Reversal subtracts from 1 in either mode, so 0.25 becomes 0.75.
    return IsReversed() ? 1 - limited : limited;
}

} // namespace Vantor::DataModel::Objects
