#pragma once

#include "gui/light/ILightWidget.h"

namespace Vantor::GUI::Private {

inline bool IsEmpty(const Core::C2DRectangle& area) {
    return area.GetWidth() <= 0 || area.GetHeight() <= 0;
}

/// The offset into the coordinates that start at the origin.
inline Core::C2DVector Into(const Core::C2DPoint& origin) {
    return {-origin.GetX(), -origin.GetY()};
}

/// In the widget's own coordinates.
inline Core::C2DRectangle GetOwnArea(const ILightWidget& widget) {
    return {Core::C2DPoint(), widget.GetSize()};
}

inline Core::C2DRectangle GetAreaInParent(const ILightWidget& widget) {
    return {widget.GetPosition(), widget.GetSize()};
}

} // namespace Vantor::GUI::Private
