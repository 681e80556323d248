#include "SkinEngine/widgets/graphs/CGUIRulerGraphics.h"

#include "SkinEngine/widgets/graphs/Sampling.h"

namespace Vantor::DataModel::GUIWidgets {

namespace {

/// More than the widest screen has pixels. Texts cost far more than lines.
constexpr int kMaxLabels = 1 << 13;

} // namespace

CGUIRulerGraphics::CGUIRulerGraphics(const Controls::IParamViewerConfig& axis) : axis_(axis) {
    label_.SetTransparentBackground(true);
    axisListener_.ListenTo(&axis.GetChangedEvent());
}

void CGUIRulerGraphics::SetTextColor(const Graphics::CColor& color) {
    if (color == label_.GetTextColor()) return;
    label_.SetTextColor(color);
    RedrawAll();
}

void CGUIRulerGraphics::SetFont(const Graphics::IFont& font) {
    label_.SetFont(font);
    RedrawAll();
}

void CGUIRulerGraphics::FitHeightToText() {
    const int height = label_.GetSize().GetHeight();
    if (height != 0) SetSize({GetSize().GetWidth(), height});
}

void CGUIRulerGraphics::SetLabelTo(double position) {
    labelParam_.SetValue(axis_.PositionToValue(position));
}

Core::C2DVector CGUIRulerGraphics::PlaceLabel(double position, int lineHeight) const {
    const int width = GetSize().GetWidth();
    const int height = GetSize().GetHeight();
    const int labelWidth = label_.GetSize().GetWidth();
    const double length = (isVertical_ ? height : width) - 1 - 2.0 * margin_;
    const double place = std::trunc(position * length + 0.5) + margin_;
    if (!isVertical_) return {Core::TruncateToInt(place - (isCentered_ ? labelWidth / 2 : 0)), 0};
    return {width - 1 - labelWidth,
            Core::TruncateToInt(height - place - (isCentered_ ? lineHeight / 2 : 0))};
}

void CGUIRulerGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    const double steps = axis_.GetVisibleStepsCount();
    const double count = steps == kContinuousAxis ? GetSize().GetWidth() : steps;
    if (!(count > 1 && count <= kMaxLabels)) return;

    labelParam_.GetInfo().CopyFrom(*axis_.GetParamInfo());
    const double origin = axis_.GetDefaultPosition(false);
    SetLabelTo(origin);
    const int lineHeight = label_.GetSize().GetHeight();

    const double step = 1 / (count - 1);
    WalkAround(origin, step, {-step / 2, 1 + step / 2}, [&](double position) {
        SetLabelTo(position);
        surface.SaveState();
        surface.Translate(PlaceLabel(position, lineHeight));
        label_.Draw(surface, nullptr);
        surface.RestoreState();
    });
}

} // namespace Vantor::DataModel::GUIWidgets
