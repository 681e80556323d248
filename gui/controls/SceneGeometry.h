#pragma once

#include "foundation/Core/C2DGeometry.h"

#include <array>

namespace Vantor::GUI::OpenGL {

enum EAxis { kX, kY, kZ };
using Vector = std::array<float, 3>;
/// Column by column, as OpenGL has it.
using Matrix = std::array<float, 16>;

float ToRadians(float degrees);
float ToDegrees(float radians);

/// Rx(-x) Ry(-y) Rz(-z), of angles in radians.
Matrix ComposeRotation(const Vector& angles);
/// Angles that compose the matrix. Where they are not unique, the one about z is 0.
Vector DecomposeRotation(const Matrix& rotation);

/// A ball that fills a widget, seen from the front. Dragging its surface turns it.
class CTrackball {
public:
    struct CTurn {
        float degrees = 0;
        Vector axis{}; // of length 1
    };

    /// The centre is in the coordinates of the widget, whose sides are at least 2.
    CTrackball(float centerX, float centerY, const Core::C2DSize& size)
        : centerX_(centerX), centerY_(centerY), size_(size) {}

    /// 0 degrees when the points are one on the ball. Those outside land on its rim.
    CTurn Drag(const Core::C2DPoint& from, const Core::C2DPoint& to) const;

private:
    Vector MapToSphere(const Core::C2DPoint& point) const;

    float centerX_;
    float centerY_;
    Core::C2DSize size_;
};

} // namespace Vantor::GUI::OpenGL
