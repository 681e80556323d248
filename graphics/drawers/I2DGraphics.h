#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "foundation/Core/events/IEventProvider.h"

namespace Vantor::Graphics {

class IDrawSurface;
class ISimple2DRegion;

/// Paints in its own coordinates: its area starts at (0, 0).
class I2DDrawer {
public:
    virtual ~I2DDrawer() = default;
    /// The clip is the part that needs painting, already cut to the drawer's area; null: all of it.
    virtual void Draw(IDrawSurface& surface, const ISimple2DRegion* clip) = 0;
    virtual bool HitTest(const Core::C2DPoint& point) const = 0;
};

// Layout code sees a drawer, a widget or a cell as a size only. The bases are virtual because one
// object may get this interface in two ways and still has one size.

class IConst2DSize {
public:
    virtual ~IConst2DSize() = default;
    virtual Core::C2DSize GetSize() const = 0;
    virtual Core::IEventProvider& GetSizeChangedEvent() const = 0;
};

class I2DSize : public virtual IConst2DSize {
public:
    virtual void SetSize(const Core::C2DSize& size) = 0;
};

/// A drawer as widgets hold it.
class I2DGraphics : public virtual I2DDrawer, public virtual I2DSize {
public:
    /// Notified with the area to repaint.
    using RedrawEvent = Core::TIArgEventProvider<const Core::C2DRectangle&>;

    virtual RedrawEvent& GetRedrawEvent() const = 0;
    /// True when what lies behind must be painted first.
    virtual bool IsTransparent() const = 0;
};

} // namespace Vantor::Graphics
