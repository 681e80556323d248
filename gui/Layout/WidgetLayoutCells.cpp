/*
 * Carries places and sizes from the layout tree to the widgets. ApplySize comes first and may ask
 * the widget for its size; Place then shows, moves and sizes the widget through PlaceWidget, and
 * afterwards places the cells inside it, counted from the widget's own corner. For a native widget
 * those cells sit in an inner group, which is fitted to the client area.
 */
#include "gui/Layout/WidgetLayoutCells.h"

#include "gui/light/ILightWidget.h"
#include "gui/widgets/IWidget.h"

#include <algorithm>

namespace Vantor::GUI {

using Core::C2DPoint;
using Core::C2DSize;
using Layout::EAxis;
using Layout::ELayoutType;

CBaseWidgetLayoutCell::CBaseWidgetLayoutCell(IWidgetBase& widget, int hMargin, int vMargin,
                                             int spacing, ELayoutType type)
    : CGroupLayoutCell(widget.GetSize(), hMargin, vMargin, spacing, type), widget_(widget),
      isWidgetVisible_(widget.IsVisible()) {
    SetAutoSize(false);
}

void CBaseWidgetLayoutCell::SetPreferredSize(const C2DSize& size) {
    hasPreferredSize_ = true;
    CGroupLayoutCell::SetPreferredSize(size);
}

void CBaseWidgetLayoutCell::ApplySize() {
    isSized_ = true;
    // This call sets hasPreferredSize_, so the widget is asked once at most, and not at all if a
    // size was given before.
    if (!hasPreferredSize_) SetPreferredSize(widget_.GetSize());
    CGroupLayoutCell::ApplySize();
}

// The wish is stored apart from what is shown: under a hidden ancestor the widget is hidden, and
// PlaceWidget applies the wish again at the next placement.
void CBaseWidgetLayoutCell::SetWidgetVisible(bool isVisible) {
    isWidgetVisible_ = isVisible;
    widget_.SetVisible(isVisible && IsShown());
}

void CBaseWidgetLayoutCell::PlaceWidget(const C2DPoint& position) {
    SetWidgetVisible(isWidgetVisible_);
    widget_.SetPosition(position);
    // A hidden cell is placed before it is ever sized, and has yet to ask the widget for its size.
    if (!isSized_) return;
    const auto limit = [](int side) { return Layout::ToPixels(std::max(side, 0)); };
    widget_.SetSize({limit(GetSize().GetWidth()), limit(GetSize().GetHeight())});
}

CLightWidgetLayoutCell::CLightWidgetLayoutCell(ILightWidget* widget, int hMargin, int vMargin,
                                               int spacing, ELayoutType type)
    : CBaseWidgetLayoutCell(*widget, hMargin, vMargin, spacing, type) {}

void CLightWidgetLayoutCell::Place(const C2DPoint& origin, const C2DPoint& position) {
    PlaceWidget(RecordPlace(origin, position));
    PlaceChildren(C2DPoint());
}

CWidgetLayoutCell::CWidgetLayoutCell(IWidget* widget, int hMargin, int vMargin, int spacing,
                                     ELayoutType type)
    : CBaseWidgetLayoutCell(*widget, 0, 0, 0, ELayoutType::Column), widget_(*widget),
      inner_(C2DSize(), hMargin, vMargin, spacing, type) {
    const Core::C2DRectangle client = widget->GetClientRect();
    Layout::CLayoutOptions options;
    options.SetHPosition(client.GetLeft());
    options.SetVPosition(client.GetTop());
    // Calls the base class by name, since this class's own AddChild would put the inner group into
    // itself. The group is a member, so it is added as not owned.
    CGroupLayoutCell::AddChild(&inner_, options, false);
}

// The content's size includes the border before the client area; the one after it is added here.
void CWidgetLayoutCell::ApplySize() {
    CBaseWidgetLayoutCell::ApplySize();
    if (!widget_.IsCreated()) return; // no view, no client area to tell the border by
    const Core::C2DRectangle client = widget_.GetClientRect();
    const C2DPoint clientEnd(client.GetRight(), client.GetBottom());
    C2DSize size = GetSize();
    for (const EAxis axis : Layout::kAxes) {
        using Layout::Along;
        // With a widget 200 wide whose client area ends at 198, the border is 2, and content of
        // 150 makes the cell 152. A side that is not automatic is left as it is.
        const Layout::Length border = Along(axis, widget_.GetSize()) - Along(axis, clientEnd);
        if (IsAutomatic(axis)) size = WithSide(size, axis, Along(axis, size) + border);
    }
    SetSize(size);
}

void CWidgetLayoutCell::Place(const C2DPoint& origin, const C2DPoint& position) {
    C2DPoint point = RecordPlace(origin, position);
    if (container_ && widget_.GetNativeHandle())
        point += Core::C2DVector(container_->GetAbsolutePosition());
    // Counts the position from the corner of the parent's client area: with that corner at (2, 2),
    // the point (110, 70) becomes (108, 68).
    if (const IWidget* parent = widget_.GetParent()) {
        const Core::C2DRectangle client = parent->GetClientRect();
        point += Core::C2DVector(-client.GetLeft(), -client.GetTop());
    }
    PlaceWidget(point);
    // Has to follow PlaceWidget, because the client size depends on the size that the widget has
    // just been given.
    inner_.SetSize(widget_.GetClientSize());
    PlaceChildren(C2DPoint());
}

} // namespace Vantor::GUI
