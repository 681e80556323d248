#pragma once

#include "datamodel/Controls/CParamTextControl.h"
#include "datamodel/Controls/IParamViewer.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "foundation/Core/TListener.h"
#include "graphics/CTextDrawer.h"

namespace Vantor::DataModel::GUIWidgets {

/// The values along an axis as labels: one at the default value and one at every step from there.
/// They stand in a row from left to right, or in a column from the bottom up along the right edge.
/// The axis must outlive the drawer.
class CGUIRulerGraphics : public Graphics::C2DGraphicsBase {
public:
    explicit CGUIRulerGraphics(const Controls::IParamViewerConfig& axis);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return true; }

    void SetOrientation(bool isVertical) { SetAndRedraw(isVertical_, isVertical); }
    /// Free pixels at both ends of the axis.
    void SetMargin(int margin) { SetAndRedraw(margin_, margin); }
    /// Otherwise labels begin at their place.
    void SetCenteredText(bool isCentered) { SetAndRedraw(isCentered_, isCentered); }
    void SetTextColor(const Graphics::CColor& color);
    void SetFont(const Graphics::IFont& font);
    void FitHeightToText();

    /// Writes the labels.
    Objects::CParamDataToText& GetConverter() { return labelViewer_.GetConverter(); }

private:
    void SetLabelTo(double position);
    Core::C2DVector PlaceLabel(double position, int lineHeight) const;

    const Controls::IParamViewerConfig& axis_;
    bool isVertical_ = false;
    int margin_ = 0;
    bool isCentered_ = true;
    // One label, which takes each value in turn.
    Objects::CCaptureParam labelParam_;
    Controls::CParamTextViewer labelViewer_{&labelParam_};
    Graphics::CTextDrawer label_{labelViewer_};
    Core::TListener<CGUIRulerGraphics> axisListener_{this, &CGUIRulerGraphics::RedrawAll};
};

} // namespace Vantor::DataModel::GUIWidgets
