#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/captured/TCaptureClone.h"
#include "datamodel/Objects/descriptions/CCurveInfo.h"

namespace Vantor::DataModel::Objects {

/// A described function of one variable.
class CConstCaptureCurve
    : public TConstCaptureClone<Math::IFunction, IConstCaptureCurve, CCurveInfo> {
public:
    /// Null gives the identity.
    explicit CConstCaptureCurve(const Math::IFunction* function = nullptr, bool owned = false);
};

class CCaptureCurve : public TCaptureClone<CConstCaptureCurve, Math::IFunction, ICaptureCurve> {};

} // namespace Vantor::DataModel::Objects
