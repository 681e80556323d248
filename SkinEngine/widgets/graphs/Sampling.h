#pragma once

#include "datamodel/Controls/IParamViewer.h"
#include "foundation/Core/Numbers.h"

#include <algorithm>
#include <cmath>

namespace Vantor::DataModel::GUIWidgets {

// What all graphs need to walk their axes. Counts, zooms and ranges come from skins, so none of
// them can be relied on to be small or even finite.

/// What an axis without steps answers when it is asked how many it has.
inline constexpr int kContinuousAxis = -1;

/// A graph that would need more points or lines than this draws nothing.
inline constexpr int kMaxSamples = 1 << 20;

inline bool IsDrawableCount(double count) {
    return count > 1 && count <= kMaxSamples;
}

/// The pixel for a coordinate. One that is far away stays far away, but leaves room to add a size.
inline int ToPixel(double coordinate) {
    constexpr double kFarAway = 1 << 29;
    return Core::TruncateToInt(std::clamp(coordinate + 0.5, -kFarAway, kFarAway));
}

inline int GetSamplesCount(int pixels, float samplesPerPixel) {
    return Core::TruncateToInt(static_cast<float>(pixels) * samplesPerPixel);
}

/// The cells of a colour map along an axis: one for each step that shows, else for each sample.
inline int GetCellsCount(const Controls::IParamViewerConfig& axis, int pixels,
                         float samplesPerPixel) {
    const double steps = axis.GetVisibleStepsCount();
    return steps == kContinuousAxis ? GetSamplesCount(pixels, samplesPerPixel) : ToPixel(steps);
}

/// The positions from first to last, both included.
struct CPositionRange {
    double first;
    double last;

    bool Contains(double position) const { return position >= first && position <= last; }
};

/// Visits origin + step, origin + 2 * step and so on, as far as they lie in the range. The step is
/// negative for walking backwards. Takes no longer for an origin that lies far outside.
template <class Visit>
void WalkFrom(double origin, double step, const CPositionRange& range, Visit visit) {
    const double stepsInRange = (range.last - range.first) / std::abs(step);
    if (!std::isfinite(origin) || !std::isfinite(step) || !(stepsInRange <= kMaxSamples)) return;

    const double entry = step > 0 ? range.first : range.last;
    double position = origin + std::max(std::floor((entry - origin) / step), 1.0) * step;
    for (int i = 0; i < stepsInRange + 2; ++i, position += step)
        if (range.Contains(position)) visit(position);
}

/// Visits the origin, the steps above it and then those below it.
template <class Visit>
void WalkAround(double origin, double step, const CPositionRange& range, Visit visit) {
    if (std::isfinite(origin) && range.Contains(origin)) visit(origin);
    WalkFrom(origin, step, range, visit);
    WalkFrom(origin, -step, range, visit);
}

} // namespace Vantor::DataModel::GUIWidgets
