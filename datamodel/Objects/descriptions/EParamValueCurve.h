#pragma once

#include <array>

namespace Vantor::Math {
class IFunction;
}

namespace Vantor::DataModel::Objects {

/// The response curves that bend a range of 0 to 1, from the fastest start to the slowest.
enum class EParamValueCurve : int {
    Log3,
    Log2,
    Log1,
    Log0,
    SquareRoot,
    Log,
    Linear,
    Exp,
    Square,
    Exp0,
    Exp1,
    Exp2,
    Exp3,
};

inline constexpr int kParamValueCurves = 13;

/// Stored in settings; never translated.
inline constexpr std::array<const char*, kParamValueCurves> kParamValueCurveNames = {
    "Log3", "Log2",   "Log1", "Log0", "Square Root", "Log",  "Linear",
    "Exp",  "Square", "Exp0", "Exp1", "Exp2",        "Exp3",
};

/// Offered to the user.
inline constexpr std::array<const char*, kParamValueCurves> kParamValueCurveDisplayNames = {
    "Fast 5", "Fast 4", "Fast 3", "Fast 2", "Fast 1", "Fast",   "Linear",
    "Slow",   "Slow 1", "Slow 2", "Slow 3", "Slow 4", "Slow 5",
};

/// Hands out a curve and its inverse: shared functions that nobody deletes. A value that names no
/// curve gives the linear one.
void GetCurveFunctions(EParamValueCurve curve, const Math::IFunction** forward,
                       const Math::IFunction** inverse);

} // namespace Vantor::DataModel::Objects
