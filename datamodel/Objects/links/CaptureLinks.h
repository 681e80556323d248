#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/TCaptureObjectLink.h"

namespace Vantor::DataModel::Objects {

// The links that hand a value on as it is.
using CCaptureCurveLink = TCaptureObjectLink<IConstCaptureCurve, ICaptureCurve>;
using CCaptureStringLink = TCaptureObjectLink<IConstCaptureString, ICaptureString>;
using CCaptureCustomPropertyLink =
    TCaptureObjectLink<IConstCaptureCustomProperty, ICaptureCustomProperty>;

} // namespace Vantor::DataModel::Objects
