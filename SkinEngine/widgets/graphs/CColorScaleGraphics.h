#pragma once

#include "SkinEngine/widgets/graphs/CColorCells.h"
#include "SkinEngine/widgets/graphs/CHSVColorGradient.h"
#include "datamodel/Controls/IParamViewer.h"
#include "foundation/Core/events/TListener.h"
#include "graphics/drawers/C2DGraphicsBase.h"

namespace Vantor::DataModel::GUIWidgets {

/// The legend of a colour map: a bar with the colour of each value along an axis, which must
/// outlive it. The axis runs to the right, or upwards.
class CColorScaleGraphics : public Graphics::C2DGraphicsBase {
public:
    explicit CColorScaleGraphics(const Controls::IParamViewerConfig& axis);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    /// Only when there is nothing to draw.
    bool IsTransparent() const override;

    void SetLowColor(const Graphics::CColor& color);
    void SetHighColor(const Graphics::CColor& color);
    void SetVertical(bool isVertical) { SetAndRedraw(isVertical_, isVertical); }

private:
    int CountCells() const;
    Graphics::CColor GetColorAt(double position) const;

    const Controls::IParamViewerConfig& axis_;
    bool isVertical_ = false;
    CHSVColorGradient gradient_;
    CColorCells cells_;
    Core::TListener<CColorScaleGraphics> axisListener_{this, &CColorScaleGraphics::RedrawAll};
};

} // namespace Vantor::DataModel::GUIWidgets
