/*
 * Paints functions as grids of coloured cells that are stretched over the drawer. The surface map
 * samples its viewer afresh in Draw. The curve map samples in Tick, which writes the steps due
 * since the last tick into a ring, and its Draw only puts the two parts of the ring in order. Both
 * Tick and Draw call FitCells first, because the ring's state holds only for the cell size it was
 * made with.
 */
#include "SkinEngine/widgets/graphs/ColorMapDrawers.h"

#include "SkinEngine/widgets/graphs/Sampling.h"

#include <utility>

namespace Vantor::DataModel::GUIWidgets {

using Core::C2DSize;

CGUISurfaceColorMapDrawer::CGUISurfaceColorMapDrawer(const Controls::ISurfaceViewer& viewer)
    : CBaseColorMapDrawer(viewer.GetXAxisConfig(), viewer.GetYAxisConfig()), viewer_(viewer) {
    RedrawOn(viewer.GetChangedEvent());
}

C2DSize CGUISurfaceColorMapDrawer::CountCells() const {
    const int xCount = GetCellsCount(xAxis_, GetSize().GetWidth(), sampleRate_);
    const int yCount = GetCellsCount(yAxis_, GetSize().GetHeight(), sampleRate_);
    // With a single cell on an axis FillCells would divide by zero for its step.
    if (xCount < 2 || yCount < 2) return {};
    return isVertical_ ? C2DSize(yCount, xCount) : C2DSize(xCount, yCount);
}

void CGUISurfaceColorMapDrawer::Draw(Graphics::IDrawSurface& surface,
                                     const Graphics::ISimple2DRegion*) {
    if (!cells_.Resize(CountCells())) return;
    FillCells();
    cells_.StretchAll(surface, GetArea());
}

void CGUISurfaceColorMapDrawer::FillCells() {
    const int columns = cells_.GetSize().GetWidth();
    const int rows = cells_.GetSize().GetHeight();
    const double columnStep = 1.0 / (columns - 1);
    const double rowStep = 1.0 / (rows - 1);
    double up = 0;
    // Rows count from the top but y from the bottom: of 5 rows, row 4 gets 0 and row 0 gets 1.
    for (int row = rows - 1; row >= 0; --row, up += rowStep) {
        double right = 0;
        for (int column = 0; column < columns; ++column, right += columnStep) {
            const double value = isVertical_ ? viewer_.GetZPosition(true, up, right)
                                             : viewer_.GetZPosition(true, right, up);
            cells_.Set(column, row, gradient_.GetRGBAt(value));
        }
    }
}

CGUICurveOverTimeColorMapDrawer::CGUICurveOverTimeColorMapDrawer(
    const Controls::ICurveViewer& viewer)
    : CBaseColorMapDrawer(viewer.GetXAxisConfig(), viewer.GetYAxisConfig()), viewer_(viewer) {
    Reset();
}

void CGUICurveOverTimeColorMapDrawer::SetOrientation(bool isVertical) {
    if (isVertical == isVertical_) return;
    // Reset reads from this flag which side of the cells holds the samples, so it is set first.
    isVertical_ = isVertical;
    Reset();
    RedrawAll();
}

void CGUICurveOverTimeColorMapDrawer::SetDuration(int milliseconds) {
    if (milliseconds == durationMs_) return;
    durationMs_ = milliseconds;
    Reset();
    RedrawAll();
}

void CGUICurveOverTimeColorMapDrawer::SetPaused(bool isPaused) {
    if (isPaused == isPaused_) return;
    isPaused_ = isPaused;
    // The clock runs on during a pause; without a new start all that time would fall due at the
    // next tick.
    if (!isPaused) Reset();
}

int CGUICurveOverTimeColorMapDrawer::GetRingLength() const {
    return isVertical_ ? cells_.GetSize().GetHeight() : cells_.GetSize().GetWidth();
}

C2DSize CGUICurveOverTimeColorMapDrawer::CountCells() const {
    const int width = GetSize().GetWidth();
    const int height = GetSize().GetHeight();
    const int steps = GetSamplesCount(isVertical_ ? height : width, sampleRate_);
    const int samples = GetCellsCount(xAxis_, isVertical_ ? width : height, sampleRate_);
    return isVertical_ ? C2DSize(samples, steps) : C2DSize(steps, samples);
}

void CGUICurveOverTimeColorMapDrawer::FitCells() {
    const C2DSize previous = cells_.GetSize();
    cells_.Resize(CountCells());
    if (cells_.GetSize() != previous) Reset();
}

void CGUICurveOverTimeColorMapDrawer::Reset() {
    const int samples = isVertical_ ? cells_.GetSize().GetWidth() : cells_.GetSize().GetHeight();
    const bool hasRoom = valuesAllowance_.Resize(samples * sizeof(double));
    // The positions start at 0, so the first steps fade in from there. Without room the vector
    // stays empty and Tick adds no steps.
    newestValues_ = std::vector<double>(hasRoom ? samples : 0);
    newestStep_ = kNothingWritten;
    isFull_ = false;
    cells_.Clear();
    consumedMs_ = 0;
    clock_.Start();
}

void CGUICurveOverTimeColorMapDrawer::Tick() {
    if (isPaused_) return;
    FitCells();
    if (GetRingLength() < 2 || newestValues_.size() < 2 || durationMs_ <= 0) return;

    newestStep_ = std::max(newestStep_, 0);
    if (const double count = TakeDueSteps(); count > 0) WriteSteps(count);
    RedrawAll();
}

// A whole number, but after the machine has slept it may be larger than any int.
double CGUICurveOverTimeColorMapDrawer::TakeDueSteps() {
    const double dueMs = clock_.GetElapsedMilliseconds() - consumedMs_;
    // Rounds to the nearest step and carries the rest over, so that the map keeps pace with the
    // clock: with 5000 ms over 200 steps a step takes 25 ms, so 60 ms give 2 steps and leave 10
    // ms.
    const double count = std::trunc(dueMs / durationMs_ * GetRingLength() + 0.5);
    consumedMs_ += count * durationMs_ / GetRingLength();
    return count;
}

void CGUICurveOverTimeColorMapDrawer::WriteSteps(double count) {
    const int length = GetRingLength();
    const int shown = static_cast<int>(std::min<double>(count, length));
    // Counting begins at step 0, so reaching the length means that step 0 is overwritten too and
    // no cell stays blank. In a ring of 200, step 190 plus 15 gives step 5.
    if (newestStep_ + count >= length) isFull_ = true;
    newestStep_ = static_cast<int>(std::fmod(newestStep_ + count, length));

    const int samples = static_cast<int>(newestValues_.size());
    double position = 0;
    for (int sample = 0; sample < samples; ++sample, position += 1.0 / (samples - 1)) {
        const double value = viewer_.GetYPosition(true, position);
        const double previous = std::exchange(newestValues_[static_cast<size_t>(sample)], value);
        // The newest step gets the present value and older ones move towards that of the last
        // tick: from 0.2 to 0.8 in 3 steps, ages 0, 1 and 2 get 0.8, 0.6 and 0.4.
        for (int age = 0; age < shown; ++age) {
            const int step = (newestStep_ - age + length) % length;
            const Graphics::CColor color =
                gradient_.GetRGBAt(value + (previous - value) * age / count);
            isVertical_ ? cells_.Set(sample, step, color)
                        : cells_.Set(step, samples - 1 - sample, color);
        }
    }
}

Core::C2DRectangle CGUICurveOverTimeColorMapDrawer::GetSlice(const C2DSize& size, int begin,
                                                             int end) const {
    if (isVertical_) return {0, begin, size.GetWidth(), end - begin};
    return {begin, 0, end - begin, size.GetHeight()};
}

void CGUICurveOverTimeColorMapDrawer::Draw(Graphics::IDrawSurface& surface,
                                           const Graphics::ISimple2DRegion*) {
    FitCells();
    if (newestStep_ == kNothingWritten) return;

    const int length = GetRingLength();
    const int extent = isVertical_ ? GetSize().GetHeight() : GetSize().GetWidth();
    const int oldestStep = newestStep_ + 1;
    // The steps up to the newest end at the far edge, and the older ones fill the room before the
    // seam: with 300 pixels, 200 steps and newest step 49, steps 0 to 49 go to pixels 225 to 300
    // and the others to 0 to 225.
    const int seam = extent - ToPixel(oldestStep * (static_cast<double>(extent) / length));
    cells_.Stretch(surface, GetSlice(cells_.GetSize(), 0, oldestStep),
                   GetSlice(GetSize(), seam, extent));
    cells_.Stretch(surface, GetSlice(cells_.GetSize(), oldestStep, length),
                   GetSlice(GetSize(), 0, seam));
}

} // namespace Vantor::DataModel::GUIWidgets
