/*
 * Converts between values and positions by one straight line, using a stored reciprocal of the
 * range for the way to the position. Whatever changes a limit must refresh that reciprocal.
 */
#include "datamodel/Objects/descriptions/CLinearPositionMapper.h"

#include "datamodel/Objects/descriptions/SnapValueToType.h"

#include <cmath>

namespace Vantor::DataModel::Objects {

CLinearPositionMapper::CLinearPositionMapper(int type, double min, double max)
    : type_(type), min_(min), max_(max) {
    UpdateScale();
}

double CLinearPositionMapper::ValueToPosition(double value) const {
    // For 2 to 6 the scale is 0.25, so a value snapped to 3 gives (3 - 2) * 0.25 = 0.25.
    return (SnapValueToType(type_, value, min_, max_) - min_) * scale_;
}

double CLinearPositionMapper::PositionToValue(double position) const {
    return SnapValueToType(type_, (max_ - min_) * position + min_, min_, max_);
}

IParamPositionMapper* CLinearPositionMapper::Clone() const {
    return new CLinearPositionMapper(*this);
}

void CLinearPositionMapper::SetMin(double min) {
    min_ = min;
    UpdateScale();
}

void CLinearPositionMapper::SetMax(double max) {
    max_ = max;
    UpdateScale();
}

void CLinearPositionMapper::UpdateScale() {
    const double range = max_ - min_;
    // An empty range would give an infinite scale, and zero times infinity is not a number; with
    // 1, the minimum lands on position 0.
    scale_ = range == 0 || std::isnan(range) ? 1 : 1 / range;
}

} // namespace Vantor::DataModel::Objects
