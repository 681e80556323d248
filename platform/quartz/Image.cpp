/*
 * Makes images that describe pixels in a provider's memory without copying them. The layout, the
 * size and the length of the memory are checked once, when an image is made from a provider, and
 * an image cut out of another one shares its provider and its row length.
 */
#include "platform/quartz/Image.h"

#include <cmath>

using platform::quartz::PixelBuffer;

CGDataProviderRef CGDataProviderCreateWithData(void* info, const void* data, size_t size,
                                               CGDataProviderReleaseDataCallback releaseData) {
    return platform::Create<CGDataProvider>(info, data, size, releaseData);
}

void CGDataProviderRelease(CGDataProviderRef provider) {
    CFRelease(provider);
}

CGImageRef CGImageCreate(size_t width, size_t height, size_t bitsPerComponent, size_t bitsPerPixel,
                         size_t bytesPerRow, CGColorSpaceRef space, CGBitmapInfo bitmapInfo,
                         CGDataProviderRef provider, const CGFloat*, bool, CGColorRenderingIntent) {
    using namespace platform::quartz;
    const auto format = FindPixelFormat(bitsPerComponent, space, bitmapInfo);
    if (!format || static_cast<size_t>(BitsPerPixel(*format)) != bitsPerPixel) return nullptr;
    // The size is checked before the casts below: a picture within the limit has sides that fit an
    // int.
    if (!provider || !IsPictureSize(width, height)) return nullptr;
    const PixelBuffer pixels{static_cast<uint8_t*>(const_cast<void*>(provider->data)),
                             static_cast<int>(width), static_cast<int>(height), bytesPerRow,
                             *format};
    // IsValid comes first because it rules out rows of zero bytes, by which the next test would
    // divide. Dividing instead of multiplying cannot overflow: 63 bytes in rows of 16 hold 3 whole
    // rows, too few for a height of 4.
    if (!pixels.IsValid() || provider->size / bytesPerRow < height) return nullptr;
    return platform::Create<CGImage>(pixels, provider);
}

CGImageRef CGImageCreateWithImageInRect(CGImageRef image, CGRect rect) {
    if (!image) return nullptr;
    const PixelBuffer& whole = image->pixels;
    const CGRect part = CGRectIntersection(rect, CGRectMake(0, 0, whole.width, whole.height));
    if (CGRectIsEmpty(part)) return nullptr;
    // The edges are rounded outwards, so pixels touched in part are included: from 1.5 to 3.5
    // gives columns 1 to 3, a width of 3. After the intersection above, rounding cannot leave the
    // image, whose own edges are whole numbers.
    const int left = static_cast<int>(std::floor(CGRectGetMinX(part)));
    const int top = static_cast<int>(std::floor(CGRectGetMinY(part)));
    const int right = static_cast<int>(std::ceil(CGRectGetMaxX(part)));
    const int bottom = static_cast<int>(std::ceil(CGRectGetMaxY(part)));
    return platform::Create<CGImage>(whole.Part(left, top, right - left, bottom - top),
                                     image->provider);
}

CGImageRef CGImageRetain(CGImageRef image) {
    CFRetain(image);
    return image;
}

void CGImageRelease(CGImageRef image) {
    CFRelease(image);
}

size_t CGImageGetWidth(CGImageRef image) {
    return image ? static_cast<size_t>(image->pixels.width) : 0;
}

size_t CGImageGetHeight(CGImageRef image) {
    return image ? static_cast<size_t>(image->pixels.height) : 0;
}

size_t CGImageGetBitsPerPixel(CGImageRef image) {
    return image ? static_cast<size_t>(BitsPerPixel(image->pixels.format)) : 0;
}
