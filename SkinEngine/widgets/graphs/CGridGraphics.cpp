/*
 * Draws grid lines across a horizontal and a vertical axis, with subdivisions between the main
 * lines. Draw makes one CAxisLines for each axis, which walks from the default position in both
 * directions, turns positions into pixels and drops the lines that miss the area. The pens change
 * on the way, so the drawing runs between SaveState and RestoreState.
 */
#include "SkinEngine/widgets/graphs/CGridGraphics.h"

#include "SkinEngine/widgets/graphs/Sampling.h"

namespace Vantor::DataModel::GUIWidgets {

/// The lines across one axis, for the time of one drawing. Their places count in pixels from the
/// start of the axis, as doubles: those of a zoomed axis can lie farther away than an int reaches.
class CGridGraphics::CAxisLines {
public:
    enum EAxis { kX, kY };

    CAxisLines(const CGridGraphics& grid, Graphics::IDrawSurface& surface, EAxis which)
        : grid_(grid), surface_(surface), isX_(which == kX),
          axis_(isX_ ? grid.xAxis_ : grid.yAxis_),
          extent_(isX_ ? grid.GetSize().GetWidth() : grid.GetSize().GetHeight()),
          subdivCount_(std::max(isX_ ? grid.xSubdivCount_ : grid.ySubdivCount_, 0)) {}

    double GetCount() const {
        const double count = axis_.GetVisibleStepsCount();
        // With one step for each pixel, the main lines of a continuous axis lie exactly one pixel
        // apart.
        return count == kContinuousAxis ? extent_ : count;
    }

    void DrawOrigin() const {
        grid_.originPen_.ApplyTo(surface_);
        DrawLine(GetPlace(axis_.GetDefaultPosition(false)));
    }

    void DrawSteps() const {
        const double count = GetCount();
        // Subdivisions count towards the limit too: 11 steps with 4 subdivisions come to 55. A
        // count of 1 has to leave here, before the division below.
        if (count <= 1 || !IsDrawableCount(count * (subdivCount_ + 1.0))) return;
        const double step = 1 / (count - 1);
        // The first main line beyond each edge has subdivisions that show.
        const double beyond = step + kRoundingPixels / std::max(extent_ - 1, 1);
        for (const double signedStep : {step, -step})
            WalkFrom(axis_.GetDefaultPosition(false), signedStep, {-beyond, 1 + beyond},
                     [&](double position) { DrawStep(position, signedStep); });
    }

private:
    // Slack for the rounding in GetPlace. Lines walked in excess do no harm, as DrawLine skips
    // what lies outside.
    static constexpr double kRoundingPixels = 2;

    double GetPlace(double position) const { return std::trunc(position * (extent_ - 1) + 0.5); }

    // A main line, and the subdivisions between it and the one that was walked from.
    void DrawStep(double position, double step) const {
        const double place = GetPlace(position);
        grid_.subdivPen_.ApplyTo(surface_);
        // Subdivisions lie back towards the start of the walk, so the sign of the step picks the
        // side. The distance is rounded without its sign, which keeps both directions alike. With
        // an extent of 101, a step of 0.25 and 3 subdivisions, the distances are 6, 13 and 19:
        // walking up to 75 draws 69, 62 and 56, walking down to 25 draws 31, 38 and 44.
        for (int i = 1; i <= subdivCount_; ++i)
            DrawLine(place -
                     std::copysign(GetPlace(i * std::abs(step) / (subdivCount_ + 1)), step));
        grid_.mainPen_.ApplyTo(surface_);
        DrawLine(place);
    }

    void DrawLine(double place) const {
        // Must come before the cast, which is undefined for a double that an int cannot hold. NaN
        // fails the test too.
        if (!(place >= 0 && place < extent_)) return;
        const int x = static_cast<int>(place);
        // Screen rows count downwards while the axis runs upwards: with an extent of 101, place 25
        // becomes row 75.
        const int y = extent_ - 1 - x;
        if (isX_)
            surface_.DrawLine(Core::C2DPoint(x, 0), {x, grid_.GetSize().GetHeight()});
        else
            surface_.DrawLine(Core::C2DPoint(0, y), {grid_.GetSize().GetWidth(), y});
    }

    const CGridGraphics& grid_;
    Graphics::IDrawSurface& surface_;
    const bool isX_;
    const Controls::IParamViewerConfig& axis_;
    const int extent_;
    const int subdivCount_;
};

CGridGraphics::CGridGraphics(const Controls::IParamViewerConfig& xAxis,
                             const Controls::IParamViewerConfig& yAxis)
    : CZoomableGraphics(xAxis, yAxis) {
    RedrawOn(xAxis.GetChangedEvent(), &yAxis.GetChangedEvent());
}

void CGridGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    if (GetSize().GetWidth() < 1 || GetSize().GetHeight() < 1) return;
    const CAxisLines xLines(*this, surface, CAxisLines::kX);
    const CAxisLines yLines(*this, surface, CAxisLines::kY);
    surface.SaveState();
    if (hasXLines_) xLines.DrawSteps();
    // A y axis of one step draws nothing, not even its origin, while the x origin needs no second
    // step. That one comes last, so it lies over the lines of both axes.
    if (hasYLines_ && yLines.GetCount() > 1) {
        yLines.DrawOrigin();
        yLines.DrawSteps();
    }
    if (hasXLines_) xLines.DrawOrigin();
    surface.RestoreState();
}

} // namespace Vantor::DataModel::GUIWidgets
