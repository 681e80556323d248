#pragma once

#include <CoreGraphics/CGImage.h>

#include <cstddef>
#include <cstdint>
#include <optional>

typedef struct _cairo_surface cairo_surface_t;

namespace platform::quartz {

// The layouts of pixels in memory. Pictures without alpha come as red, green, blue from their
// files; contexts can have the other three.
enum class PixelFormat { Grey8, RGB555, RGB888, ARGB8888 };

int BitsPerPixel(PixelFormat format);

// The layout of a context or an image, if it is one that contexts can have.
std::optional<PixelFormat> FindPixelFormat(size_t bitsPerComponent, CGColorSpaceRef space,
                                           CGBitmapInfo info);

// Whether a picture may have this size: only its area is limited, to a quarter of a gigabyte.
bool IsPictureSize(double width, double height);

// Cairo knows no longer sides. Pictures that have one, such as film strips, are drawn in tiles.
inline constexpr int kLongestTileSide = 32767;

// Somebody else's pixels, row 0 on top.
struct PixelBuffer {
    uint8_t* data = nullptr;
    int width = 0;
    int height = 0;
    size_t bytesPerRow = 0;
    PixelFormat format = PixelFormat::ARGB8888;

    // False for a size no picture may have and for rows that overlap.
    bool IsValid() const;
    bool IsOneTile() const { return width <= kLongestTileSide && height <= kLongestTileSide; }
    PixelBuffer Part(int x, int y, int partWidth, int partHeight) const;

    // Converts a whole buffer from or to premultiplied 0xAARRGGBB.
    void Read(uint32_t* argb, size_t pixelsPerRow) const;
    void Write(const uint32_t* argb, size_t pixelsPerRow) const;

    // A cairo surface of these pixels: over them where cairo knows the layout, else a copy.
    cairo_surface_t* CreateSurface() const;
};

} // namespace platform::quartz
