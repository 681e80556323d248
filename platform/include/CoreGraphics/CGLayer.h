/*
 * Draw into the context that CGLayerGetContext answers, then paint the layer into another context,
 * either at its own size or fitted to a rectangle.
 */
#pragma once

#include <CoreGraphics/CGContext.h>

// A picture that is drawn once and painted often.
typedef struct CGLayer* CGLayerRef;

CGLayerRef CGLayerCreateWithContext(CGContextRef context, CGSize size,
                                    CFDictionaryRef auxiliaryInfo);
void CGLayerRelease(CGLayerRef layer);
CGContextRef CGLayerGetContext(CGLayerRef layer);
CGSize CGLayerGetSize(CGLayerRef layer);

void CGContextDrawLayerAtPoint(CGContextRef context, CGPoint point, CGLayerRef layer);
void CGContextDrawLayerInRect(CGContextRef context, CGRect rect, CGLayerRef layer);
