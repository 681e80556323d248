#pragma once

#include "SkinEngine/widgets/graphs/CPen.h"
#include "SkinEngine/widgets/graphs/CZoomableGraphics.h"

namespace Vantor::DataModel::GUIWidgets {

/// The lines behind a graph: on each axis one at the default value, the origin, a main line at
/// every step from there, and subdivisions between them. An axis without steps has one a pixel.
class CGridGraphics : public CZoomableGraphics {
public:
    CGridGraphics(const Controls::IParamViewerConfig& xAxis,
                  const Controls::IParamViewerConfig& yAxis);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;

    void SetXLinesOn(bool isOn) { SetAndRedraw(hasXLines_, isOn); }
    void SetYLinesOn(bool isOn) { SetAndRedraw(hasYLines_, isOn); }
    /// The lines between two main ones.
    void SetXSubdivCount(int count) { SetAndRedraw(xSubdivCount_, count); }
    void SetYSubdivCount(int count) { SetAndRedraw(ySubdivCount_, count); }

    void SetColor(const Graphics::CColor& color) { SetAndRedraw(mainPen_.color, color); }
    void SetOriginColor(const Graphics::CColor& color) { SetAndRedraw(originPen_.color, color); }
    void SetSubdivColor(const Graphics::CColor& color) { SetAndRedraw(subdivPen_.color, color); }
    void SetPenStyle(Graphics::EPenStyle style) { SetAndRedraw(mainPen_.style, style); }
    void SetOriginPenStyle(Graphics::EPenStyle style) { SetAndRedraw(originPen_.style, style); }
    void SetSubdivPenStyle(Graphics::EPenStyle style) { SetAndRedraw(subdivPen_.style, style); }

private:
    class CAxisLines;

    bool hasXLines_ = true;
    bool hasYLines_ = true;
    int xSubdivCount_ = 0;
    int ySubdivCount_ = 0;
    CPen mainPen_;
    CPen originPen_;
    CPen subdivPen_;
};

} // namespace Vantor::DataModel::GUIWidgets
