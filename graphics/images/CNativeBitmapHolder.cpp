/*
 * Allocates pixel memory, sets Quartz bitmap contexts on it and makes images that read the same
 * memory. GetBitmapPixelFormat ties a depth to one layout, and contexts and images both take their
 * strides and flags from it, so they agree on where a pixel lies. CreateBitmapContext checks size
 * and allowance before it allocates; CreateFlippedBitmapContext then turns the axes.
 * CreateSharedBitmapImage passes a share of the holder to the image, so that the memory stays as
 * long as either needs it.
 */
#include "graphics/images/CNativeBitmapHolder.h"

#include "graphics/surfaces/PixelFormats.h"

#include <CoreGraphics/CGColorSpace.h>

#include <cstddef>

// Quartz keeps it to itself and not every version has it.
extern "C" int CGContextGetType(CGContextRef context) __attribute__((weak));

namespace Vantor::Graphics {

namespace {

// Limit for the pixels of one bitmap: 8192 x 8192 at 4 bytes each come to exactly 268,435,456
// bytes and still pass.
constexpr std::size_t kMaxBytes = std::size_t{1} << 28;

// The layouts that Quartz and the pixel formats of the software surfaces have in common.
struct CBitmapPixelFormat {
    TNativeObject<CGColorSpaceRef> colorSpace;
    CGBitmapInfo info = 0;
    std::size_t bitsPerComponent = 0; // 0: no such layout
    std::size_t bitsPerPixel = 0;
    std::size_t bytesPerRow = 0;
};

CBitmapPixelFormat GetBitmapPixelFormat(int bitsPerPixel, int width) {
    // The first argument only carries its type, which supplies depth and stride; Quartz therefore
    // gets the same row length that the pixel iterators use.
    const auto make = [&]<class Pixels>(Pixels, CGColorSpaceRef space, CGBitmapInfo info,
                                        std::size_t bitsPerComponent) {
        return CBitmapPixelFormat{TNativeObject<CGColorSpaceRef>(space), info, bitsPerComponent,
                                  Pixels::kBitsPerPixel, Pixels::GetStride(width)};
    };
    switch (bitsPerPixel) {
    case 1:
    case 8:
        return make(CDIB8MonoIterator(), CGColorSpaceCreateDeviceGray(), kCGImageAlphaNone, 8);
    case 16:
        // Three colours of 5 bits and one skipped bit in front make up the 16.
        return make(CDIB16BGRIterator(), CGColorSpaceCreateDeviceRGB(),
                    kCGImageAlphaNoneSkipFirst | kCGBitmapByteOrder16Little, 5);
    case 24:
    case 32:
        return make(CDIB32BGRIterator(), CGColorSpaceCreateDeviceRGB(),
                    kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little, 8);
    default:
        // A stride of 0 makes the byte count in CreateBitmapContext 0, which it answers with null.
        return {};
    }
}

// The provider reads the pixels where they lie and calls release with info when it is done with
// them. Without a release function, keeping the memory is up to the caller.
TNativeObject<CGImageRef> CreateImageOverPixels(CGContextRef context, void* info,
                                                CGDataProviderReleaseDataCallback release) {
    const Core::C2DSize size = GetBitmapContextSize(context);
    const CBitmapPixelFormat format =
        GetBitmapPixelFormat(GetBitmapContextBitsPerPixel(context), size.GetWidth());
    const auto height = static_cast<std::size_t>(size.GetHeight());
    const TNativeObject<CGDataProviderRef> provider(CGDataProviderCreateWithData(
        info, GetBitmapContextData(context), format.bytesPerRow * height, release));
    return TNativeObject<CGImageRef>(
        CGImageCreate(static_cast<std::size_t>(size.GetWidth()), height, format.bitsPerComponent,
                      format.bitsPerPixel, format.bytesPerRow, format.colorSpace.get(), format.info,
                      provider.get(), nullptr, true, kCGRenderingIntentDefault));
}

} // namespace

std::shared_ptr<CNativeBitmapHolder> CreateBitmapContext(const Core::C2DSize& size,
                                                         int bitsPerPixel) {
    if (size.GetWidth() <= 0 || size.GetHeight() <= 0) return nullptr;
    const CBitmapPixelFormat format = GetBitmapPixelFormat(bitsPerPixel, size.GetWidth());
    const auto height = static_cast<std::size_t>(size.GetHeight());
    const std::size_t bytes = format.bytesPerRow * height;
    if (bytes == 0 || bytes > kMaxBytes) return nullptr;
    // Quartz draws in 32 bits, for other depths into a copy.
    const std::size_t copyBytes =
        format.bitsPerPixel == 32 ? 0 : CDIB32BGRIterator::GetStride(size.GetWidth()) * height;
    CPixelAllowance allowance;
    if (!allowance.Resize(bytes + copyBytes)) return nullptr;

    // This form of make_unique zeroes the array, which the promise of zeroed pixels rests on.
    auto pixels = std::make_unique<std::uint8_t[]>(bytes);
    TNativeObject<CGContextRef> context(CGBitmapContextCreate(
        pixels.get(), static_cast<std::size_t>(size.GetWidth()), height, format.bitsPerComponent,
        format.bytesPerRow, format.colorSpace.get(), format.info));
    // Leaving here frees the pixels and gives the allowance back, as both still belong to local
    // objects.
    if (!context) return nullptr;
    return std::make_shared<CNativeBitmapHolder>(std::move(context), std::move(pixels),
                                                 std::move(allowance));
}

std::shared_ptr<CNativeBitmapHolder> CreateFlippedBitmapContext(const Core::C2DSize& size,
                                                                int bitsPerPixel) {
    auto holder = CreateBitmapContext(size, bitsPerPixel);
    if (!holder) return nullptr;
    // Mirrors the glyphs once more, or the flip below would put text on its head.
    CGContextSetTextMatrix(holder->GetContext(), CGAffineTransformMake(1, 0, 0, -1, 0, 0));
    // The shift has to come before the mirroring: in a bitmap 100 high, y = 10 then lands on 100 -
    // 10 = 90 in Quartz's terms. The other way round it would land on -110, outside the bitmap.
    CGContextTranslateCTM(holder->GetContext(), 0, size.GetHeight());
    CGContextScaleCTM(holder->GetContext(), 1, -1);
    return holder;
}

TNativeObject<CGImageRef> CreateSharedBitmapImage(std::shared_ptr<CNativeBitmapHolder> holder) {
    const CGContextRef context = holder->GetContext();
    if (!GetBitmapContextData(context)) return nullptr;
    if (!holder->OwnsPixels())
        return TNativeObject<CGImageRef>(CGBitmapContextCreateImage(context));
    using Share = std::shared_ptr<CNativeBitmapHolder>;
    // The image's share lives on the heap as the provider's info, and the callback deletes it. The
    // context was fetched above because the holder is empty after the move.
    return CreateImageOverPixels(
        context, new Share(std::move(holder)),
        [](void* share, const void*, std::size_t) { delete static_cast<Share*>(share); });
}

TNativeObject<CGImageRef> CreateImageFromBitmapContext(CGContextRef context) {
    if (!GetBitmapContextData(context)) return nullptr;
    return CreateImageOverPixels(context, nullptr, nullptr);
}

std::uint8_t* GetBitmapContextData(CGContextRef context) {
    constexpr int kBitmapContext = 4;
    // A weak function that the system lacks has a null address; the type then goes unchecked.
    if (!context || (CGContextGetType && CGContextGetType(context) != kBitmapContext))
        return nullptr;
    return static_cast<std::uint8_t*>(CGBitmapContextGetData(context));
}

int GetBitmapContextBitsPerPixel(CGContextRef context) {
    return context ? static_cast<int>(CGBitmapContextGetBitsPerPixel(context)) : 0;
}

Core::C2DSize GetBitmapContextSize(CGContextRef context) {
    if (!context) return {};
    return {static_cast<int>(CGBitmapContextGetWidth(context)),
            static_cast<int>(CGBitmapContextGetHeight(context))};
}

} // namespace Vantor::Graphics
