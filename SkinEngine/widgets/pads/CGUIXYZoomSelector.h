#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "SkinEngine/widgets/pads/CGUIParamMouseCoordinates.h"

namespace Vantor::DataModel::GUIWidgets {

/// The rubber band of a zoom selector. All of its area takes the mouse.
class CGUIXYZoomSelectorGraphics : public Graphics::C2DGraphicsBase {
public:
    void SetColor(const Graphics::CColor& color);
    /// A band without a size does not show.
    void SetBandRectangle(const Core::C2DRectangle& rectangle);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return true; }

private:
    Core::C2DRectangle GetBandRectangle() const { return {bandOrigin_, band_.GetSize()}; }

    Graphics::C2DRectangleGraphics band_;
    Core::C2DPoint bandOrigin_;
};

/// One direction of a zoom selector. The view that shows now is read from the settings of the
/// pointer's control, the new one is written to the other two: a skin that links these to those
/// can zoom in again and again.
struct CZoomAxis {
    CZoomAxis(Objects::ICaptureParam* pointer, Objects::ICaptureParam* zoom,
              Objects::ICaptureParam* offset)
        : pointer(pointer), zoom(zoom), offset(offset) {}

    Controls::CParamControl pointer, zoom, offset;
};

/// A drag selects the part to zoom into; a right click returns to the whole view.
class CGUIXYZoomSelectorMouseControl : public CMouseCoordinatesMouseControl {
public:
    CGUIXYZoomSelectorMouseControl(const GUI::ILightWidget& widget,
                                   CGUIXYZoomSelectorGraphics& drawer, CZoomAxis& x, CZoomAxis& y);

    /// The key with which a click returns to the whole view.
    void SetResetModifierKeys(GUI::EModifierKey key) { resetModifier_ = key; }

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnRightButtonDown(const GUI::IMouseEvent& event) override;
    void OnRightButtonUp(const GUI::IMouseEvent& event) override;
    void OnMouseMove(const GUI::IMouseEvent& event) override;
    void OnMouseDrag(const GUI::IMouseEvent& event) override;

private:
    Core::C2DRectangle GetBand(const Core::C2DPoint& corner) const;
    /// False when the changes have ended the selection, or the widget.
    bool ZoomTo(const Core::C2DPoint& corner);
    void ResetView(CGesture& gesture);
    /// These two answer false when that was the end of the widget.
    bool EndSelection();
    bool Interrupt();

    const GUI::ILightWidget& widget_;
    CGUIXYZoomSelectorGraphics& drawer_;
    CZoomAxis& x_;
    CZoomAxis& y_;
    GUI::EModifierKey resetModifier_ = GUI::EModifierKey::Alt;
    Core::C2DPoint anchor_;
    CGesture selection_{&x_.zoom, &y_.zoom, &x_.offset, &y_.offset};
    CGesture rightClick_{&x_.zoom, &y_.zoom, &x_.offset, &y_.offset};
    CInterruptListener interruptListener_;
};

/// Lies over a graph whose axes can be zoomed. Belongs to its parent; user-interface thread only.
/// The parameters must outlive it or be replaced first.
class CGUIXYZoomSelector : public GUI::TLightWidget<CGUIXYZoomSelectorGraphics> {
public:
    CGUIXYZoomSelector(Objects::ICaptureParam* x, Objects::ICaptureParam* y,
                       Objects::ICaptureParam* xZoom, Objects::ICaptureParam* yZoom,
                       Objects::ICaptureParam* xOffset, Objects::ICaptureParam* yOffset)
        : x_(x, xZoom, xOffset), y_(y, yZoom, yOffset) {}

    CZoomAxis& GetXAxis() { return x_; }
    CZoomAxis& GetYAxis() { return y_; }
    CGUIXYZoomSelectorMouseControl& GetMouseControl() { return mouse_; }

    GUI::IMouseTarget& GetMouseTarget() override { return mouse_; }

private:
    CZoomAxis x_;
    CZoomAxis y_;
    CGUIXYZoomSelectorMouseControl mouse_{*this, GetDrawer(), x_, y_};
};

} // namespace Vantor::DataModel::GUIWidgets
