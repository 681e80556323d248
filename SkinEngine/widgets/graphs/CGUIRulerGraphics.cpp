/*
 * Writes the values of an axis as text in a row or a column. Draw asks for the number of steps and
 * has MakeLabels produce texts and sizes when it differs from the number the kept labels were made
 * for. PlaceLabel turns positions into pixels at each drawing, so a new margin or alignment needs
 * no new texts. Changes of the axis, the text format or the font go through ForgetLabels.
 */
#include "SkinEngine/widgets/graphs/CGUIRulerGraphics.h"

#include "SkinEngine/widgets/DrawPart.h"
#include "SkinEngine/widgets/graphs/Sampling.h"
#include "graphics/surfaces/CDrawSurface.h"
#include "graphics/text/CFont.h"

namespace Vantor::DataModel::GUIWidgets {

namespace {

/// More than the widest screen has pixels. Texts cost far more than lines.
constexpr int kMaxLabels = 1 << 13;

constexpr Graphics::CTextOptions kLabelOptions{true, false, Graphics::EVerticalAlignment::Center,
                                               Graphics::EHorizontalAlignment::Center};

} // namespace

CGUIRulerGraphics::CGUIRulerGraphics(const Controls::IParamViewerConfig& axis)
    : axis_(axis), font_(Graphics::GetDefaultFont().Clone()) {
    axisListener_.ListenTo(&axis.GetChangedEvent());
    formatListener_.ListenTo(&GetConverter().GetChangedEvent());
}

void CGUIRulerGraphics::SetFont(const Graphics::IFont& font) {
    font_ = font.Clone();
    ForgetLabels();
}

void CGUIRulerGraphics::FitHeightToText() {
    // Measures the text that the label parameter gives at this moment, not the tallest label. A
    // height of 0 leaves the size as it is.
    const int height = Measure(labelViewer_.GetValue()).GetHeight();
    if (height != 0) SetSize({GetSize().GetWidth(), height});
}

Core::C2DSize CGUIRulerGraphics::Measure(const char* text) const {
    return Graphics::MeasureText(text, kLabelOptions, 0, font_.get(), nullptr);
}

void CGUIRulerGraphics::MakeLabels(double count) {
    // The converter announces the new description, but that is no reason to draw once more.
    formatListener_.ListenTo(nullptr);
    labelParam_.GetInfo().CopyFrom(*axis_.GetParamInfo());
    formatListener_.ListenTo(&GetConverter().GetChangedEvent());

    labels_.clear();
    labelledCount_ = count;
    const double step = 1 / (count - 1);
    // For 5 steps the walk goes by 0.25 and stays between -0.125 and 1.125. The half step of slack
    // keeps rounding errors from losing a label at either end.
    WalkAround(axis_.GetDefaultPosition(false), step, {-step / 2, 1 + step / 2},
               [&](double position) {
                   labelParam_.SetValue(axis_.PositionToValue(position));
                   const char* const text = labelViewer_.GetValue();
                   labels_.push_back({position, text, Measure(text)});
               });
}

void CGUIRulerGraphics::ForgetLabels() {
    // Draw accepts only counts above 1, so 0 matches none of them and forces new labels.
    labelledCount_ = 0;
    RedrawAll();
}

Core::C2DPoint CGUIRulerGraphics::PlaceLabel(const CLabel& label) const {
    const auto limit = [](double pixel) { return LimitPixels(Core::TruncateToInt(pixel)); };
    const int width = GetSize().GetWidth();
    const int height = GetSize().GetHeight();
    // Position 1 falls on the last pixel inside the margin. With a width of 101 and a margin of 10
    // the length is 80, so position 0.25 lies at 30, and a centred label 12 wide starts at 24.
    const double length = (isVertical_ ? height : width) - 1 - 2.0 * margin_;
    const double place = std::trunc(label.position * length + 0.5) + margin_;
    if (!isVertical_) return {limit(place - (isCentered_ ? label.size.GetWidth() / 2 : 0)), 0};
    // By the same amount for all, so that they stay evenly spaced.
    const int lift = isCentered_ ? labels_.front().size.GetHeight() / 2 : 0;
    return {width - 1 - label.size.GetWidth(), limit(height - place - lift)};
}

void CGUIRulerGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    const double steps = axis_.GetVisibleStepsCount();
    const double count = steps == kContinuousAxis ? GetSize().GetWidth() : steps;
    // A count of 1 would make MakeLabels divide by zero. The negated test turns away NaN as well.
    if (!(count > 1 && count <= kMaxLabels)) return;
    if (count != labelledCount_) MakeLabels(count);

    surface.SaveState();
    surface.SetPenColor(textColor_);
    surface.SetTransparentTextBackground(true);
    surface.SetFont(*font_);
    for (const CLabel& label : labels_)
        surface.DrawTextInRect(label.text.c_str(), {PlaceLabel(label), label.size}, kLabelOptions);
    surface.RestoreState();
}

} // namespace Vantor::DataModel::GUIWidgets
