#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <utility>

namespace Vantor::Graphics {

// Lines and points, pixel by pixel, for anything that paints single pixels: a Pen has
// Write(x, y) for a full pixel and Blend(x, y, coverage) for a part of one, and ignores what lies
// outside the clip. Nothing is drawn for a coordinate that is not a number. Cutting a line changes
// its pixels, so its bounds must be the same for a partial repaint as for a full one.

template <class Number>
struct TPlace {
    Number x, y;
};

/// The first and the last pixel on both axes.
struct CPixelBounds {
    int left, top, right, bottom;
};

/// False for a line that leaves all pixels within the bounds alone, even if it is smooth.
template <class Number>
bool MayTouch(const TPlace<Number>& first, const TPlace<Number>& second,
              const CPixelBounds& bounds) {
    constexpr int kReach = 2;
    return std::max(first.x, second.x) >= bounds.left - kReach &&
           std::min(first.x, second.x) <= bounds.right + kReach &&
           std::max(first.y, second.y) >= bounds.top - kReach &&
           std::min(first.y, second.y) <= bounds.bottom + kReach;
}

/// Cuts the line to the bounds, edge by edge; false when nothing is left. Products are computed as
/// Wide numbers.
template <class Wide, class Number>
bool ClipLine(TPlace<Number>& first, TPlace<Number>& second, const CPixelBounds& bounds) {
    enum { kBelow = 1, kAbove = 2, kRight = 4, kLeft = 8 };
    const auto getOutcode = [&bounds](const TPlace<Number>& place) {
        return (place.y > bounds.bottom ? kBelow
                : place.y < bounds.top  ? kAbove
                                        : 0) |
               (place.x > bounds.right  ? kRight
                : place.x < bounds.left ? kLeft
                                        : 0);
    };
    // Each round settles one edge of one end. Rounding may need one more, but never this many.
    constexpr int kMaxRounds = 16;
    for (int round = 0; round < kMaxRounds; ++round) {
        const int firstCode = getOutcode(first);
        const int secondCode = getOutcode(second);
        if (firstCode == 0 && secondCode == 0) return true;
        if (firstCode & secondCode) return false;

        const int code = firstCode ? firstCode : secondCode;
        const Wide dx = Wide(second.x) - first.x;
        const Wide dy = Wide(second.y) - first.y;
        TPlace<Number> crossing;
        if (code & (kBelow | kAbove)) {
            crossing.y = static_cast<Number>(code & kBelow ? bounds.bottom : bounds.top);
            crossing.x = static_cast<Number>(first.x + (Wide(crossing.y) - first.y) * dx / dy);
        } else {
            crossing.x = static_cast<Number>(code & kRight ? bounds.right : bounds.left);
            crossing.y = static_cast<Number>(first.y + (Wide(crossing.x) - first.x) * dy / dx);
        }
        (firstCode ? first : second) = crossing;
    }
    return false;
}

/// Full pixels, both ends included.
template <class Pen>
void DrawLine(const Pen& pen, TPlace<std::int64_t> first, TPlace<std::int64_t> second,
              const CPixelBounds& bounds) {
    // Differences of two translated coordinates take up to 34 bits, their products too many.
    if (!ClipLine<__int128>(first, second, bounds)) return;

    const bool isSteep = std::abs(second.y - first.y) > std::abs(second.x - first.x);
    if (isSteep) {
        std::swap(first.x, first.y);
        std::swap(second.x, second.y);
    }
    if (first.x > second.x) std::swap(first, second);

    const int length = static_cast<int>(second.x - first.x);
    const int rise = static_cast<int>(std::abs(second.y - first.y));
    const int step = first.y < second.y ? 1 : -1;
    int error = length / 2;
    int minor = static_cast<int>(first.y);
    for (int major = static_cast<int>(first.x); major <= second.x; ++major) {
        isSteep ? pen.Write(minor, major) : pen.Write(major, minor);
        error -= rise;
        if (error < 0) {
            minor += step;
            error += length;
        }
    }
}

/// Each column of a flat line, or row of a steep one, shares one full coverage among two pixels;
/// the ends get what they cover of theirs.
template <class Pen>
void DrawSmoothLine(const Pen& pen, TPlace<float> first, TPlace<float> second,
                    const CPixelBounds& bounds) {
    const auto areNumbers = [&] {
        return std::isfinite(first.x) && std::isfinite(first.y) && std::isfinite(second.x) &&
               std::isfinite(second.y);
    };
    const auto isInside = [&bounds](const TPlace<float>& place) {
        return place.x >= bounds.left && place.x <= bounds.right && place.y >= bounds.top &&
               place.y <= bounds.bottom;
    };
    if (!isInside(first) || !isInside(second)) {
        // The farthest ends leave crossings that are no numbers.
        if (!areNumbers() || !ClipLine<float>(first, second, bounds) || !areNumbers()) return;
    }

    constexpr int kFull = 255;
    constexpr float kNearlyParallel = 0.0039215689f;

    const bool isSteep = std::fabs(second.y - first.y) > std::fabs(second.x - first.x);
    if (isSteep) {
        std::swap(first.x, first.y);
        std::swap(second.x, second.y);
    }
    if (first.x > second.x) std::swap(first, second);
    const double lowest = isSteep ? bounds.left : bounds.top;
    const double highest = isSteep ? bounds.right : bounds.bottom;

    const auto write = [&](int major, int minor) {
        isSteep ? pen.Write(minor, major) : pen.Write(major, minor);
    };
    const auto blend = [&](int major, int minor, int coverage) {
        if (coverage == 0) return;
        isSteep ? pen.Blend(minor, major, coverage) : pen.Blend(major, minor, coverage);
    };

    const float length = second.x - first.x;
    const float gradient = length == 0 ? 0 : (second.y - first.y) / length;
    const auto drawEnd = [&](int major, double minor, float covered) {
        // An end lies up to half a pixel before or behind the line's, so beyond the bounds as well.
        minor = std::clamp(minor, lowest, highest);
        const int row = static_cast<int>(minor);
        const float fraction = static_cast<float>(minor - row);
        blend(major, row, static_cast<int>((1 - fraction) * covered * kFull));
        blend(major, row + 1, static_cast<int>(fraction * covered * kFull));
    };
    const int start = static_cast<int>(first.x + 0.5f);
    const int end = static_cast<int>(second.x + 0.5f);
    const double startMinor = first.y + (start - first.x) * gradient;
    const double endMinor = second.y + (end - second.x) * gradient;
    drawEnd(start, startMinor, 1 - (first.x + 0.5f - start));
    drawEnd(end, endMinor, second.x + 0.5f - end);

    if (std::fabs(second.y - first.y) >= kNearlyParallel) {
        double minor = startMinor + gradient;
        for (int major = start + 1; major < end; ++major, minor += gradient) {
            const int row = static_cast<int>(minor);
            const int coverage = static_cast<int>((minor - row) * kFull);
            blend(major, row + 1, coverage);
            blend(major, row, kFull - coverage);
        }
        return;
    }

    const int nearest = static_cast<int>(first.y + 0.5f);
    if (std::fabs(first.y - nearest) < kNearlyParallel) {
        for (int major = start + 1; major < end; ++major)
            write(major, nearest);
        return;
    }
    const int row = static_cast<int>(first.y);
    const int coverage = static_cast<int>((first.y - row) * kFull);
    for (int major = start + 1; major < end; ++major) {
        blend(major, row + 1, coverage);
        blend(major, row, kFull - coverage);
    }
}

/// Spread over the four pixels around it.
template <class Pen>
void DrawSmoothPoint(const Pen& pen, TPlace<float> place, const CPixelBounds& bounds) {
    const bool isNear = place.x > bounds.left - 1 && place.x < bounds.right + 1 &&
                        place.y > bounds.top - 1 && place.y < bounds.bottom + 1;
    if (!isNear) return; // nor is what is no number

    const int left = static_cast<int>(std::floor(place.x));
    const int top = static_cast<int>(std::floor(place.y));
    const float fx = place.x - left;
    const float fy = place.y - top;
    const auto blend = [&](int x, int y, float coverage) {
        pen.Blend(x, y, static_cast<int>(coverage * 255));
    };
    blend(left, top, (1 - fx) * (1 - fy));
    blend(left + 1, top, fx * (1 - fy));
    blend(left, top + 1, (1 - fx) * fy);
    blend(left + 1, top + 1, fx * fy);
}

} // namespace Vantor::Graphics
