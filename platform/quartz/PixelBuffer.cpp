/*
 * Converts between the pixel layouts in memory and the premultiplied 0xAARRGGBB words that cairo
 * works with. Reading and writing go row by row through one function per pixel, each with a case
 * for every layout. The checks for layout and size live here too; the conversions rely on them and
 * test nothing themselves.
 */
#include "platform/quartz/PixelBuffer.h"

#include <cairo.h>

namespace platform::quartz {

namespace {

uint32_t Pack(uint32_t red, uint32_t green, uint32_t blue) {
    // These layouts have no alpha, so their pixels are opaque, and premultiplied colours equal
    // plain ones.
    return 0xFF000000 | red << 16 | green << 8 | blue;
}

// 31 becomes 255, and shifting back gives the same five bits.
uint32_t Widen(uint32_t fiveBits) {
    // For example, 16 becomes 128 + 4 = 132. The shift to the left alone would turn 31 into 248,
    // and white would come out grey.
    return fiveBits << 3 | fiveBits >> 2;
}

uint32_t ReadPixel(const uint8_t* row, int x, PixelFormat format) {
    switch (format) {
    case PixelFormat::Grey8:
        return Pack(row[x], row[x], row[x]);
    case PixelFormat::RGB555: {
        // The low byte comes first: the bytes 0x00 0x7C make 0x7C00, which is red 31 with no green
        // or blue.
        const uint32_t word = row[2 * x] | row[2 * x + 1] << 8;
        return Pack(Widen(word >> 10 & 31), Widen(word >> 5 & 31), Widen(word & 31));
    }
    case PixelFormat::RGB888:
        return Pack(row[3 * x], row[3 * x + 1], row[3 * x + 2]);
    case PixelFormat::ARGB8888:
        break;
    }
    return reinterpret_cast<const uint32_t*>(row)[x];
}

// Layouts without alpha lose it, and the premultiplied colours are stored as they are, which looks
// like the pixel over black: 0x80808080 becomes grey 128.
void WritePixel(uint8_t* row, int x, PixelFormat format, uint32_t argb) {
    const uint32_t red = argb >> 16 & 255;
    const uint32_t green = argb >> 8 & 255;
    const uint32_t blue = argb & 255;
    switch (format) {
    case PixelFormat::Grey8:
        // The weights 1, 2 and 1 add up to 4, so a grey pixel that was read and not changed gets
        // its old value back: (100 + 200 + 100) / 4 = 100.
        row[x] = static_cast<uint8_t>((red + 2 * green + blue) / 4);
        return;
    case PixelFormat::RGB555: {
        const uint32_t word = (red >> 3) << 10 | (green >> 3) << 5 | blue >> 3;
        row[2 * x] = static_cast<uint8_t>(word);
        row[2 * x + 1] = static_cast<uint8_t>(word >> 8);
        return;
    }
    case PixelFormat::RGB888:
        row[3 * x] = static_cast<uint8_t>(red);
        row[3 * x + 1] = static_cast<uint8_t>(green);
        row[3 * x + 2] = static_cast<uint8_t>(blue);
        return;
    case PixelFormat::ARGB8888:
        reinterpret_cast<uint32_t*>(row)[x] = argb;
        return;
    }
}

} // namespace

int BitsPerPixel(PixelFormat format) {
    switch (format) {
    case PixelFormat::Grey8:
        return 8;
    case PixelFormat::RGB555:
        return 16;
    case PixelFormat::RGB888:
        return 24;
    case PixelFormat::ARGB8888:
        break;
    }
    return 32;
}

std::optional<PixelFormat> FindPixelFormat(size_t bitsPerComponent, CGColorSpaceRef space,
                                           CGBitmapInfo info) {
    struct Layout {
        size_t bitsPerComponent, components;
        CGBitmapInfo info;
        PixelFormat format;
    };
    // RGB888 is absent, so no caller can ask for it by these parameters. The flags must match
    // exactly; one more bit set means no layout is found.
    static constexpr Layout kLayouts[] = {
        {8, 1, kCGImageAlphaNone, PixelFormat::Grey8},
        {5, 3, kCGImageAlphaNoneSkipFirst | kCGBitmapByteOrder16Little, PixelFormat::RGB555},
        {8, 3, kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little, PixelFormat::ARGB8888},
    };
    const size_t components = CGColorSpaceGetNumberOfComponents(space);
    for (const Layout& layout : kLayouts) {
        if (layout.bitsPerComponent == bitsPerComponent && layout.components == components &&
            layout.info == info) {
            return layout.format;
        }
    }
    return std::nullopt;
}

bool IsPictureSize(double width, double height) {
    // These are 67108864 pixels, at up to four bytes each. The product is taken in doubles, so
    // huge sides cannot wrap around to a small area, and NaN fails the comparisons.
    constexpr double kMaxPixels = 1 << 26;
    return width > 0 && height > 0 && width * height <= kMaxPixels;
}

bool PixelBuffer::IsValid() const {
    // The size is tested first, so a negative width never reaches the cast below. Three RGB888
    // pixels need rows of at least 9 bytes. ARGB8888 is accessed as whole words, hence rows of a
    // multiple of four bytes.
    return data && IsPictureSize(width, height) &&
           bytesPerRow >= static_cast<size_t>(width) * BitsPerPixel(format) / 8 &&
           (format != PixelFormat::ARGB8888 || bytesPerRow % sizeof(uint32_t) == 0);
}

PixelBuffer PixelBuffer::Part(int x, int y, int partWidth, int partHeight) const {
    // Nothing is checked here: the caller must keep the part inside the buffer. The part keeps the
    // whole's bytesPerRow, so each step down skips what lies beside it. With RGB888 rows of 12
    // bytes, the pixel at x 2, y 1 starts at byte 12 + 6 = 18.
    uint8_t* first = data + static_cast<size_t>(y) * bytesPerRow +
                     static_cast<size_t>(x) * BitsPerPixel(format) / 8;
    return {first, partWidth, partHeight, bytesPerRow, format};
}

// The distance between rows of argb is counted in pixels, not in bytes, and may be larger than the
// width.
void PixelBuffer::Read(uint32_t* argb, size_t pixelsPerRow) const {
    const uint8_t* row = data;
    for (int y = 0; y < height; ++y, row += bytesPerRow, argb += pixelsPerRow)
        for (int x = 0; x < width; ++x)
            argb[x] = ReadPixel(row, x, format);
}

void PixelBuffer::Write(const uint32_t* argb, size_t pixelsPerRow) const {
    uint8_t* row = data;
    for (int y = 0; y < height; ++y, row += bytesPerRow, argb += pixelsPerRow)
        for (int x = 0; x < width; ++x)
            WritePixel(row, x, format, argb[x]);
}

cairo_surface_t* PixelBuffer::CreateSurface() const {
    if (format == PixelFormat::ARGB8888) {
        // The surface uses the pixels directly, so they must outlive it, and drawing on it changes
        // them.
        return cairo_image_surface_create_for_data(data, CAIRO_FORMAT_ARGB32, width, height,
                                                   static_cast<int>(bytesPerRow));
    }
    cairo_surface_t* copy = cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height);
    // On failure cairo returns a surface in an error state, not null, and it has no memory to
    // fill. The caller receives it as it is.
    if (cairo_surface_status(copy) == CAIRO_STATUS_SUCCESS) {
        Read(reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(copy)),
             static_cast<size_t>(cairo_image_surface_get_stride(copy)) / sizeof(uint32_t));
        // Cairo has to be told about pixels that were written behind its back.
        cairo_surface_mark_dirty(copy);
    }
    return copy;
}

} // namespace platform::quartz
