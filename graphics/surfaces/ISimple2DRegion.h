#pragma once

#include "foundation/Core/C2DGeometry.h"

#include <memory>

namespace Vantor::Graphics {

/// A set of pixels made of rectangles: what needs painting.
class ISimple2DRegion {
public:
    virtual ~ISimple2DRegion() = default;
    virtual Core::C2DRectangle GetBounds() const = 0;
    virtual bool IsEmpty() const = 0;
    virtual std::unique_ptr<ISimple2DRegion> Clone() const = 0;
    virtual void Intersect(const Core::C2DRectangle& rectangle) = 0;
    virtual void Offset(const Core::C2DVector& offset) = 0;
    /// The bounds of what the region and the rectangle have in common.
    virtual Core::C2DRectangle GetIntersectionBounds(const Core::C2DRectangle& rectangle) const = 0;
};

} // namespace Vantor::Graphics
