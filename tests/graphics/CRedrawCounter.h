#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "foundation/Core/events/ICommand.h"

namespace Vantor::Graphics {

/// To be connected to a drawer's redraw event: how often it asked for repainting, and where last.
struct CRedrawCounter : Core::TIArgCommand<const Core::C2DRectangle&> {
    void Execute(const Core::C2DRectangle& area) override {
        last = area;
        ++count;
    }
    Core::C2DRectangle last;
    int count = 0;
};

} // namespace Vantor::Graphics
