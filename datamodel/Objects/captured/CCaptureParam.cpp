/*
 * Keeps a parameter within its described range, both when a value is set and when the description
 * changes.
 */
#include "datamodel/Objects/captured/CCaptureParam.h"

namespace Vantor::DataModel::Objects {

double ClampToRange(const IConstParamInfo& info, double value) {
    const double min = info.GetMin();
    const double max = info.GetMax();
    const double raised = min > value ? min : value;
    // For 0 to 10, -3 gives 0 and 12 gives 10. NaN fails both comparisons and so ends as 10.
    return max >= raised ? raised : max;
}

CCaptureParam::CCaptureParam() : infoListener_(this, &CCaptureParam::ClampAgain) {
    infoListener_.ListenTo(&GetInfo().GetChangedEvent());
}

void CCaptureParam::SetValue(double value) {
    TCaptureParam::SetValue(value);
    valueSetEvent_.Notify();
}

void CCaptureParam::ClampAgain() {
    // Calls the base so that a changed range does not count as a value set.
    TCaptureParam::SetValue(GetValue());
}

} // namespace Vantor::DataModel::Objects
