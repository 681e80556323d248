/*
 * Walks up the parent chain to relate a light widget to its ancestors, its root and the screen.
 */
#include "gui/light/ILightWidget.h"

#include "gui/light/LightGeometry.h"
#include "gui/widgets/IWidget.h"

namespace Vantor::GUI {

bool IsWithin(const ILightWidget* widget, const ILightWidget& ancestor) {
    while (widget && widget != &ancestor)
        widget = widget->GetParent();
    return widget != nullptr;
}

Core::C2DRectangle GetLightWidgetVisibleRect(const ILightWidget& widget) {
    Core::C2DRectangle area = Private::GetAreaInParent(widget);
    for (const ILightWidget* parent = widget.GetParent(); parent; parent = parent->GetParent()) {
        // The area is in this parent's coordinates and moves one level up before it is cut. A
        // 50x50 widget at (10, 10) in a 40x40 parent at (100, 0) moves to (110, 10) and keeps
        // 30x30.
        area.Offset(Core::C2DVector(parent->GetPosition()));
        area = area.Intersection(Private::GetAreaInParent(*parent));
    }
    return area;
}

void LightWidgetToScreen(const ILightWidget& widget, Core::C2DPoint& point) {
    const IWidget* root = widget.GetRoot();
    if (!root) return;
    point += Core::C2DVector(widget.GetAbsolutePosition());
    WidgetToScreen(*root, point);
}

Core::C2DPoint GetLightWidgetScreenPosition(const ILightWidget& widget) {
    Core::C2DPoint point;
    LightWidgetToScreen(widget, point);
    return point;
}

} // namespace Vantor::GUI
