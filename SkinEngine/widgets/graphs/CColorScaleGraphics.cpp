/*
 * Draws a colour bar for an axis as a strip of cells stretched over the whole area. Draw derives
 * the number of cells from the axis and the length of the bar, takes a colour for each from
 * GetColorAt and leaves the scaling to the bitmap. A change of the axis or of either end colour
 * asks for a redraw.
 */
#include "SkinEngine/widgets/graphs/CColorScaleGraphics.h"

#include "SkinEngine/widgets/graphs/Sampling.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"

namespace Vantor::DataModel::GUIWidgets {

CColorScaleGraphics::CColorScaleGraphics(const Controls::IParamViewerConfig& axis) : axis_(axis) {
    axisListener_.ListenTo(&axis.GetChangedEvent());
}

void CColorScaleGraphics::SetLowColor(const Graphics::CColor& color) {
    gradient_.SetLowColor(color);
    RedrawAll();
}

void CColorScaleGraphics::SetHighColor(const Graphics::CColor& color) {
    gradient_.SetHighColor(color);
    RedrawAll();
}

Graphics::CColor CColorScaleGraphics::GetColorAt(double position) const {
    const double min = axis_.GetParamInfo()->GetMin();
    const double max = axis_.GetParamInfo()->GetMax();
    const double aboveMin = axis_.PositionToValue(position) - min;
    // The colour follows the value, not the place on the bar: in a range of 0 to 200, a value of
    // 50 takes the colour at 0.25. An empty range must not reach the division.
    return gradient_.GetRGBAt(max == min ? aboveMin : aboveMin / (max - min));
}

int CColorScaleGraphics::CountCells() const {
    return GetCellsCount(axis_, isVertical_ ? GetSize().GetHeight() : GetSize().GetWidth(), 1);
}

bool CColorScaleGraphics::IsTransparent() const {
    return !IsDrawableCount(CountCells());
}

void CColorScaleGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    const int count = CountCells();
    if (!IsDrawableCount(count)) return;
    if (!cells_.Resize(isVertical_ ? Core::C2DSize(1, count) : Core::C2DSize(count, 1))) return;

    // A vertical bar is filled from the top, where the axis ends: 5 cells take the positions 1,
    // 0.75, 0.5, 0.25 and 0.
    const double step = (isVertical_ ? -1.0 : 1.0) / (count - 1);
    double position = isVertical_ ? 1 : 0;
    for (int i = 0; i < count; ++i, position += step)
        cells_.Set(isVertical_ ? 0 : i, isVertical_ ? i : 0, GetColorAt(position));
    cells_.StretchAll(surface, GetArea());
}

} // namespace Vantor::DataModel::GUIWidgets
