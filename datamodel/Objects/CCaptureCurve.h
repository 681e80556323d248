#pragma once

#include "datamodel/Objects/CCurveInfo.h"
#include "datamodel/Objects/ICaptureObjects.h"
#include "datamodel/Objects/TCaptureClone.h"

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
