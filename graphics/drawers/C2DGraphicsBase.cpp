/*
 * Gives drawers their common size handling and the choice of the area to paint, which the
 * one-colour drawer fills.
 */
#include "graphics/drawers/C2DGraphicsBase.h"

#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/surfaces/ISimple2DRegion.h"

#include <algorithm>

namespace Vantor::Graphics {

void C2DGraphicsBase::SetSize(const Core::C2DSize& size) {
    // Compared before clamping: at 0 x 10, asking for -5 x 10 stores 0 x 10 again and still
    // notifies.
    if (size == size_) return;
    size_ = {std::max(size.GetWidth(), 0), std::max(size.GetHeight(), 0)};
    sizeChangedEvent_.Notify();
}

Core::C2DRectangle C2DGraphicsBase::GetAreaToDraw(const ISimple2DRegion* clip) const {
    return clip ? clip->GetBounds() : GetArea();
}

void CColorDrawer::Draw(IDrawSurface& surface, const ISimple2DRegion* clip) {
    surface.SetFillColor(color_);
    surface.FillRectangle(GetAreaToDraw(clip));
}

} // namespace Vantor::Graphics
