/*
 * Strokes the outline of the drawer's area in one solid colour, and leaves the surface untouched
 * while the area has no size.
 */
#include "graphics/drawers/PlainDrawers.h"

#include "graphics/surfaces/IDrawSurface.h"

namespace Vantor::Graphics {

void C2DRectangleGraphics::Draw(IDrawSurface& surface, const ISimple2DRegion*) {
    if (GetSize() == Core::C2DSize()) return;
    surface.SetTransparentTextBackground(true);
    surface.SetPenColor(color_);
    surface.SetPenStyle(EPenStyle::Solid);
    surface.DrawRectangle(GetArea());
}

} // namespace Vantor::Graphics
