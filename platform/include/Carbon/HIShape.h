#pragma once

#include <CoreFoundation/CFBase.h>
#include <CoreGraphics/CGGeometry.h>

typedef SInt32 OSStatus;
inline constexpr OSStatus noErr = 0;

// A set of whole pixels.
typedef const struct HIShape* HIShapeRef;
typedef struct HIShape* HIMutableShapeRef;

HIMutableShapeRef HIShapeCreateMutableWithRect(const CGRect* rect);
HIMutableShapeRef HIShapeCreateMutableCopy(HIShapeRef original);

// The result may be one of the two.
OSStatus HIShapeIntersect(HIShapeRef one, HIShapeRef other, HIMutableShapeRef result);
OSStatus HIShapeUnion(HIShapeRef one, HIShapeRef other, HIMutableShapeRef result);
OSStatus HIShapeOffset(HIMutableShapeRef shape, CGFloat dx, CGFloat dy);

// Answers the given rectangle.
CGRect* HIShapeGetBounds(HIShapeRef shape, CGRect* bounds);
Boolean HIShapeIsEmpty(HIShapeRef shape);
