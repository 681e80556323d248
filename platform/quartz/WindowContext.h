#pragma once

#include <CoreGraphics/CGContext.h>

#include <cstddef>

namespace platform::quartz {

// A context over a window's memory: premultiplied 0xAARRGGBB, row 0 on top. It is no bitmap
// context: CGBitmapContextGetData and its like answer null and zero. The memory must outlive it;
// null for a size no picture may have.
CGContextRef CreateWindowContext(void* pixels, int width, int height, size_t bytesPerRow);

// Writes what any context holds into a file; false when the file cannot be written.
bool WritePNG(CGContextRef context, const char* path);

} // namespace platform::quartz
