#pragma once

#include "datamodel/Objects/captured/CCaptureParam.h"

namespace Vantor::DataModel::Objects {

/// A parameter with a range and a value.
struct CRangedParam : CCaptureParam {
    CRangedParam(double min, double max, double value, int type = kFloat) {
        GetInfo().SetType(type);
        GetInfo().SetMax(max);
        GetInfo().SetMin(min);
        SetValue(value);
    }
};

} // namespace Vantor::DataModel::Objects
