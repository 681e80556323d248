#pragma once

#include <CoreFoundation/CFDictionary.h>
#include <CoreGraphics/CGAffineTransform.h>
#include <CoreGraphics/CGImage.h>

typedef struct CGContext* CGContextRef;

CGContextRef CGContextRetain(CGContextRef context);
void CGContextRelease(CGContextRef context);

// The state holds transformation, clip, colours, alpha, antialiasing and line width. Restoring more
// often than saving changes nothing.
void CGContextSaveGState(CGContextRef context);
void CGContextRestoreGState(CGContextRef context);

void CGContextTranslateCTM(CGContextRef context, CGFloat tx, CGFloat ty);
void CGContextScaleCTM(CGContextRef context, CGFloat sx, CGFloat sy);
void CGContextRotateCTM(CGContextRef context, CGFloat radians);
void CGContextConcatCTM(CGContextRef context, CGAffineTransform transform);
CGAffineTransform CGContextGetCTM(CGContextRef context);

void CGContextClipToRect(CGContextRef context, CGRect rect);
void CGContextClipToRects(CGContextRef context, const CGRect* rects, size_t count);
CGRect CGContextGetClipBoundingBox(CGContextRef context);

void CGContextSetRGBStrokeColor(CGContextRef context, CGFloat red, CGFloat green, CGFloat blue,
                                CGFloat alpha);
void CGContextSetRGBFillColor(CGContextRef context, CGFloat red, CGFloat green, CGFloat blue,
                              CGFloat alpha);
void CGContextSetAlpha(CGContextRef context, CGFloat alpha);
void CGContextSetLineWidth(CGContextRef context, CGFloat width);
void CGContextSetShouldAntialias(CGContextRef context, bool antialias);

// Strokes a segment from each even point to the one after it.
void CGContextStrokeLineSegments(CGContextRef context, const CGPoint* points, size_t count);
void CGContextStrokeRect(CGContextRef context, CGRect rect);
void CGContextFillRect(CGContextRef context, CGRect rect);

void CGContextDrawImage(CGContextRef context, CGRect rect, CGImageRef image);

void CGContextSetTextMatrix(CGContextRef context, CGAffineTransform matrix);
void CGContextSetTextPosition(CGContextRef context, CGFloat x, CGFloat y);

// All drawing up to the end of the layer is put together first and then drawn with the alpha that
// was set before it.
void CGContextBeginTransparencyLayer(CGContextRef context, CFDictionaryRef auxiliaryInfo);
void CGContextEndTransparencyLayer(CGContextRef context);

void CGContextFlush(CGContextRef context);
