#include "gui/controls/SceneGeometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Vantor::GUI::OpenGL {

namespace {

/// Shorter vectors have no direction to rely on.
constexpr double kShortest = 4.37114e-5;

float Dot(const Vector& a, const Vector& b) {
    return a[kX] * b[kX] + a[kY] * b[kY] + a[kZ] * b[kZ];
}

Vector Cross(const Vector& a, const Vector& b) {
    return {a[kY] * b[kZ] - a[kZ] * b[kY], a[kZ] * b[kX] - a[kX] * b[kZ],
            a[kX] * b[kY] - a[kY] * b[kX]};
}

/// Zero for a vector without a direction.
Vector Normalized(const Vector& vector) {
    const float length = std::sqrt(Dot(vector, vector));
    if (!(length > kShortest)) return {};
    return {vector[kX] / length, vector[kY] / length, vector[kZ] / length};
}

} // namespace

float ToRadians(float degrees) {
    return static_cast<float>(degrees * (std::numbers::pi / 180));
}

float ToDegrees(float radians) {
    return static_cast<float>(180 * radians * std::numbers::inv_pi);
}

Matrix ComposeRotation(const Vector& angles) {
    const float sx = std::sin(angles[kX]), cx = std::cos(angles[kX]);
    const float sy = std::sin(angles[kY]), cy = std::cos(angles[kY]);
    const float sz = std::sin(angles[kZ]), cz = std::cos(angles[kZ]);
    // clang-format off
    return {cz * cy, cz * sy * sx - sz * cx, cz * sy * cx + sz * sx, 0,
            sz * cy, sz * sy * sx + cz * cx, sz * sy * cx - cz * sx, 0,
            -sy,     cy * sx,                cy * cx,                0,
            0,       0,                      0,                      1};
    // clang-format on
}

Vector DecomposeRotation(const Matrix& m) {
    const float sineY = std::clamp(-m[8], -1.f, 1.f); // rounding may have taken it beyond
    const float y = std::asin(sineY);
    if (std::abs(sineY) == 1) return {std::atan2(sineY * m[1], sineY * m[2]), y, 0};
    return {std::atan2(m[9], m[10]), y, std::atan2(m[4], m[0])};
}

Vector CTrackball::MapToSphere(const Core::C2DPoint& point) const {
    const auto offset = [](int coordinate, float center, int side) {
        return 2 * (static_cast<float>(coordinate) - center) / static_cast<float>(side - 1);
    };
    const float x = offset(point.GetX(), centerX_, size_.GetWidth());
    const float y = -offset(point.GetY(), centerY_, size_.GetHeight());
    return Normalized({x, y, std::sqrt(std::max(1 - x * x - y * y, 0.f))});
}

CTrackball::CTurn CTrackball::Drag(const Core::C2DPoint& from, const Core::C2DPoint& to) const {
    const Vector start = MapToSphere(from);
    const Vector end = MapToSphere(to);
    const Vector axis = Normalized(Cross(start, end));
    if (axis == Vector{}) return {};
    return {ToDegrees(std::acos(std::clamp(Dot(start, end), -1.f, 1.f))), axis};
}

} // namespace Vantor::GUI::OpenGL
