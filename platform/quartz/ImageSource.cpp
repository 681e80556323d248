/*
 * Reads the picture in a file through gdk-pixbuf and makes a CGImage of it. A source remembers
 * just the path, so each request for the image opens and decodes the file again. The decoded
 * pixels are rewritten in place, either to three bytes each or to premultiplied words, and the
 * decoder's own buffer becomes the memory of the image's provider.
 */
#include "platform/corefoundation/String.h"
#include "platform/quartz/Image.h"

#include <ImageIO/ImageIO.h>
#include <gdk-pixbuf/gdk-pixbuf.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <memory>
#include <string_view>

using platform::quartz::PixelBuffer;
using platform::quartz::PixelFormat;

const CFStringRef kCGImageSourceShouldCache = CFSTR("kCGImageSourceShouldCache");

struct CGImageSource : platform::Object {
    static constexpr const char* ClassName = "CGImageSource";
    using Super = platform::Object;

    explicit CGImageSource(const std::string& path) : path(path) {}

    const std::string path;
};

CGImageSourceRef CGImageSourceCreateWithURL(CFURLRef url, CFDictionaryRef) {
    if (!url) return nullptr;
    const auto path =
        platform::Ref<const CFString>::Adopt(CFURLCopyFileSystemPath(url, kCFURLPOSIXPathStyle));
    const std::string text = platform::TextOf(path);
    std::error_code error;
    // With the error argument a missing or unreadable path gives false instead of an exception.
    // Directories are refused as well.
    return std::filesystem::is_regular_file(text, error) ? platform::Create<CGImageSource>(text)
                                                         : nullptr;
}

namespace {

// The decoder has more formats: a drawing's file can ask for minutes of work.
bool IsPictureFormat(GdkPixbufFormat* format) {
    // The name is a fresh string that belongs to the caller, hence g_free.
    const std::unique_ptr<char, decltype(&g_free)> name(gdk_pixbuf_format_get_name(format), g_free);
    constexpr std::string_view kFormats[] = {"png", "jpeg", "gif", "bmp", "tiff"};
    return std::ranges::find(kFormats, name.get()) != std::end(kFormats);
}

// Some decoders add an alpha channel to pictures that have none.
bool IsOpaque(const PixelBuffer& pixels) {
    for (int y = 0; y < pixels.height; ++y) {
        const uint8_t* row = pixels.data + static_cast<size_t>(y) * pixels.bytesPerRow;
        for (int x = 0; x < pixels.width; ++x)
            if (row[4 * x + 3] != 255) return false;
    }
    return true;
}

// The decoder's red, green, blue, alpha become red, green, blue in place.
void DropAlpha(uint8_t* row, int width) {
    // Going from left to right never overwrites a pixel still to be read: pixel 1 moves from bytes
    // 4-6 to 3-5, pixel 2 from 8-10 to 6-8. Source and target of one pixel can overlap, which
    // memcpy does not allow.
    for (int x = 0; x < width; ++x)
        std::memmove(row + 3 * x, row + 4 * x, 3);
}

// The decoder's red, green, blue, alpha become premultiplied 0xAARRGGBB in place.
void Premultiply(uint8_t* row, int width) {
    for (int x = 0; x < width; ++x) {
        uint8_t* pixel = row + 4 * x;
        const uint32_t alpha = pixel[3];
        // Adding 127 rounds to the nearest value: 200 at alpha 128 is 25727 / 255 = 100. Alpha 255
        // leaves a value as it is, and alpha 0 makes it 0.
        const auto scaled = [alpha](uint32_t value) { return (value * alpha + 127) / 255; };
        const uint32_t argb =
            alpha << 24 | scaled(pixel[0]) << 16 | scaled(pixel[1]) << 8 | scaled(pixel[2]);
        // All four bytes have been read by now, so the word can take their place.
        std::memcpy(pixel, &argb, sizeof(argb));
    }
}

} // namespace

CGImageRef CGImageSourceCreateImageAtIndex(CGImageSourceRef source, size_t index, CFDictionaryRef) {
    if (!source || index != 0) return nullptr;

    // Its header alone tells whether a picture is too large to be decoded.
    int width = 0;
    int height = 0;
    GdkPixbufFormat* format = gdk_pixbuf_get_file_info(source->path.c_str(), &width, &height);
    if (!format || !IsPictureFormat(format)) return nullptr;
    if (!platform::quartz::IsPictureSize(width, height)) return nullptr;

    GdkPixbuf* decoded = gdk_pixbuf_new_from_file(source->path.c_str(), nullptr);
    if (!decoded) return nullptr;
    // From here on the provider owns the decoded picture, so every return below frees it unless an
    // image holds the provider.
    const auto provider = platform::Ref<CGDataProvider>::Adopt(CGDataProviderCreateWithData(
        decoded, gdk_pixbuf_get_pixels(decoded), gdk_pixbuf_get_byte_length(decoded),
        [](void* pixbuf, const void*, size_t) { g_object_unref(pixbuf); }));
    // ARGB8888 says at first no more than four bytes per pixel; the bytes are still in the
    // decoder's order until the loop below has converted them.
    PixelBuffer pixels{
        gdk_pixbuf_get_pixels(decoded), gdk_pixbuf_get_width(decoded),
        gdk_pixbuf_get_height(decoded), static_cast<size_t>(gdk_pixbuf_get_rowstride(decoded)),
        gdk_pixbuf_get_has_alpha(decoded) ? PixelFormat::ARGB8888 : PixelFormat::RGB888};
    if (!pixels.IsValid()) return nullptr;
    if (pixels.format == PixelFormat::ARGB8888) {
        const bool isOpaque = IsOpaque(pixels);
        // The rows keep their distance when the pixels shrink from four bytes to three, so
        // bytesPerRow stays as it is and each row just ends earlier.
        if (isOpaque) pixels.format = PixelFormat::RGB888;
        for (int y = 0; y < pixels.height; ++y) {
            uint8_t* row = pixels.data + static_cast<size_t>(y) * pixels.bytesPerRow;
            isOpaque ? DropAlpha(row, pixels.width) : Premultiply(row, pixels.width);
        }
    }
    return platform::Create<CGImage>(pixels, provider);
}
