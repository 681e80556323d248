/*
 * Gives a layer its own block of 32-bit pixels and a bitmap context that draws into them. Drawing
 * the layer somewhere else wraps the same pixels in a short-lived image and leaves the scaling and
 * placing to CGContextDrawImage, so nothing is copied here.
 */
#include "platform/quartz/Context.h"
#include "platform/quartz/Image.h"

#include <CoreGraphics/CGLayer.h>

#include <cmath>

using platform::quartz::ContextType;
using platform::quartz::PixelBuffer;

struct CGLayer : platform::Object {
    static constexpr const char* ClassName = "CGLayer";
    using Super = platform::Object;

    CGLayer(int width, int height)
        : memory(static_cast<size_t>(width) * static_cast<size_t>(height)),
          pixels{reinterpret_cast<uint8_t*>(memory.data()), width, height,
                 static_cast<size_t>(width) * sizeof(uint32_t)},
          context(platform::Ref<CGContext>::Adopt(
              platform::Create<CGContext>(ContextType::Bitmap, pixels))) {}

    // The order of these members matters: pixels points into memory, and context is made from
    // pixels. The vector starts out as zeros, which is fully transparent, and must not be resized,
    // or both would point to freed memory.
    std::vector<uint32_t> memory;
    const PixelBuffer pixels;
    const platform::Ref<CGContext> context;
};

CGLayerRef CGLayerCreateWithContext(CGContextRef, CGSize size, CFDictionaryRef) {
    const double width = std::ceil(size.width);
    const double height = std::ceil(size.height);
    // Sizes are rounded up, so 10.2 becomes 11 pixels. NaN and infinity fail this test, which must
    // therefore come before the casts to int.
    if (!platform::quartz::IsPictureSize(width, height)) return nullptr;
    return platform::Create<CGLayer>(static_cast<int>(width), static_cast<int>(height));
}

void CGLayerRelease(CGLayerRef layer) {
    CFRelease(layer);
}

CGContextRef CGLayerGetContext(CGLayerRef layer) {
    // The context still belongs to the layer; the caller gets no reference of its own.
    return layer ? layer->context.Get() : nullptr;
}

CGSize CGLayerGetSize(CGLayerRef layer) {
    return layer ? CGSizeMake(layer->pixels.width, layer->pixels.height) : CGSizeZero;
}

void CGContextDrawLayerAtPoint(CGContextRef context, CGPoint point, CGLayerRef layer) {
    CGContextDrawLayerInRect(context, {point, CGLayerGetSize(layer)}, layer);
}

void CGContextDrawLayerInRect(CGContextRef context, CGRect rect, CGLayerRef layer) {
    if (!layer) return;
    // The image has no provider, so it does not keep the pixels alive: it must not outlast the
    // layer.
    const auto image = platform::Ref<CGImage>::Adopt(
        platform::Create<CGImage>(layer->pixels, static_cast<CGDataProvider*>(nullptr)));
    CGContextDrawImage(context, rect, image);
}
