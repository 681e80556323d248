#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TArgEventProvider.h"
#include "graphics/CColor.h"
#include "graphics/drawers/I2DGraphics.h"

namespace Vantor::Graphics {

/// The base of every drawer: size and events. Belongs to the widget that shows it. A change of size
/// does not ask for repainting, whoever sets the size does. User-interface thread only.
class C2DGraphicsBase : public I2DGraphics {
public:
    C2DGraphicsBase() = default;
    C2DGraphicsBase(const C2DGraphicsBase&) = delete;
    C2DGraphicsBase& operator=(const C2DGraphicsBase&) = delete;

    /// Negative sides become 0. Whoever asked for one did not get it, so listeners always hear.
    void SetSize(const Core::C2DSize& size) override;
    Core::C2DSize GetSize() const override { return size_; }
    Core::IEventProvider& GetSizeChangedEvent() const override { return sizeChangedEvent_; }
    RedrawEvent& GetRedrawEvent() const override { return redrawEvent_; }

protected:
    Core::C2DRectangle GetArea() const { return {Core::C2DPoint(), GetSize()}; }
    /// The clip's bounds, or all of the drawer.
    Core::C2DRectangle GetAreaToDraw(const ISimple2DRegion* clip) const;
    void Redraw(const Core::C2DRectangle& area) { redrawEvent_.Notify(area); }
    void RedrawAll() { Redraw(GetArea()); }

    /// For a property that one sees: stores it and asks for repainting, unless nothing changes.
    template <class T>
    void SetAndRedraw(T& member, const T& value) {
        if (member == value) return;
        member = value;
        RedrawAll();
    }

private:
    Core::C2DSize size_;
    mutable Core::CEventProvider sizeChangedEvent_;
    mutable Core::TArgEventProvider<const Core::C2DRectangle&> redrawEvent_;
};

/// Fills its area with one colour.
class CColorDrawer : public C2DGraphicsBase {
public:
    CColorDrawer(const CColor& color, bool isHit) : color_(color), isHit_(isHit) {}

    void SetColor(const CColor& color) { SetAndRedraw(color_, color); }

    void Draw(IDrawSurface& surface, const ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint&) const override { return isHit_; }
    bool IsTransparent() const override { return false; }

private:
    CColor color_;
    const bool isHit_;
};

} // namespace Vantor::Graphics
