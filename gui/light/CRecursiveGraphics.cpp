/*
 * Paints a widget and its subtree, with each widget in its own coordinates. Draw saves the
 * surface's state and clips; the content then goes straight to the surface or by way of bitmap_,
 * which RefreshBitmap repaints as isCached_, isDirty_ and the size demand. DrawContent paints the
 * owner first and hands each visible child its part of the region. The child goes through its own
 * Draw, so fading and caching nest.
 */
#include "gui/light/CRecursiveGraphics.h"

#include "graphics/images/CSharedBitmap.h"
#include "graphics/surfaces/CSimple2DRegion.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "gui/light/LightGeometry.h"

#include <algorithm>
#include <cstdint>

namespace Vantor::GUI {

using Graphics::CSimple2DRegion;
using Graphics::IDrawSurface;
using Graphics::ISimple2DRegion;
using Private::GetOwnArea;
using Private::Into;

namespace {

constexpr std::uint8_t kOpaque = 255;
constexpr int kBitsPerPixel = 32;

std::uint8_t ToAlpha(float opacity) {
    if (opacity <= 0) return 0;
    return opacity < 1 ? static_cast<std::uint8_t>(opacity * kOpaque + 0.5) : kOpaque;
}

void DrawChild(ILightWidget& child, IDrawSurface& surface, const ISimple2DRegion& parentRegion) {
    const std::unique_ptr<ISimple2DRegion> region = parentRegion.Clone();
    // Into the child's coordinates: with the child at (10, 5), the parent's point (30, 20) becomes
    // (20, 15). The clone leaves the parent's region intact for the next child.
    region->Offset(Into(child.GetPosition()));
    region->Intersect(GetOwnArea(child));
    if (region->IsEmpty()) return;
    surface.Translate(Core::C2DVector(child.GetPosition()));
    child.GetRecursiveGraphics().Draw(surface, region.get());
    // Undoes the translation above, as the next sibling is placed from the parent's origin.
    surface.Translate(Into(child.GetPosition()));
}

} // namespace

CLightWidget::CRecursiveGraphics::CRecursiveGraphics(CLightWidget& owner) : owner_(owner) {}

CLightWidget::CRecursiveGraphics::~CRecursiveGraphics() = default;

void CLightWidget::CRecursiveGraphics::SetCached(bool isCached) {
    if (isCached == isCached_) return;
    isCached_ = isCached;
    // Also when switched on: the bitmap of a faded widget holds only what was last painted.
    bitmap_.reset();
}

void CLightWidget::CRecursiveGraphics::Draw(IDrawSurface& surface, const ISimple2DRegion* clip) {
    if (!owner_.IsVisible()) return;
    surface.SaveState();
    if (clip)
        DrawRegion(surface, *clip);
    else
        DrawRegion(surface, CSimple2DRegion(GetOwnArea(owner_)));
    surface.RestoreState();
}

void CLightWidget::CRecursiveGraphics::DrawRegion(IDrawSurface& surface,
                                                  const ISimple2DRegion& region) {
    surface.ClipToRect(region.GetBounds());
    const std::uint8_t alpha = ToAlpha(owner_.GetOpacity());
    if (alpha == 0) return;
    if (alpha == kOpaque && !isCached_) return DrawContent(surface, region);

    RefreshBitmap(region);
    const Core::C2DRectangle area = region.GetIntersectionBounds(GetOwnArea(owner_));
    if (owner_.IsTransparent())
        surface.DrawBitmapAlpha(*bitmap_, area.GetOrigin(), area.GetOrigin(), area.GetSize(),
                                alpha);
    else
        surface.DrawBitmap(*bitmap_, area.GetOrigin(), area.GetOrigin(), area.GetSize());
}

void CLightWidget::CRecursiveGraphics::RefreshBitmap(const ISimple2DRegion& region) {
    if (!bitmap_ || bitmap_->GetSize() != GetSize()) {
        bitmap_ = std::make_unique<Graphics::CDIBBitmap>(GetSize(), kBitsPerPixel);
        // A new bitmap has no picture yet, so a cached widget must not take the early return
        // below.
        isDirty_ = true;
    }
    if (isCached_ && !isDirty_) return;
    if (owner_.IsTransparent()) bitmap_->Clear();
    const std::unique_ptr<IDrawSurface> surface = bitmap_->GetDrawSurface();
    // isDirty_ stays set here, so a cached widget tries again at the next draw.
    if (!surface) return;
    // A kept picture must hold the whole widget, since a later draw may ask for a part outside
    // this region.
    if (isCached_)
        DrawContent(*surface, CSimple2DRegion(GetOwnArea(owner_)));
    else
        DrawContent(*surface, region);
    isDirty_ = false;
}

void CLightWidget::CRecursiveGraphics::DrawContent(IDrawSurface& surface,
                                                   const ISimple2DRegion& region) {
    owner_.GetGraphics().Draw(surface, &region);
    const Core::C2DRectangle bounds = region.GetBounds();
    for (const CChild& child : owner_.GetChildren()) {
        // The bounds rule out most children for less than a region costs.
        if (child.widget->IsVisible() &&
            !Private::IsEmpty(bounds.Intersection(Private::GetAreaInParent(*child.widget))))
            DrawChild(*child.widget, surface, region);
    }
}

bool CLightWidget::CRecursiveGraphics::HitTest(const Core::C2DPoint& point) const {
    // The owner is asked first; the children then search their own subtrees until one widget is
    // hit.
    return owner_.HitTest(point) || std::ranges::any_of(owner_.GetChildren(), [&](CChild child) {
               return child.widget->GetRecursiveGraphics().HitTest(
                   Core::C2DPoint(point) += Into(child.widget->GetPosition()));
           });
}

} // namespace Vantor::GUI
