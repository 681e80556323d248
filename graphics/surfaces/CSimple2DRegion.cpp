/*
 * Keeps a set of pixels as one mutable HIShape and leaves the set arithmetic to the platform. A
 * rectangle passed in first becomes a temporary region, whose shape is then combined with this
 * one. Changes are written back into the region's own shape, while const queries leave it alone.
 */
#include "graphics/surfaces/CSimple2DRegion.h"

namespace Vantor::Graphics {

CSimple2DRegion::CSimple2DRegion(const Core::C2DRectangle& rectangle) {
    const CGRect native = CGRectMake(rectangle.GetLeft(), rectangle.GetTop(), rectangle.GetWidth(),
                                     rectangle.GetHeight());
    shape_.reset(HIShapeCreateMutableWithRect(&native));
}

Core::C2DRectangle CSimple2DRegion::GetBounds() const {
    CGRect bounds;
    HIShapeGetBounds(shape_.get(), &bounds);
    // The origin is cut, the size rounded to the nearest pixel: a width of 10.6 becomes 11.1 and
    // then 11.
    return {TruncateToInt(bounds.origin.x), TruncateToInt(bounds.origin.y),
            TruncateToInt(bounds.size.width + 0.5), TruncateToInt(bounds.size.height + 0.5)};
}

bool CSimple2DRegion::IsEmpty() const {
    return HIShapeIsEmpty(shape_.get());
}

std::unique_ptr<ISimple2DRegion> CSimple2DRegion::Clone() const {
    return std::unique_ptr<ISimple2DRegion>(
        new CSimple2DRegion(Shape(HIShapeCreateMutableCopy(shape_.get()))));
}

void CSimple2DRegion::Intersect(const Core::C2DRectangle& rectangle) {
    HIShapeIntersect(shape_.get(), CSimple2DRegion(rectangle).shape_.get(), shape_.get());
}

void CSimple2DRegion::Offset(const Core::C2DVector& offset) {
    HIShapeOffset(shape_.get(), offset.GetX(), offset.GetY());
}

Core::C2DRectangle
CSimple2DRegion::GetIntersectionBounds(const Core::C2DRectangle& rectangle) const {
    CSimple2DRegion common(rectangle);
    // The result goes into the temporary's shape, so this region stays as it was.
    HIShapeIntersect(shape_.get(), common.shape_.get(), common.shape_.get());
    return common.GetBounds();
}

void CSimple2DRegion::Union(const Core::C2DRectangle& rectangle) {
    HIShapeUnion(shape_.get(), CSimple2DRegion(rectangle).shape_.get(), shape_.get());
}

} // namespace Vantor::Graphics
