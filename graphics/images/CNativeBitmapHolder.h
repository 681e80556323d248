#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "graphics/NativeObjects.h"
#include "graphics/images/CPixelAllowance.h"

#include <CoreGraphics/CGBitmapContext.h>

#include <cstdint>
#include <memory>

namespace Vantor::Graphics {

/// A Quartz bitmap context with the pixels below it. All bitmaps and images that show them share
/// one; the pixels go with the last. Without a context it stands for "no pixels".
class CNativeBitmapHolder {
public:
    CNativeBitmapHolder() = default;
    CNativeBitmapHolder(TNativeObject<CGContextRef> context, std::unique_ptr<std::uint8_t[]> pixels,
                        CPixelAllowance allowance = {})
        : allowance_(std::move(allowance)), pixels_(std::move(pixels)),
          context_(std::move(context)) {}

    CGContextRef GetContext() const { return context_.get(); }
    /// False for a view of somebody else's pixels.
    bool OwnsPixels() const { return pixels_ != nullptr; }

private:
    CPixelAllowance allowance_;
    std::unique_ptr<std::uint8_t[]> pixels_;
    TNativeObject<CGContextRef> context_; // goes first
};

/// Zeroed pixels in the layout of that depth: 1 gives 8-bit grey, 24 gives 32 bits. Null for a side
/// of zero or less, a depth that does not exist, pictures beyond a quarter of a gigabyte and those
/// that get no CPixelAllowance. Quartz draws into it from the bottom-left corner.
std::shared_ptr<CNativeBitmapHolder> CreateBitmapContext(const Core::C2DSize& size,
                                                         int bitsPerPixel);
/// The same, drawn into from the top-left corner.
std::shared_ptr<CNativeBitmapHolder> CreateFlippedBitmapContext(const Core::C2DSize& size,
                                                                int bitsPerPixel);

/// An image over the holder's pixels that keeps them alive; a copy of pixels it does not own.
TNativeObject<CGImageRef> CreateSharedBitmapImage(std::shared_ptr<CNativeBitmapHolder> holder);
/// An image over a bitmap context's pixels for the moment: it must not outlive them.
TNativeObject<CGImageRef> CreateImageFromBitmapContext(CGContextRef context);

// All of these answer null or zero for a context that is no bitmap.
std::uint8_t* GetBitmapContextData(CGContextRef context);
int GetBitmapContextBitsPerPixel(CGContextRef context);
Core::C2DSize GetBitmapContextSize(CGContextRef context);

} // namespace Vantor::Graphics
