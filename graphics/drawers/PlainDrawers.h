#pragma once

#include "graphics/drawers/C2DGraphicsBase.h"

namespace Vantor::Graphics {

/// Draws nothing: for widgets that are only an area for the mouse.
class C2DEmptyGraphics : public C2DGraphicsBase {
public:
    void SetTransparent(bool isTransparent) { isTransparent_ = isTransparent; }
    void SetHitTestable(bool isHitTestable) { isHitTestable_ = isHitTestable; }

    void Draw(IDrawSurface&, const ISimple2DRegion*) override {}
    bool HitTest(const Core::C2DPoint& point) const override {
        return isHitTestable_ && point.IsInside(GetArea());
    }
    bool IsTransparent() const override { return isTransparent_; }

private:
    bool isTransparent_ = true;
    bool isHitTestable_ = true;
};

/// The outline of its area, one pixel wide.
class C2DRectangleGraphics : public C2DGraphicsBase {
public:
    void SetColor(const CColor& color) { SetAndRedraw(color_, color); }

    void Draw(IDrawSurface& surface, const ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint&) const override { return false; }
    bool IsTransparent() const override { return true; }

private:
    CColor color_{255, 255, 255};
};

} // namespace Vantor::Graphics
