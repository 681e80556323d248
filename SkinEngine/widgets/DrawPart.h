#pragma once

#include "graphics/drawers/I2DGraphics.h"

#include <algorithm>

namespace Vantor::DataModel::GUIWidgets {

/// Skins may give any number for a margin or a length. Within this limit, which no screen reaches,
/// sums of them cannot overflow.
constexpr int LimitPixels(int pixels) {
    constexpr int kMostPixels = 1 << 24;
    return std::clamp(pixels, -kMostPixels, kMostPixels);
}

/// For drawers made of others: lets the part, which lies at the origin, paint its share of the
/// area. Allocates nothing.
void DrawPart(Graphics::IDrawSurface& surface, Graphics::I2DGraphics& part,
              const Core::C2DPoint& origin, const Core::C2DRectangle& area);

/// The point as the part that lies at the origin sees it.
inline Core::C2DPoint ToPart(const Core::C2DPoint& point, const Core::C2DPoint& origin) {
    return {point.GetX() - origin.GetX(), point.GetY() - origin.GetY()};
}

} // namespace Vantor::DataModel::GUIWidgets
