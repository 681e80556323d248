/*
 * Draws a surface over x and y as a mesh of quads, coloured by height. DrawObject walks along x
 * with two columns of points: SampleColumn fills the right one, DrawBetween joins it to the left
 * one, and the two swap. Changes of the viewer or of a setting ask for a redraw through the base
 * class.
 */
#include "SkinEngine/widgets/3d/C3DColorSurface.h"

#include "SkinEngine/widgets/3d/CSceneAxis.h"

#include <OpenGL/gl.h>

namespace Vantor::DataModel::GUIWidgets {

namespace {

constexpr int kContinuousPoints = 128;

GLenum GetPolygonMode(E3DDrawStyle style) {
    if (style == E3DDrawStyle::Points) return GL_POINT;
    return style == E3DDrawStyle::Wireframe ? GL_LINE : GL_FILL;
}

} // namespace

C3DColorSurface::C3DColorSurface(const Objects::IConstCaptureSurface& surface) : viewer_(&surface) {
    RedrawOn(viewer_.GetChangedEvent());
}

void C3DColorSurface::SetLowColor(const Graphics::CColor& color) {
    // Changed in a copy, so that SetAndRedraw can compare it with the present gradient and skip a
    // needless redraw.
    CHSVColorGradient gradient = gradient_;
    gradient.SetLowColor(color);
    SetAndRedraw(gradient_, gradient);
}

void C3DColorSurface::SetHighColor(const Graphics::CColor& color) {
    CHSVColorGradient gradient = gradient_;
    gradient.SetHighColor(color);
    SetAndRedraw(gradient_, gradient);
}

void C3DColorSurface::SampleColumn(Column& column, double x, const CSceneAxis& yAxis) const {
    column.resize(static_cast<std::size_t>(yAxis.count));
    double y = yAxis.start;
    for (CVertex& vertex : column) {
        const double z = viewer_.GetZPosition(false, x, y);
        vertex = {x, y, z, gradient_.GetNormalizedRGBAt(z)};
        y += yAxis.spacing;
    }
}

// Both columns must be equally long. The corners go around each quad, for i = 1 left[0], right[0],
// right[1], left[1]; a zigzag order would cross its edges.
void C3DColorSurface::DrawBetween(const Column& left, const Column& right) const {
    for (std::size_t i = 1; i < left.size(); ++i)
        for (const CVertex* corner : {&left[i - 1], &right[i - 1], &right[i], &left[i]}) {
            glColor4d(corner->color.red, corner->color.green, corner->color.blue, GetOpacity());
            glVertex3d(corner->x, corner->y, corner->z);
        }
}

void C3DColorSurface::DrawObject() {
    const CSceneAxis xAxis(viewer_.GetXAxisConfig(), kContinuousPoints);
    const CSceneAxis yAxis(viewer_.GetYAxisConfig(), kContinuousPoints);
    if (!xAxis.IsDrawable() || !yAxis.IsDrawable()) return;
    // Multiplied as double, because the product of two large counts could overflow an int.
    if (!IsDrawableCount(static_cast<double>(xAxis.count) * yAxis.count)) return;

    glPolygonMode(GL_FRONT_AND_BACK, GetPolygonMode(drawStyle_));
    glBegin(GL_QUADS);
    Column left, right; // all that is kept of the mesh, so that each point is evaluated once
    double x = xAxis.start;
    SampleColumn(left, x, yAxis);
    for (int i = 1; i < xAxis.count; ++i) {
        x += xAxis.spacing;
        SampleColumn(right, x, yAxis);
        DrawBetween(left, right);
        // The right column is the next left one. At 128 by 128 points, 256 are held instead of
        // 16,384.
        left.swap(right);
    }
    glEnd();
    // The mode is global OpenGL state and would otherwise carry over to whatever is drawn next.
    glPolygonMode(GL_FRONT_AND_BACK, GL_FILL);
}

} // namespace Vantor::DataModel::GUIWidgets
