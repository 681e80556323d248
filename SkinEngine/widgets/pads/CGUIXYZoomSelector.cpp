/*
 * Zooms a graph to a band that the user drags with the left button, and resets the view on a right
 * click or a click with the reset key. The mouse control turns events into band rectangles for the
 * drawer, which repaints only the strips concerned. On release, ZoomTo copies the shown view into
 * two CView objects, writes both zooms and then both offsets, each step inside the selection
 * gesture. A write can end that gesture or the widget itself, so a false answer must stop the
 * caller from touching members again.
 */
#include "SkinEngine/widgets/pads/CGUIXYZoomSelector.h"

#include "SkinEngine/widgets/DrawPart.h"
#include "SkinEngine/widgets/ParamInput.h"
#include "foundation/Core/Numbers.h"

namespace Vantor::DataModel::GUIWidgets {

namespace {

// What one side of the widget shows of an axis. A copy, because the skin's links change the
// settings while the new view is written.
struct CView {
    // The axis shows 1 / zoom of its range: 1 shows all of it, 4 a quarter.
    double zoom;
    double offset;
    int pixels;
    // False for y, whose pixels count downwards while its values grow upwards.
    bool growsWithPixels;

    // Keeps the pixel where the whole range lies, of which the widget shows a part.
    int Clamp(int pixel) const {
        // Below a zoom of 1 the range fills only part of the widget. With zoom 0.5, offset 0.5 and
        // 101 pixels, start is 0.25 and the pixel is held between 25 and 75.
        const double start = (1 - zoom) * (growsWithPixels ? offset : 1 - offset);
        const int first = Core::TruncateToInt(start * (pixels - 1) + 0.5);
        const int last = Core::TruncateToInt((start + zoom) * (pixels - 1) + 0.5);
        return LimitPixels(std::min(std::max(pixel, first), last));
    }

    // A band of 50 out of 200 pixels at zoom 2 gives 8. A length of 1 or less, as from a click
    // without a drag, keeps the zoom and avoids a division by zero.
    double GetZoomFor(int length) const {
        return length > 1 ? zoom * (static_cast<double>(pixels) / length) : zoom;
    }

    // Brings the middle of the band to the middle of the view, at the zoom that the parameter took.
    void Centre(CZoomAxis& axis, int start, int length) const {
        // At zoom 1 the offset has no effect, and the last line would divide by zero.
        const double newZoom = axis.zoom.GetParam()->GetValue();
        if (newZoom == 1) return;
        const double share = (start + length / 2.0) / (pixels - 1);
        // The position in the whole range, from 0 to 1. At zoom 1 with 201 pixels, a band from 40
        // of length 40 has its middle at 60 / 200 = 0.3; a new zoom of 5 then gives the offset (5
        // * 0.3 - 0.5) / 4 = 0.25.
        const double place = ((zoom - 1) * offset + (growsWithPixels ? share : 1 - share)) / zoom;
        axis.offset.Write((newZoom * place - 0.5) / (newZoom - 1));
    }
};

} // namespace

void CGUIXYZoomSelectorGraphics::SetColor(const Graphics::CColor& color) {
    band_.SetColor(color);
    Redraw(GetBandRectangle());
}

void CGUIXYZoomSelectorGraphics::SetBandRectangle(const Core::C2DRectangle& rectangle) {
    // Taken before the members change, as the old place must be repainted too.
    const Core::C2DRectangle previous = GetBandRectangle();
    if (rectangle == previous) return;
    bandOrigin_ = rectangle.GetOrigin();
    band_.SetSize(rectangle.GetSize());
    Redraw(previous.Intersection(GetArea()));
    Redraw(GetBandRectangle().Intersection(GetArea()));
}

void CGUIXYZoomSelectorGraphics::Draw(Graphics::IDrawSurface& surface,
                                      const Graphics::ISimple2DRegion* clip) {
    DrawPart(surface, band_, bandOrigin_, GetAreaToDraw(clip));
}

CGUIXYZoomSelectorMouseControl::CGUIXYZoomSelectorMouseControl(const GUI::ILightWidget& widget,
                                                               CGUIXYZoomSelectorGraphics& drawer,
                                                               CZoomAxis& x, CZoomAxis& y)
    : CMouseCoordinatesMouseControl(drawer, x.pointer, y.pointer), widget_(widget), drawer_(drawer),
      x_(x), y_(y), interruptListener_(widget, {&x.zoom, &y.zoom, &x.offset, &y.offset},
                                       [this] { Interrupt(); }) {}

void CGUIXYZoomSelectorMouseControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (!widget_.IsEnabled()) return;
    if (event.IsModifierDown(resetModifier_)) return ResetView(selection_);
    anchor_ = event.GetPosition();
    drawer_.SetBandRectangle(GetBand(anchor_));
    selection_.Begin();
}

// No button is down, so a dialog has taken the release of any that was.
void CGUIXYZoomSelectorMouseControl::OnMouseMove(const GUI::IMouseEvent& event) {
    if (Interrupt()) Follow(event.GetPosition());
}

void CGUIXYZoomSelectorMouseControl::OnMouseDrag(const GUI::IMouseEvent& event) {
    // The band follows the mouse itself; only ZoomTo clamps the corner.
    if (selection_.IsActive()) drawer_.SetBandRectangle(GetBand(event.GetPosition()));
    if (widget_.IsEnabled()) Follow(event.GetPosition());
}

void CGUIXYZoomSelectorMouseControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    if (selection_.IsActive() && ZoomTo(event.GetPosition())) EndSelection();
}

void CGUIXYZoomSelectorMouseControl::OnRightButtonDown(const GUI::IMouseEvent&) {
    // The reset waits for the release, so an interruption in between cancels it.
    if (widget_.IsEnabled()) rightClick_.Begin();
}

void CGUIXYZoomSelectorMouseControl::OnRightButtonUp(const GUI::IMouseEvent&) {
    if (rightClick_.IsActive()) ResetView(rightClick_);
}

Core::C2DRectangle CGUIXYZoomSelectorMouseControl::GetBand(const Core::C2DPoint& corner) const {
    Core::C2DRectangle band(anchor_, corner);
    band.Normalize();
    return band;
}

bool CGUIXYZoomSelectorMouseControl::ZoomTo(const Core::C2DPoint& corner) {
    const Core::C2DSize size = drawer_.GetSize();
    // CView divides by pixels - 1. True lets the caller end the selection as usual.
    if (size.GetWidth() <= 1 || size.GetHeight() <= 1) return true;
    const CView x{x_.pointer.GetZoom(), x_.pointer.GetOffset(), size.GetWidth(), true};
    const CView y{y_.pointer.GetZoom(), y_.pointer.GetOffset(), size.GetHeight(), false};
    const Core::C2DRectangle band = GetBand({x.Clamp(corner.GetX()), y.Clamp(corner.GetY())});

    const auto zoom = [this](CZoomAxis& axis, double value) {
        return selection_.Continue([&] { axis.zoom.Write(value); });
    };
    // Both zooms come first, because Centre reads back the value that the zoom parameter accepted.
    return zoom(x_, x.GetZoomFor(band.GetWidth())) && zoom(y_, y.GetZoomFor(band.GetHeight())) &&
           selection_.Continue([&] { x.Centre(x_, band.GetLeft(), band.GetWidth()); }) &&
           selection_.Continue([&] { y.Centre(y_, band.GetTop(), band.GetHeight()); });
}

void CGUIXYZoomSelectorMouseControl::ResetView(CGesture& gesture) {
    if (ResetToDefaults(gesture, {&x_.zoom, &y_.zoom, &x_.offset, &y_.offset})) gesture.End();
}

bool CGUIXYZoomSelectorMouseControl::EndSelection() {
    // The band goes first, since the widget may no longer exist after End.
    drawer_.SetBandRectangle({});
    return selection_.End();
}

bool CGUIXYZoomSelectorMouseControl::Interrupt() {
    return EndSelection() && rightClick_.End();
}

} // namespace Vantor::DataModel::GUIWidgets
