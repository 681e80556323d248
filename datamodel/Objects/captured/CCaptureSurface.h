#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/captured/TCaptureClone.h"
#include "datamodel/Objects/descriptions/CSurfaceInfo.h"

namespace Vantor::DataModel::Objects {

/// A described function of two variables.
class CConstCaptureSurface
    : public TConstCaptureClone<Math::IBinaryFunction, IConstCaptureSurface, CSurfaceInfo> {
public:
    /// Null gives the average of both.
    explicit CConstCaptureSurface(const Math::IBinaryFunction* function = nullptr,
                                  bool owned = false);
};

class CCaptureSurface
    : public TCaptureClone<CConstCaptureSurface, Math::IBinaryFunction, ICaptureSurface> {};

} // namespace Vantor::DataModel::Objects
