#pragma once

#include <cmath>
#include <cstdint>

// The scalar functions through which every function object, formula operator, response curve and
// colour scale computes. Stored function trees name them, so each keeps its exact order of
// operations. They are inline because function objects call them per sample and per pixel. Truth
// values are 1 and 0; comparisons are exact; what lies outside a function's domain gives the IEEE
// value of the C library.
namespace Vantor::Math::FunctionsLibrary {

inline double Identity(double x) {
    return x;
}
inline double Negate(double x) {
    return -x;
}
inline double Not(double x) {
    return x == 0 ? 1 : 0;
}
inline double Abs(double x) {
    return std::fabs(x);
}
inline double Square(double x) {
    return x * x;
}
inline double SquareRoot(double x) {
    return x > 0 ? std::sqrt(x) : 0;
}
inline double Exp(double x) {
    return std::exp(x);
}
inline double Log(double x) {
    return std::log(x);
}
inline double Cos(double x) {
    return std::cos(x);
}
inline double Sin(double x) {
    return std::sin(x);
}
inline double Tan(double x) {
    return std::tan(x);
}
inline double Cosh(double x) {
    return std::cosh(x);
}
inline double Sinh(double x) {
    return std::sinh(x);
}
inline double Tanh(double x) {
    return std::tanh(x);
}
inline double Floor(double x) {
    return std::floor(x);
}
inline double Ceil(double x) {
    return std::ceil(x);
}

/// Halves go away from zero.
inline double Round(double x) {
    constexpr double kWholeFrom = 0x1p52;
    if (!(std::fabs(x) < kWholeFrom)) return x;
    return static_cast<double>(static_cast<std::int64_t>(x > 0 ? x + 0.5 : x - 0.5));
}

inline double TodB(double x) {
    return std::log10(x) * 20;
}
inline double FromdB(double x) {
    return std::pow(10.0, x * 0.05);
}

// The normalised pairs map 0 to 0 and 1 to 1 and undo each other; the larger the number in their
// name, the more they bend.
inline double NormExp(double x) {
    return std::exp(std::log(2.0) * x) - 1;
}
inline double NormExp1(double x) {
    return (std::exp(std::log(11.0) * x) - 1) * 0.1;
}
inline double NormExp2(double x) {
    return (std::exp(std::log(101.0) * x) - 1) * 0.01;
}
inline double NormExp3(double x) {
    return (std::exp(std::log(1001.0) * x) - 1) * 0.001;
}
inline double NormLog(double x) {
    return std::log(x + 1) / std::log(2.0);
}
inline double NormLog1(double x) {
    return std::log(x * 10 + 1) / std::log(11.0);
}
inline double NormLog2(double x) {
    return std::log(x * 100 + 1) / std::log(101.0);
}
inline double NormLog3(double x) {
    return std::log(x * 1000 + 1) / std::log(1001.0);
}

inline double Sum(double x, double y) {
    return x + y;
}
inline double Difference(double x, double y) {
    return x - y;
}
inline double Product(double x, double y) {
    return x * y;
}
inline double Division(double x, double y) {
    return x / y;
}
inline double Power(double x, double y) {
    return std::pow(x, y);
}
inline double Average(double x, double y) {
    return (x + y) * 0.5;
}
inline double Distance(double x, double y) {
    return std::fabs(x - y);
}
inline double Module(double x, double y) {
    return std::sqrt(y * y + x * x);
}
inline double Min(double x, double y) {
    return y >= x ? x : y;
}
inline double Max(double x, double y) {
    return x >= y ? x : y;
}
inline double Equality(double x, double y) {
    return x == y ? 1 : 0;
}
inline double NotEqual(double x, double y) {
    return x != y ? 1 : 0;
}
inline double LowerThan(double x, double y) {
    return x < y ? 1 : 0;
}
inline double LowerThanEqual(double x, double y) {
    return x <= y ? 1 : 0;
}
inline double GreaterThan(double x, double y) {
    return x > y ? 1 : 0;
}
inline double GreaterThanEqual(double x, double y) {
    return x >= y ? 1 : 0;
}
inline double And(double x, double y) {
    return x != 0 && y != 0 ? 1 : 0;
}
inline double Or(double x, double y) {
    return x != 0 || y != 0 ? 1 : 0;
}
inline double X(double x, double) {
    return x;
}
inline double Y(double, double y) {
    return y;
}

/// The remainder of the whole parts, with the sign of x; 0 when the whole part of y is 0.
inline double Modulo(double x, double y) {
    const double divisor = std::trunc(y);
    if (divisor == 0) return 0;
    const double remainder = std::fmod(std::trunc(x), divisor);
    return remainder == 0 ? 0 : remainder;
}

/// Maps [min, max] onto [0, 1]. Does not clamp.
inline double Normalize(double x, double min, double max) {
    const double offset = x - min;
    return max == min ? offset : offset / (max - min);
}
/// Maps [0, 1] onto [min, max]. Does not clamp.
inline double Denormalize(double position, double min, double max) {
    return (max - min) * position + min;
}

} // namespace Vantor::Math::FunctionsLibrary
