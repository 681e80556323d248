/*
 * Draws curves by asking viewers for positions and scaling them to pixels. Each Draw chooses a
 * point type once, by the anti-aliasing setting, and the templates under it work in whole pixels
 * or in floats through TCoordinates. CCurveGraphics first works out its sampling, then draws a
 * line or bars from it; CXYCurvesGraphics pairs two curves at equal arguments. Lines and figures
 * share the buffer of GetPoints, so its contents hold for one drawing only.
 */
#include "SkinEngine/widgets/graphs/CurveGraphics.h"

#include "SkinEngine/widgets/graphs/Sampling.h"

#include <vector>

namespace Vantor::DataModel::GUIWidgets {

using Core::C2DPoint;
using Graphics::CFloatPoint;
using Graphics::IDrawSurface;

namespace {

/// How far from the line a point still hits it.
constexpr int kHitDistance = 2;

// The coordinates of each kind of point: one in pixels, and the row of a position that counts from
// the bottom.
template <class Point>
struct TCoordinates;

template <>
struct TCoordinates<C2DPoint> {
    static int FromPixels(double pixels) { return ToPixel(pixels); }
    // Position 0 is the last row and 1 the first: at height 101, 0.25 gives row 75.
    static int GetRow(double position, int height) {
        return Core::TruncateToInt(height - 1.0 - ToPixel(position * (height - 1)));
    }
};

template <>
struct TCoordinates<CFloatPoint> {
    static float FromPixels(double pixels) { return static_cast<float>(pixels); }
    static float GetRow(double position, int height) {
        return static_cast<float>(height - position * (height - 1) - 1);
    }
};

template <class Point>
Point PlaceUpright(double x, double yPosition, int height) {
    return {TCoordinates<Point>::FromPixels(x), TCoordinates<Point>::GetRow(yPosition, height)};
}

/// Room that is kept from one drawing to the next: one for all graphs, as it may be megabytes.
template <class Point>
std::vector<Point>& GetPoints(int count) {
    static thread_local std::vector<Point> points;
    points.resize(static_cast<std::size_t>(count));
    return points;
}

} // namespace

CCurveGraphics::CCurveGraphics(const Controls::ICurveViewer& viewer)
    : CBaseCurveGraphics(viewer.GetXAxisConfig(), viewer.GetYAxisConfig()), viewer_(viewer) {
    RedrawOn(viewer.GetCurveChangedEvent());
}

CCurveGraphics::CSampling CCurveGraphics::GetSampling() const {
    const int width = GetSize().GetWidth();
    const int height = GetSize().GetHeight();
    const int extent = viewer_.GetOrientation() ? height : width;
    const int steps = Core::TruncateToInt(xAxis_.GetVisibleStepsCount());
    // Without steps the rate decides: 200 pixels at a rate of 0.5 give 100 samples, 2 pixels
    // apart.
    if (steps == kContinuousAxis)
        return {extent, ToPixel(static_cast<float>(extent) * sampleRate_), 1.0 / sampleRate_};
    if (steps < 2 || width < 2 || height < 2) return {};
    // Spreads the steps so that the first and the last lie on the edges: 5 steps over 201 pixels
    // are 50 apart.
    return {extent, steps, (extent - 1.0) / (steps - 1)};
}

template <class Point>
Point CCurveGraphics::Place(double along, double valuePosition) const {
    if (!viewer_.GetOrientation())
        return PlaceUpright<Point>(along, valuePosition, GetSize().GetHeight());
    // A vertical viewer's argument runs downwards, as rows do, so nothing is flipped.
    return {TCoordinates<Point>::FromPixels(valuePosition * (GetSize().GetWidth() - 1)),
            TCoordinates<Point>::FromPixels(along)};
}

template <class Point>
Point CCurveGraphics::Sample(double along, const CSampling& sampling) const {
    return Place<Point>(along, viewer_.GetYPosition(false, along / (sampling.extent - 1)));
}

template <class Point>
void CCurveGraphics::DrawLine(IDrawSurface& surface, const CSampling& sampling) {
    std::vector<Point>& points = GetPoints<Point>(sampling.count);
    // Starts one step early, so that after the loop it is the place of the last sample, which the
    // closing line below needs.
    double along = -sampling.step;
    for (Point& point : points) {
        along += sampling.step;
        point = Sample<Point>(along, sampling);
    }
    surface.DrawPolyline(points.data(), sampling.count);

    const int edge = sampling.extent - 1;
    // The samples may end short of the edge, as at 198 of 199. Both are compared as floats, so
    // that tiny rounding errors of the sum add no line.
    if (static_cast<float>(along) < static_cast<float>(edge))
        surface.DrawLine(points.back(), Sample<Point>(edge, sampling));
}

template <class Point>
void CCurveGraphics::DrawBars(IDrawSurface& surface, const CSampling& sampling) const {
    const double origin = yAxis_.GetDefaultPosition(false);
    for (double along = 0; along < sampling.extent; along += sampling.step) {
        // Rounded before sampling, so that the value belongs to the very pixel the bar stands on.
        const double place = IsAntiAlias() ? along : ToPixel(along);
        const Point foot = Place<Point>(place, origin);
        const Point head = Sample<Point>(place, sampling);
        if (head != foot) surface.DrawLine(foot, head);
    }
}

void CCurveGraphics::Draw(IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    if (GetSize().GetWidth() < 1 || GetSize().GetHeight() < 1) return;
    const CSampling sampling = GetSampling();
    if (!IsDrawableCount(sampling.count)) return;

    pen_.ApplyTo(surface);
    if (isBarGraph_)
        IsAntiAlias() ? DrawBars<CFloatPoint>(surface, sampling)
                      : DrawBars<C2DPoint>(surface, sampling);
    else
        IsAntiAlias() ? DrawLine<CFloatPoint>(surface, sampling)
                      : DrawLine<C2DPoint>(surface, sampling);
}

bool CCurveGraphics::HitTest(const C2DPoint& point) const {
    const auto getRow = [this](double position) {
        return ToPixel((1 - position) * (GetSize().GetHeight() - 1));
    };
    const int y = point.GetY();
    const int curve =
        getRow(viewer_.GetYPosition(false, point.GetX() / (GetSize().GetWidth() - 1.0)));
    // A curve in row 50 is hit in rows 48 to 51.
    if (!isBarGraph_) return y >= curve - kHitDistance && y < curve + kHitDistance;
    // Above the default's row the point must lie at or below the curve, otherwise at or above it:
    // with the default in row 50 and the curve in row 20, row 30 is hit and row 60 is not.
    return y < getRow(yAxis_.GetDefaultPosition(false)) ? y >= curve : y <= curve;
}

// Both axes are the value axes of the curves, so zoom is followed there and not on the arguments.
CXYCurvesGraphics::CXYCurvesGraphics(const Controls::ICurveViewer& xViewer,
                                     const Controls::ICurveViewer& yViewer)
    : CBaseCurveGraphics(xViewer.GetYAxisConfig(), yViewer.GetYAxisConfig()), xViewer_(xViewer),
      yViewer_(yViewer) {
    RedrawOn(xViewer.GetCurveChangedEvent(), &yViewer.GetCurveChangedEvent());
}

template <class Point>
void CXYCurvesGraphics::DrawFigure(IDrawSurface& surface) {
    const Core::C2DSize size = GetSize();
    // 1024 positions lie 1/1023 apart, which puts the first at 0 and the last at 1.
    const double step = 1.0 / (positionsCount_ - 1);
    std::vector<Point>& points = GetPoints<Point>(positionsCount_);
    double position = 0;
    for (Point& point : points) {
        point = PlaceUpright<Point>(xViewer_.GetYPosition(false, position) * (size.GetWidth() - 1),
                                    yViewer_.GetYPosition(false, position), size.GetHeight());
        position += step;
    }
    if (graphStyle_ == EGraphStyle::Curve)
        surface.DrawPolyline(points.data(), positionsCount_);
    else
        surface.DrawPoints(points.data(), positionsCount_);
}

void CXYCurvesGraphics::Draw(IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    if (!IsDrawableCount(positionsCount_)) return;
    // Puts the pen back afterwards for whatever is drawn next on the surface.
    surface.SaveState();
    pen_.ApplyTo(surface);
    IsAntiAlias() ? DrawFigure<CFloatPoint>(surface) : DrawFigure<C2DPoint>(surface);
    surface.RestoreState();
}

} // namespace Vantor::DataModel::GUIWidgets
