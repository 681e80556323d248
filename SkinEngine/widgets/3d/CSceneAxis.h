#pragma once

#include "SkinEngine/widgets/graphs/Sampling.h"

namespace Vantor::DataModel::GUIWidgets {

/// The steps of an axis in a 3D scene. Unlike a graph, a scene shows all of a zoomed axis, which
/// then reaches beyond the positions 0 and 1.
struct CSceneAxis {
    CSceneAxis(const Controls::IParamViewerConfig& axis, int countIfContinuous)
        : start(axis.GetMinPosition(false)), count(axis.GetSubdividedStepsCount()) {
        if (count == kContinuousAxis) count = countIfContinuous;
        const double visible = axis.GetVisibleStepsCount();
        spacing = 1 / ((visible > 1 ? visible : count) - 1);
    }

    bool IsDrawable() const { return IsDrawableCount(count) && std::isfinite(start + spacing); }

    double start;
    int count;
    double spacing;
};

} // namespace Vantor::DataModel::GUIWidgets
