/*
 * Draws grid lines in the three planes that meet at the axes' default positions. DrawObject reads
 * the axes afresh each time, walks over the steps of each from its default, and has DrawCross add
 * the lines at every position. A change of any axis configuration asks for a redraw.
 */
#include "SkinEngine/widgets/3d/C3DGrid.h"

#include "SkinEngine/widgets/3d/CSceneAxis.h"
#include "SkinEngine/widgets/3d/SetDrawingColor.h"

namespace Vantor::DataModel::GUIWidgets {

using Controls::CParamViewerConfig;

namespace {

constexpr Graphics::CColor kLineColor{225, 225, 225};
constexpr int kContinuousLines = 11;

struct CGridAxis : CSceneAxis {
    explicit CGridAxis(const CParamViewerConfig& axis)
        : CSceneAxis(axis, kContinuousLines), end(axis.GetMaxPosition(false)),
          origin(axis.GetDefaultPosition(false)) {}

    // One sum tests both values: if either is infinite or NaN, so is the sum.
    bool IsDrawable() const { return CSceneAxis::IsDrawable() && std::isfinite(end + origin); }
    /// The lines go out from the default, also from one that lies beyond an end.
    CPositionRange GetRange() const {
        // On an axis from 0 to 1 in steps of 0.1, added steps may end slightly above 1; the margin
        // of 0.025 admits that line but not one at 1.1.
        const double rounding = spacing / 4; // lets the last line fall on the end of the axis
        return {std::min(start, origin) - rounding, std::max(end, origin) + rounding};
    }

    double end;
    double origin;
};

using Axes = std::array<CGridAxis, 3>;

// At one place on an axis, a line along each of the two others.
void DrawCross(const Axes& axes, std::size_t stepped, double position) {
    // With axis 0 stepped, this gives one line along axis 1 at the origin of axis 2, and one along
    // axis 2 at the origin of axis 1: four vertices, paired by GL_LINES.
    for (std::size_t along = 0; along < axes.size(); ++along) {
        if (along == stepped) continue;
        double point[] = {axes[0].origin, axes[1].origin, axes[2].origin};
        point[stepped] = position;
        for (const double end : {axes[along].start, axes[along].end}) {
            point[along] = end;
            glVertex3dv(point);
        }
    }
}

} // namespace

C3DGrid::C3DGrid(const Objects::IConstParamInfo& xInfo, const Objects::IConstParamInfo& yInfo,
                 const Objects::IConstParamInfo& zInfo)
    : axes_{CParamViewerConfig(&xInfo), CParamViewerConfig(&yInfo), CParamViewerConfig(&zInfo)} {
    for (const CParamViewerConfig& axis : axes_)
        RedrawOn(axis.GetChangedEvent());
}

void C3DGrid::DrawObject() {
    const Axes axes{CGridAxis(axes_[0]), CGridAxis(axes_[1]), CGridAxis(axes_[2])};
    // Each line takes coordinates from all three axes, so a single unusable one rules out the
    // whole grid.
    if (!std::ranges::all_of(axes, &CGridAxis::IsDrawable)) return;

    GUI::OpenGL::SetDrawingColor(kLineColor, GetOpacity());
    glBegin(GL_LINES);
    for (std::size_t i = 0; i < axes.size(); ++i) {
        const CGridAxis& axis = axes[i];
        WalkAround(axis.origin, axis.spacing, axis.GetRange(),
                   [&](double position) { DrawCross(axes, i, position); });
    }
    glEnd();
}

} // namespace Vantor::DataModel::GUIWidgets
