#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>

namespace Vantor::Core {

/// As std::clamp, for numbers from outside: what is no number counts as 0.
template <std::floating_point T>
T Limit(T value, std::type_identity_t<T> lowest, std::type_identity_t<T> highest) {
    return std::clamp(std::isnan(value) ? T(0) : value, lowest, highest);
}

} // namespace Vantor::Core
