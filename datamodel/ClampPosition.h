#pragma once

#include <algorithm>
#include <cmath>

namespace Vantor::DataModel {

/// A position on an axis, limited to 0 to 1.
inline double ClampPosition(double position, double ifNotANumber) {
    return std::isnan(position) ? ifNotANumber : std::clamp(position, 0.0, 1.0);
}

} // namespace Vantor::DataModel
