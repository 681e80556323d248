#pragma once

#include "foundation/Core/C2DGeometry.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Vantor::Layout {

// A column is a row with the axes swapped: the arithmetic of both is written once, with these.

enum class EAxis { Horizontal, Vertical };

inline constexpr EAxis kAxes[] = {EAxis::Horizontal, EAxis::Vertical};

inline EAxis Across(EAxis axis) {
    return axis == EAxis::Horizontal ? EAxis::Vertical : EAxis::Horizontal;
}

template <class T>
T Choose(EAxis axis, T horizontal, T vertical) {
    return axis == EAxis::Horizontal ? horizontal : vertical;
}

/// Pixels while they are computed with: skins may give any number.
using Length = std::int64_t;

/// Truncates toward zero, and keeps far enough from the limits of an int for sums to be safe.
inline int ToPixels(double length) {
    constexpr double kLimit = 1 << 24;
    return std::isnan(length) ? 0 : static_cast<int>(std::clamp(length, -kLimit, kLimit));
}

/// Halves go away from zero.
inline int RoundToPixels(double length) {
    return ToPixels(std::round(length));
}

inline Length Along(EAxis axis, const Core::C2DSize& size) {
    return Choose(axis, size.GetWidth(), size.GetHeight());
}

inline Length Along(EAxis axis, const Core::C2DPoint& point) {
    return Choose(axis, point.GetX(), point.GetY());
}

/// A size or a point.
template <class Pair>
Pair MakePair(EAxis axis, Length along, Length across) {
    return {ToPixels(Choose(axis, along, across)), ToPixels(Choose(axis, across, along))};
}

inline Core::C2DSize WithSide(const Core::C2DSize& size, EAxis axis, Length side) {
    return MakePair<Core::C2DSize>(axis, side, Along(Across(axis), size));
}

inline Core::C2DPoint Shift(const Core::C2DPoint& point, Length x, Length y) {
    return {ToPixels(point.GetX() + x), ToPixels(point.GetY() + y)};
}

/// The alignments of both axes. Skins may set numbers that are none of these.
enum class EAlign { Start, Center, End };

/// Where something starts that leaves the spare room in a box. What has no valid alignment is at 0.
inline Length Align(EAlign alignment, Length boxStart, Length spare, Length margin) {
    switch (alignment) {
    case EAlign::Start:
        return boxStart + margin;
    case EAlign::Center:
        return boxStart + spare / 2;
    case EAlign::End:
        return boxStart + spare - margin;
    }
    return 0;
}

/// Shares out spare room by weight. What rounding takes from one goes to the next, so that the
/// shares add up.
class CFlexShares {
public:
    CFlexShares(Length spare, float totalFlex)
        : perUnit_(totalFlex == 0 ? 0 : static_cast<float>(spare) / totalFlex) {}

    int Take(float flex) {
        const float exact = perUnit_ * flex + carry_;
        const int share = RoundToPixels(exact);
        carry_ = exact - static_cast<float>(share);
        return share;
    }

private:
    const float perUnit_;
    float carry_ = 0;
};

} // namespace Vantor::Layout
