#pragma once

#include "datamodel/Controls/CParamTextControl.h"
#include "datamodel/Controls/IParamViewer.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "foundation/Core/events/TListener.h"
#include "graphics/drawers/C2DGraphicsBase.h"
#include "graphics/text/IFont.h"

#include <memory>
#include <string>
#include <vector>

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
    void SetTextColor(const Graphics::CColor& color) { SetAndRedraw(textColor_, color); }
    void SetFont(const Graphics::IFont& font);
    void FitHeightToText();

    /// Writes the labels.
    Objects::CParamDataToText& GetConverter() { return labelViewer_.GetConverter(); }

private:
    struct CLabel {
        double position;
        std::string text;
        Core::C2DSize size;
    };
    using Listener = Core::TListener<CGUIRulerGraphics>;

    Core::C2DSize Measure(const char* text) const;
    /// For so many steps across the ruler.
    void MakeLabels(double count);
    void ForgetLabels();
    Core::C2DPoint PlaceLabel(const CLabel& label) const;

    const Controls::IParamViewerConfig& axis_;
    bool isVertical_ = false;
    int margin_ = 0;
    bool isCentered_ = true;
    Graphics::CColor textColor_;
    std::unique_ptr<Graphics::IFont> font_;
    // Takes the value of each label in turn, for its text.
    Objects::CCaptureParam labelParam_;
    Controls::CParamTextViewer labelViewer_{&labelParam_};
    // Kept from one drawing to the next, with the count of steps that they were made for.
    std::vector<CLabel> labels_;
    double labelledCount_ = 0;
    Listener axisListener_{this, &CGUIRulerGraphics::ForgetLabels};
    Listener formatListener_{this, &CGUIRulerGraphics::ForgetLabels};
};

} // namespace Vantor::DataModel::GUIWidgets
