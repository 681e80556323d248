/*
 * Puts a mutable HIShape behind the region interface, through which a region can be narrowed,
 * moved, copied and queried. Growing one with Union takes the concrete type.
 */
#pragma once

#include "graphics/NativeObjects.h"
#include "graphics/surfaces/ISimple2DRegion.h"

#include <Carbon/HIShape.h>

namespace Vantor::Graphics {

/// A region that the platform computes with. Belongs to whoever collects what needs painting.
class CSimple2DRegion : public ISimple2DRegion {
public:
    explicit CSimple2DRegion(const Core::C2DRectangle& rectangle);

    Core::C2DRectangle GetBounds() const override;
    bool IsEmpty() const override;
    std::unique_ptr<ISimple2DRegion> Clone() const override;
    void Intersect(const Core::C2DRectangle& rectangle) override;
    void Offset(const Core::C2DVector& offset) override;
    Core::C2DRectangle GetIntersectionBounds(const Core::C2DRectangle& rectangle) const override;

    void Union(const Core::C2DRectangle& rectangle);

private:
    using Shape = TNativeObject<HIMutableShapeRef>;

    // Takes over a shape that already exists: Clone passes a fresh copy, so that the clone changes
    // independently.
    explicit CSimple2DRegion(Shape shape) : shape_(std::move(shape)) {}

    Shape shape_;
};

} // namespace Vantor::Graphics
