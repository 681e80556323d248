#include "SkinEngine/widgets/3d/C3DGrid.h"

#include "SkinEngine/widgets/3d/SetDrawingColor.h"
#include "SkinEngine/widgets/graphs/Sampling.h"

namespace Vantor::DataModel::GUIWidgets {

using Controls::CParamViewerConfig;

namespace {

constexpr Graphics::CColor kLineColor{225, 225, 225};
constexpr int kContinuousLines = 11;

struct CGridAxis {
    explicit CGridAxis(const CParamViewerConfig& axis)
        : start(static_cast<float>(axis.GetMinPosition(false))),
          end(static_cast<float>(axis.GetMaxPosition(false))),
          origin(static_cast<float>(axis.GetDefaultPosition(false))),
          count(axis.GetSubdividedStepsCount()) {
        if (count == kContinuousAxis) count = kContinuousLines;
        const double visible = axis.GetVisibleStepsCount();
        spacing = 1 / ((visible > 1 ? visible : count) - 1);
    }

    bool IsDrawable() const {
        return IsDrawableCount(count) && std::isfinite(start + end + origin);
    }

    float start;
    float end;
    float origin;
    int count;
    double spacing;
};

using Axes = std::array<CGridAxis, 3>;

// At one place on an axis, a line along each of the two others.
void DrawCross(const Axes& axes, std::size_t stepped, float position) {
    for (std::size_t along = 0; along < axes.size(); ++along) {
        if (along == stepped) continue;
        float point[] = {axes[0].origin, axes[1].origin, axes[2].origin};
        point[stepped] = position;
        for (const float end : {axes[along].start, axes[along].end}) {
            point[along] = end;
            glVertex3fv(point);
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
    if (!std::ranges::all_of(axes, &CGridAxis::IsDrawable)) return;

    GUI::OpenGL::SetDrawingColor(kLineColor, GetOpacity());
    glBegin(GL_LINES);
    for (std::size_t i = 0; i < axes.size(); ++i) {
        const CGridAxis& axis = axes[i];
        const double rounding = axis.spacing / 4; // lets the last line fall on the end of the axis
        WalkAround(axis.origin, axis.spacing, {axis.start - rounding, axis.end + rounding},
                   [&](double position) { DrawCross(axes, i, static_cast<float>(position)); });
    }
    glEnd();
}

} // namespace Vantor::DataModel::GUIWidgets
