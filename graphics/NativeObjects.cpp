/*
 * Loads picture files as 32-bit Core Graphics images and has helpers for strings and image sizes
 * that accept null. Loading first decodes the file's first picture, then draws it into a bitmap
 * and makes the result from that. The decoded picture's depth must be read between these steps, as
 * the second one loses it.
 */
#include "graphics/NativeObjects.h"

#include "graphics/images/CNativeBitmapHolder.h"

#include <ApplicationServices/ApplicationServices.h>

namespace Vantor::Graphics {

TNativeObject<CFStringRef> CreateNativeString(const char* text) {
    if (!text) return nullptr;
    return TNativeObject<CFStringRef>(
        CFStringCreateWithCString(kCFAllocatorDefault, text, kCFStringEncodingUTF8));
}

Core::C2DSize GetNativeImageSize(CGImageRef image) {
    if (!image) return {};
    return {static_cast<int>(CGImageGetWidth(image)), static_cast<int>(CGImageGetHeight(image))};
}

int GetNativeImageBitsPerPixel(CGImageRef image) {
    return image ? static_cast<int>(CGImageGetBitsPerPixel(image)) : 0;
}

namespace {

TNativeObject<CGImageRef> DecodeImage(const char* path) {
    const auto text = CreateNativeString(path);
    // Text that is not valid UTF-8 ends here, because the URL function must not get a null string.
    if (!text) return nullptr;
    const TNativeObject<CFURLRef> url(CFURLCreateWithFileSystemPath(kCFAllocatorDefault, text.get(),
                                                                    kCFURLPOSIXPathStyle, false));
    const void* keys[] = {kCGImageSourceShouldCache, CFSTR("kCGImageSourceShouldPreferRGB32")};
    const void* values[] = {kCFBooleanTrue, kCFBooleanTrue};
    // With null callbacks the dictionary retains neither keys nor values; these are constants that
    // live as long as the process.
    const TNativeObject<CFDictionaryRef> options(
        CFDictionaryCreate(kCFAllocatorDefault, keys, values, 2, nullptr, nullptr));
    const TNativeObject<CGImageSourceRef> source(CGImageSourceCreateWithURL(url.get(), nullptr));
    if (!source) return nullptr;
    return TNativeObject<CGImageRef>(
        CGImageSourceCreateImageAtIndex(source.get(), 0, options.get()));
}

// Pictures are kept in the layout of the bitmaps they are drawn into, and count as those do.
TNativeObject<CGImageRef> ConvertTo32Bits(TNativeObject<CGImageRef> image) {
    // A failed decoding is not caught before this point: null arrives here as a size of 0 x 0.
    const Core::C2DSize size = GetNativeImageSize(image.get());
    const auto bitmap = CreateBitmapContext(size, 32);
    if (!bitmap) return nullptr;
    // The rectangle has the picture's own size, so nothing is scaled.
    CGContextDrawImage(bitmap->GetContext(), CGRectMake(0, 0, size.GetWidth(), size.GetHeight()),
                       image.get());
    return CreateSharedBitmapImage(bitmap);
}

} // namespace

TNativeObject<CGImageRef> LoadNativeImage(const char* path, bool* hasAlpha) {
    if (hasAlpha) *hasAlpha = false;
    if (!path || !*path) return nullptr;
    TNativeObject<CGImageRef> image = DecodeImage(path);
    // Read before the conversion, after which a picture of 24 bits would count as 32 and pass for
    // one with alpha.
    const int bitsPerPixel = GetNativeImageBitsPerPixel(image.get());
    image = ConvertTo32Bits(std::move(image));
    // A failed conversion clears the flag even if the file's picture had 32 bits.
    if (hasAlpha) *hasAlpha = image && bitsPerPixel == 32;
    return image;
}

} // namespace Vantor::Graphics
