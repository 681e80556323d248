#pragma once

#include <limits>

namespace Vantor::DataModel {

/// The integer part of a number: the nearest int when it lies beyond int's range, 0 when it is not
/// a number.
constexpr int ToInt(double value) {
    constexpr int kMin = std::numeric_limits<int>::min();
    constexpr int kMax = std::numeric_limits<int>::max();
    if (value != value) return 0;
    if (value <= kMin) return kMin;
    if (value >= kMax) return kMax;
    return static_cast<int>(value);
}

} // namespace Vantor::DataModel
