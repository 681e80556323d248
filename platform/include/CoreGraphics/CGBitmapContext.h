#pragma once

#include <CoreGraphics/CGContext.h>

// Draws into the caller's memory, which must outlive the context; row 0 is the top row. Layouts:
// 8-bit grey, 16-bit 1-5-5-5 and premultiplied 32-bit 0xAARRGGBB, both little-endian. Null for any
// other, and for a side that is 0 or above 32767.
CGContextRef CGBitmapContextCreate(void* data, size_t width, size_t height, size_t bitsPerComponent,
                                   size_t bytesPerRow, CGColorSpaceRef space,
                                   CGBitmapInfo bitmapInfo);

// Zero and null for a context that is no bitmap.
size_t CGBitmapContextGetWidth(CGContextRef context);
size_t CGBitmapContextGetHeight(CGContextRef context);
size_t CGBitmapContextGetBitsPerPixel(CGContextRef context);
void* CGBitmapContextGetData(CGContextRef context);

// A copy of the pixels.
CGImageRef CGBitmapContextCreateImage(CGContextRef context);
