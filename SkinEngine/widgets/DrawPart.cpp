/*
 * Draws one part of a composite drawer, limited to the area being painted. The clip is found in
 * the coordinates of the whole; then clip and surface are both shifted, so that the part draws as
 * if it lay at 0, 0.
 */
#include "SkinEngine/widgets/DrawPart.h"

#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/surfaces/ISimple2DRegion.h"

namespace Vantor::DataModel::GUIWidgets {

namespace {

// Unlike the platform's regions it can live on the stack.
class CRectangleRegion : public Graphics::ISimple2DRegion {
public:
    explicit CRectangleRegion(const Core::C2DRectangle& bounds) : bounds_(bounds) {}

    Core::C2DRectangle GetBounds() const override { return bounds_; }
    bool IsEmpty() const override { return bounds_.GetWidth() <= 0 || bounds_.GetHeight() <= 0; }
    std::unique_ptr<ISimple2DRegion> Clone() const override {
        return std::make_unique<CRectangleRegion>(bounds_);
    }
    void Intersect(const Core::C2DRectangle& rectangle) override {
        bounds_ = GetIntersectionBounds(rectangle);
    }
    void Offset(const Core::C2DVector& offset) override { bounds_.Offset(offset); }
    Core::C2DRectangle GetIntersectionBounds(const Core::C2DRectangle& rectangle) const override {
        return bounds_.Intersection(rectangle);
    }

private:
    Core::C2DRectangle bounds_;
};

} // namespace

void DrawPart(Graphics::IDrawSurface& surface, Graphics::I2DGraphics& part,
              const Core::C2DPoint& origin, const Core::C2DRectangle& area) {
    CRectangleRegion clip(area.Intersection({origin, part.GetSize()}));
    if (clip.IsEmpty()) return;
    const Core::C2DVector back(-origin.GetX(), -origin.GetY());
    // A part of 30 by 30 at (10, 20) in an area from (0, 0) to (25, 100) has the clip (10, 20) to
    // (25, 50), which becomes (0, 0) to (15, 30).
    clip.Offset(back);
    surface.Translate(Core::C2DVector(origin));
    part.Draw(surface, &clip);
    // Undoes the shift, so that the caller can draw its next part from the same origin.
    surface.Translate(back);
}

} // namespace Vantor::DataModel::GUIWidgets
