/*
 * Draws two curves as one line in space with a translucent band beside it. At each sample the
 * first curve's value gives x, the second's gives y, and the mean of their arguments gives z.
 * DrawObject samples once and passes the same points to DrawLine and DrawBand.
 */
#include "SkinEngine/widgets/3d/C3DXYZCurves.h"

#include "SkinEngine/widgets/3d/SetDrawingColor.h"
#include "SkinEngine/widgets/graphs/Sampling.h"

namespace Vantor::DataModel::GUIWidgets {

namespace {

// The whole axis of a curve's argument in so many points, whatever part of it the zoom shows.
struct CArgument {
    // Both ends are included: 5 points from 0 to 1 are 4 steps of 0.25.
    CArgument(const Controls::IParamViewerConfig& axis, int count)
        : position(axis.GetMinPosition(false)),
          step((axis.GetMaxPosition(false) - position) / (count - 1)) {}

    // Must stay declared before step, whose initializer reads it.
    double position;
    double step;
};

} // namespace

C3DXYZCurves::C3DXYZCurves(const Objects::IConstCaptureCurve& xCurve,
                           const Objects::IConstCaptureCurve& yCurve)
    : xViewer_(&xCurve), yViewer_(&yCurve) {
    RedrawOn(xViewer_.GetCurveChangedEvent());
    RedrawOn(yViewer_.GetCurveChangedEvent());
}

std::vector<C3DXYZCurves::CPoint> C3DXYZCurves::SamplePoints() const {
    CArgument x(xViewer_.GetXAxisConfig(), positionsCount_);
    CArgument y(yViewer_.GetXAxisConfig(), positionsCount_);
    std::vector<CPoint> points(static_cast<std::size_t>(positionsCount_));
    for (CPoint& point : points) {
        // Midway through arguments from 0 to 10 and from 0 to 20, z is (5 + 10) / 2 = 7.5.
        point = {static_cast<float>(xViewer_.GetYPosition(false, x.position)),
                 static_cast<float>(yViewer_.GetYPosition(false, y.position)),
                 static_cast<float>((x.position + y.position) / 2)};
        x.position += x.step;
        y.position += y.step;
    }
    return points;
}

void C3DXYZCurves::DrawLine(const std::vector<CPoint>& points) const {
    GUI::OpenGL::SetDrawingColor(color_, GetOpacity());
    glBegin(GL_LINES);
    // GL_LINES takes vertices in pairs, so each inner point is sent twice, as the end of one
    // segment and the start of the next.
    for (std::size_t i = 1; i < points.size(); ++i)
        for (const CPoint& end : {points[i - 1], points[i]})
            glVertex3f(end.x, end.y, end.z);
    glEnd();
}

// The band spans from the curve to the straight line through both default values, parallel to z.
// It has half the curve's opacity, such as 0.4 for 0.8.
void C3DXYZCurves::DrawBand(const std::vector<CPoint>& points) const {
    const auto x = static_cast<float>(xViewer_.GetYAxisConfig().GetDefaultPosition(false));
    const auto y = static_cast<float>(yViewer_.GetYAxisConfig().GetDefaultPosition(false));
    GUI::OpenGL::SetDrawingColor(color_, GetOpacity() / 2);
    glBegin(GL_QUADS);
    for (std::size_t i = 1; i < points.size(); ++i) {
        const CPoint& from = points[i - 1];
        const CPoint& to = points[i];
        for (const CPoint& corner : {CPoint{x, y, from.z}, from, to, CPoint{x, y, to.z}})
            glVertex3f(corner.x, corner.y, corner.z);
    }
    glEnd();
}

void C3DXYZCurves::DrawObject() {
    // Checked first, because the count sets the size of the vector and the divisor of the step.
    if (!IsDrawableCount(positionsCount_)) return;
    const std::vector<CPoint> points = SamplePoints();
    DrawLine(points);
    DrawBand(points);
}

} // namespace Vantor::DataModel::GUIWidgets
