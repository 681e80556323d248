/*
 * Makes contexts over pixels that the caller supplies, tells their size and layout, and takes
 * pictures of them. The getters share one lookup, which hands out a default buffer for null or for
 * a context of another type, so they need no checks of their own. A picture gets its own copy of
 * the pixels, so later drawing into the context leaves it unchanged.
 */
#include "platform/quartz/Context.h"
#include "platform/quartz/Image.h"

#include <cstring>

using platform::quartz::ContextType;
using platform::quartz::PixelBuffer;

CGContextRef CGBitmapContextCreate(void* data, size_t width, size_t height, size_t bitsPerComponent,
                                   size_t bytesPerRow, CGColorSpaceRef space,
                                   CGBitmapInfo bitmapInfo) {
    using namespace platform::quartz;
    const auto format = FindPixelFormat(bitsPerComponent, space, bitmapInfo);
    // Checked before the casts to int below, which could mangle a larger value.
    if (!format || !IsPictureSize(width, height)) return nullptr;
    const PixelBuffer pixels{static_cast<uint8_t*>(data), static_cast<int>(width),
                             static_cast<int>(height), bytesPerRow, *format};
    return pixels.IsValid() ? platform::Create<CGContext>(ContextType::Bitmap, pixels) : nullptr;
}

namespace {

const PixelBuffer& PixelsOf(CGContextRef context) {
    // Static, because the function returns a reference to it.
    static const PixelBuffer none;
    return context && context->type == ContextType::Bitmap ? context->pixels : none;
}

} // namespace

size_t CGBitmapContextGetWidth(CGContextRef context) {
    return static_cast<size_t>(PixelsOf(context).width);
}

size_t CGBitmapContextGetHeight(CGContextRef context) {
    return static_cast<size_t>(PixelsOf(context).height);
}

size_t CGBitmapContextGetBitsPerPixel(CGContextRef context) {
    const PixelBuffer& pixels = PixelsOf(context);
    return pixels.data ? static_cast<size_t>(BitsPerPixel(pixels.format)) : 0;
}

void* CGBitmapContextGetData(CGContextRef context) {
    return PixelsOf(context).data;
}

CGImageRef CGBitmapContextCreateImage(CGContextRef context) {
    PixelBuffer pixels = PixelsOf(context);
    if (!pixels.data) return nullptr;
    // Whole rows are copied, with any padding, so bytesPerRow stays true for the copy.
    const size_t size = pixels.bytesPerRow * static_cast<size_t>(pixels.height);
    auto* copy = new uint8_t[size];
    std::memcpy(copy, pixels.data, size);
    pixels.data = copy;
    // The provider frees the copy through this callback, with the delete[] that matches new[]
    // above.
    const auto provider = platform::Ref<CGDataProvider>::Adopt(
        CGDataProviderCreateWithData(nullptr, copy, size, [](void*, const void* data, size_t) {
            delete[] static_cast<const uint8_t*>(data);
        }));
    return platform::Create<CGImage>(pixels, provider);
}
