#pragma once

#include "graphics/surfaces/IDrawSurface.h"

namespace Vantor::DataModel::GUIWidgets {

/// What the lines of a graph are drawn with.
struct CPen {
    Graphics::CColor color;
    Graphics::EPenStyle style = Graphics::EPenStyle::Solid;

    void ApplyTo(Graphics::IDrawSurface& surface) const {
        surface.SetPenColor(color);
        surface.SetPenStyle(style);
    }
};

} // namespace Vantor::DataModel::GUIWidgets
