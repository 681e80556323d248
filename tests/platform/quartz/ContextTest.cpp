/*
 * Draws into small pictures in memory through the CoreGraphics functions and compares the
 * resulting pixels. Bitmap owns the pixels and a context that writes straight into them; its rows
 * count from the top while user space starts at the bottom, and Flip makes the two agree.
 * CreateImage builds source pictures that share the caller's pixels. Other tests cover grey and
 * 16-bit memory, refused arguments, extreme numbers, transparency layers, window contexts and the
 * lifetime of image data.
 */
#include "platform/quartz/Context.h"

#include "platform/quartz/WindowContext.h"

#include <CoreGraphics/CoreGraphics.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

using platform::Ref;

namespace {

constexpr uint32_t kRed = 0xFFFF0000;

// A 32-bit bitmap and its context; user space has its origin at the bottom.
struct Bitmap {
    Bitmap(size_t width, size_t height)
        : width(width), height(height), pixels(width * height),
          space(Ref<CGColorSpace>::Adopt(CGColorSpaceCreateDeviceRGB())),
          context(Ref<CGContext>::Adopt(CGBitmapContextCreate(
              pixels.data(), width, height, 8, width * 4, space,
              kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little))) {}

    uint32_t At(size_t x, size_t y) const { return pixels[y * width + x]; }
    size_t CountOf(uint32_t pixel) const {
        return static_cast<size_t>(std::count(pixels.begin(), pixels.end(), pixel));
    }
    void Flip() {
        // A user y lands at height minus y: with height 10, y 0 is the top edge and y 10 the
        // bottom.
        CGContextTranslateCTM(context, 0, static_cast<double>(height));
        CGContextScaleCTM(context, 1, -1);
    }

    // The order matters: the context is made from pixels and space, so they come first. The pixels
    // must not be resized later, since the context writes to the address it was given.
    const size_t width, height;
    std::vector<uint32_t> pixels;
    const Ref<CGColorSpace> space;
    const Ref<CGContext> context;
};

// Each pixel tells its place.
Ref<CGImage> CreateImage(std::vector<uint32_t>& pixels, size_t width, size_t height) {
    // The vector must outlive the image and keep its size: the provider gets the address, with no
    // copy and no release callback.
    pixels.resize(width * height);
    // Entry 6 of a picture 4 wide lies in row 1, column 2 and becomes 0xFF000102.
    for (size_t i = 0; i < pixels.size(); ++i)
        pixels[i] =
            0xFF000000 | static_cast<uint32_t>(i / width) << 8 | static_cast<uint32_t>(i % width);
    const auto provider = Ref<CGDataProvider>::Adopt(
        CGDataProviderCreateWithData(nullptr, pixels.data(), pixels.size() * 4, nullptr));
    const auto space = Ref<CGColorSpace>::Adopt(CGColorSpaceCreateDeviceRGB());
    return Ref<CGImage>::Adopt(
        CGImageCreate(width, height, 8, 32, width * 4, space,
                      kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little, provider,
                      nullptr, true, kCGRenderingIntentDefault));
}

TEST(Context, FillsWholePixelsWithExactlyTheColourOfEachByte) {
    Bitmap bitmap(4, 3);
    for (unsigned value = 0; value < 256; ++value) {
        // The factor is a float close to 1/255, not exact, yet each byte from 0 to 255 must come
        // back unchanged.
        const double component = value * 0.003921569f;
        CGContextSetRGBFillColor(bitmap.context, component, component, component, 1);
        CGContextFillRect(bitmap.context, CGRectMake(0, 0, 2, 1));
        ASSERT_EQ(bitmap.At(0, 2), 0xFF000000 | value * 0x10101);
    }
    EXPECT_EQ(bitmap.CountOf(0), 10u);
}

TEST(Context, KeepsTransformationClipAndColoursUntilRestored) {
    Bitmap bitmap(10, 10);
    CGContextRestoreGState(bitmap.context); // nothing was saved
    bitmap.Flip();
    CGContextSetRGBFillColor(bitmap.context, 1, 0, 0, 1);
    CGContextSaveGState(bitmap.context);
    CGContextTranslateCTM(bitmap.context, 3, 4);
    // Flip left an offset of 10 and a scale of -1 in y, so moving by 4 gives 10 - 4 = 6.
    EXPECT_EQ(CGContextGetCTM(bitmap.context), CGAffineTransformMake(1, 0, 0, -1, 3, 6));
    CGContextClipToRect(bitmap.context, CGRectMake(0, 0, 2, 2));
    EXPECT_EQ(CGContextGetClipBoundingBox(bitmap.context), CGRectMake(0, 0, 2, 2));
    CGContextSetRGBFillColor(bitmap.context, 0, 0, 1, 1);
    CGContextSetAlpha(bitmap.context, 0.5);
    // Clips only narrow: this square shares nothing with the one from 0 to 2, so nothing is left
    // to draw on.
    CGContextClipToRect(bitmap.context, CGRectMake(5, 5, 1, 1));
    EXPECT_TRUE(CGRectIsEmpty(CGContextGetClipBoundingBox(bitmap.context)));
    CGContextFillRect(bitmap.context, CGRectMake(-10, -10, 30, 30));
    EXPECT_EQ(bitmap.CountOf(0), 100u);
    CGContextRestoreGState(bitmap.context);

    EXPECT_EQ(CGContextGetClipBoundingBox(bitmap.context), CGRectMake(0, 0, 10, 10));
    CGContextFillRect(bitmap.context, CGRectMake(0, 0, 10, 10));
    EXPECT_EQ(bitmap.CountOf(kRed), 100u);
}

TEST(Context, ClipsToAListOfRectangles) {
    Bitmap bitmap(10, 10);
    bitmap.Flip();
    const CGRect parts[] = {CGRectMake(0, 0, 2, 2), CGRectMake(8, 8, 2, 2)};
    // The clip is the two squares, 4 pixels each, not the box around them, which would let all 100
    // through.
    CGContextClipToRects(bitmap.context, parts, 2);
    CGContextSetRGBFillColor(bitmap.context, 1, 0, 0, 1);
    CGContextFillRect(bitmap.context, CGRectMake(0, 0, 10, 10));
    EXPECT_EQ(bitmap.CountOf(kRed), 8u);
    EXPECT_EQ(bitmap.At(1, 1), kRed);
    EXPECT_EQ(bitmap.At(8, 8), kRed);
}

TEST(Context, StrokesOnePixelWideLinesWithButtEnds) {
    Bitmap bitmap(8, 3);
    bitmap.Flip();
    CGContextSetRGBStrokeColor(bitmap.context, 1, 0, 0, 1);
    // Points go in pairs. With the default width of 1, the first line covers row 1 from 1 to 5
    // exactly; the second has no length and butt ends add none, so 24 - 4 = 20 pixels stay empty.
    const CGPoint line[] = {{1, 1.5}, {5, 1.5}, {6.5, 0.5}, {6.5, 0.5}};
    CGContextStrokeLineSegments(bitmap.context, line, 4);
    for (size_t x = 1; x < 5; ++x)
        EXPECT_EQ(bitmap.At(x, 1), kRed) << x;
    EXPECT_EQ(bitmap.CountOf(0), 20u);
}

TEST(Context, DrawsPicturesUprightAndPixelForPixel) {
    std::vector<uint32_t> source;
    const auto image = CreateImage(source, 4, 3);
    Bitmap bitmap(6, 5);
    // In a space 5 high the upper edge at y 4 is one row below the top, so the picture's first row
    // lands in row 1.
    CGContextDrawImage(bitmap.context, CGRectMake(1, 1, 4, 3), image);
    for (size_t y = 0; y < 3; ++y)
        for (size_t x = 0; x < 4; ++x)
            EXPECT_EQ(bitmap.At(x + 1, y + 1), source[y * 4 + x]);

    // The present pixels are drawn, and a part is cut to the picture.
    source[0] = kRed;
    // The part is measured from the picture's top left; from -5 to 1 only the first pixel lies
    // inside.
    const auto corner =
        Ref<CGImage>::Adopt(CGImageCreateWithImageInRect(image, CGRectMake(-5, -5, 6, 6)));
    EXPECT_EQ(CGImageGetWidth(corner), 1u);
    CGContextDrawImage(bitmap.context, CGRectMake(0, 4, 1, 1), corner);
    EXPECT_EQ(bitmap.At(0, 0), kRed);
    EXPECT_FALSE(CGImageCreateWithImageInRect(image, CGRectMake(4, 0, 1, 1)));

    // Alpha is a constant factor.
    CGContextSetAlpha(bitmap.context, 0.5);
    CGContextDrawImage(bitmap.context, CGRectMake(5, 0, 1, 1), corner);
    EXPECT_EQ(bitmap.At(5, 4) >> 24, 128u);
}

TEST(Context, ScalesPicturesWithoutFadingTheirEdges) {
    std::vector<uint32_t> source(1, kRed);
    const auto image = CreateImage(source, 1, 1);
    // CreateImage has filled the vector with its own pattern, so the red goes in again; the image
    // reads it from there.
    source[0] = kRed;
    Bitmap bitmap(5, 5);
    CGContextDrawImage(bitmap.context, CGRectMake(0, 0, 5, 5), image);
    // Mixing the border with the empty surroundings would leave the outer pixels paler than kRed.
    EXPECT_EQ(bitmap.CountOf(kRed), 25u);
}

// The owner of the pixels writes to them between two operations.
TEST(Context, MixesWithWritesToItsPixels) {
    Bitmap bitmap(3, 1);
    bitmap.pixels[1] = 0xFF0000FF;
    CGContextSetRGBFillColor(bitmap.context, 1, 0, 0, 0.5);
    CGContextFillRect(bitmap.context, CGRectMake(0, 0, 2, 1));
    EXPECT_EQ(bitmap.At(1, 0) >> 24, 255u);
    EXPECT_NEAR(bitmap.At(1, 0) & 255, 127, 1);
    EXPECT_EQ(bitmap.At(2, 0), 0u);
}

TEST(Context, DrawsGreyAndSixteenBitPixels) {
    const auto grey = Ref<CGColorSpace>::Adopt(CGColorSpaceCreateDeviceGray());
    // Rows are 8 bytes for 5 pixels; the value 7 shows up stray writes, in the 3 spare bytes too.
    std::vector<uint8_t> greyPixels(8 * 2, 7);
    const auto greyContext = Ref<CGContext>::Adopt(
        CGBitmapContextCreate(greyPixels.data(), 5, 2, 8, 8, grey, kCGImageAlphaNone));
    ASSERT_TRUE(greyContext);
    for (unsigned value = 0; value < 256; ++value) {
        CGContextSetRGBFillColor(greyContext, value / 255.0, value / 255.0, value / 255.0, 1);
        CGContextFillRect(greyContext, CGRectMake(0, 0, 1, 1));
        ASSERT_EQ(greyPixels[8], value);
    }
    CGContextSetRGBFillColor(greyContext, 10 / 255.0, 20 / 255.0, 30 / 255.0, 1);
    CGContextFillRect(greyContext, CGRectMake(0, 0, 1, 1));
    // 20 is the plain mean; the usual luma weights of 0.299, 0.587 and 0.114 would give about 18.
    EXPECT_EQ(greyPixels[8], 20);
    EXPECT_EQ(std::count(greyPixels.begin(), greyPixels.end(), 7), 15);

    const auto rgb = Ref<CGColorSpace>::Adopt(CGColorSpaceCreateDeviceRGB());
    std::vector<uint16_t> words(4, 0x1234);
    const auto context = Ref<CGContext>::Adopt(CGBitmapContextCreate(
        words.data(), 3, 1, 5, 8, rgb, kCGImageAlphaNoneSkipFirst | kCGBitmapByteOrder16Little));
    ASSERT_TRUE(context);
    EXPECT_EQ(CGBitmapContextGetBitsPerPixel(context), 16u);
    CGContextSetRGBFillColor(context, 1, 128 / 255.0, 7 / 255.0, 1);
    CGContextFillRect(context, CGRectMake(1, 0, 1, 1));
    // Each byte loses its low three bits: 255 gives 31, 128 gives 16 and 7 gives 0, so 31 << 10 |
    // 16 << 5 is 0x7E00. Rounding would turn 7 into 1.
    EXPECT_EQ(words, (std::vector<uint16_t>{0x1234, 0x7E00, 0x1234, 0x1234}));
}

TEST(Context, RefusesUnusableMemory) {
    const auto rgb = Ref<CGColorSpace>::Adopt(CGColorSpaceCreateDeviceRGB());
    constexpr CGBitmapInfo info = kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little;
    uint32_t pixel = 0;
    EXPECT_FALSE(CGBitmapContextCreate(&pixel, 0, 1, 8, 4, rgb, info));
    EXPECT_FALSE(CGBitmapContextCreate(&pixel, 2, 1, 8, 4, rgb, info));
    EXPECT_FALSE(CGBitmapContextCreate(nullptr, 1, 1, 8, 4, rgb, info));
    EXPECT_FALSE(CGBitmapContextCreate(&pixel, 1, 1, 8, 4, rgb, kCGImageAlphaNone));
    // The row length fits the width, 4 times 2^32, so the width itself has to be refused; cut to
    // 32 bits it would be 0.
    EXPECT_FALSE(CGBitmapContextCreate(&pixel, size_t{1} << 32, 1, 8, size_t{1} << 34, rgb, info));
}

// One bad number must not make the context useless for all that follows.
TEST(Context, SurvivesNumbersThatMeanNothing) {
    Bitmap bitmap(10, 10);
    std::vector<uint32_t> source;
    const auto image = CreateImage(source, 4, 3);
    const double numbers[] = {
        0,      -3,       1e300, -1e300, std::numeric_limits<double>::quiet_NaN(),
        1e-300, INFINITY, 1e9,   -1e9,   3e9};
    for (const double a : numbers) {
        for (const double b : numbers) {
            // Keeps the useless clip and transformation of one pair from reaching the next.
            CGContextSaveGState(bitmap.context);
            const CGPoint line[] = {{a, b}, {5, a}};
            CGContextStrokeLineSegments(bitmap.context, line, 2);
            CGContextFillRect(bitmap.context, CGRectMake(a, 0, b, 10));
            CGContextDrawImage(bitmap.context, CGRectMake(a, 0, 10, b), image);
            CGContextClipToRect(bitmap.context, CGRectMake(a, a, b, b));
            CGContextScaleCTM(bitmap.context, a, b);
            CGContextTranslateCTM(bitmap.context, b, a);
            CGContextFillRect(bitmap.context, CGRectMake(0, 0, 10, 10));
            CGContextDrawImage(bitmap.context, CGRectMake(0, 0, 10, 10), image);
            CGContextGetClipBoundingBox(bitmap.context);
            CGContextRestoreGState(bitmap.context);
        }
    }
    CGContextSetRGBFillColor(bitmap.context, 1, 0, 0, 1);
    // The edges lie beyond the range of a 32-bit integer, yet the fill must cover the whole
    // bitmap.
    CGContextFillRect(bitmap.context, CGRectMake(-3e9, -3e9, 6e9, 6e9));
    EXPECT_EQ(bitmap.CountOf(kRed), 100u);
}

TEST(Context, PutsALayerTogetherBeforeItsAlphaApplies) {
    Bitmap bitmap(4, 4);
    CGContextTranslateCTM(bitmap.context, 1, 1);
    CGContextSetAlpha(bitmap.context, 0.5);
    CGContextBeginTransparencyLayer(bitmap.context, nullptr);
    // Inside the layer colours are opaque, so red hides blue fully; the 0.5 set outside applies
    // once, at the end, and gives a premultiplied 0x80 in alpha and red.
    CGContextSetRGBFillColor(bitmap.context, 0, 0, 1, 1);
    CGContextFillRect(bitmap.context, CGRectMake(0, 0, 2, 2));
    CGContextSetRGBFillColor(bitmap.context, 1, 0, 0, 1);
    CGContextFillRect(bitmap.context, CGRectMake(0, 0, 2, 2));
    CGContextRestoreGState(bitmap.context); // was saved outside: stays
    CGContextSaveGState(bitmap.context);
    CGContextEndTransparencyLayer(bitmap.context);
    EXPECT_EQ(bitmap.At(1, 1), 0x80800000);
    EXPECT_EQ(bitmap.At(2, 2), 0x80800000);
    EXPECT_EQ(bitmap.CountOf(0), 12u);
    // The save left open inside the layer ends with it, and the outer offset is in force.
    EXPECT_EQ(CGContextGetCTM(bitmap.context), CGAffineTransformMake(1, 0, 0, 1, 1, 1));
}

TEST(Context, LayersWithinEachOtherTakeNoMoreThanOnePicture) {
    // With 64 nested layers the pixel reaches the bitmap; a 65th makes the drawing vanish, though
    // begins and ends still pair up.
    for (const auto& [layers, pixel] : {std::pair(64, kRed), std::pair(65, 0u)}) {
        Bitmap bitmap(1024, 1024);
        for (int i = 0; i < layers; ++i)
            CGContextBeginTransparencyLayer(bitmap.context, nullptr);
        CGContextSetRGBFillColor(bitmap.context, 1, 0, 0, 1);
        CGContextFillRect(bitmap.context, CGRectMake(0, 1023, 1, 1));
        for (int i = 0; i < layers; ++i)
            CGContextEndTransparencyLayer(bitmap.context);
        EXPECT_EQ(bitmap.At(0, 0), pixel) << layers;
    }
}

TEST(Context, DrawsLayers) {
    Bitmap bitmap(4, 4);
    const auto layer =
        Ref<CGLayer>::Adopt(CGLayerCreateWithContext(bitmap.context, CGSizeMake(2, 2), nullptr));
    CGContextSetRGBFillColor(CGLayerGetContext(layer), 1, 0, 0, 1);
    // The upper row of the layer, at y 2 once placed at (1, 1), which is row 1 from the top.
    CGContextFillRect(CGLayerGetContext(layer), CGRectMake(0, 1, 2, 1));
    CGContextDrawLayerAtPoint(bitmap.context, CGPointMake(1, 1), layer);
    EXPECT_EQ(bitmap.At(1, 1), kRed);
    EXPECT_EQ(bitmap.CountOf(kRed), 2u);
}

TEST(WindowContext, IsNoBitmap) {
    std::vector<uint32_t> pixels(4);
    const auto window =
        Ref<CGContext>::Adopt(platform::quartz::CreateWindowContext(pixels.data(), 2, 2, 8));
    // The context draws into the pixels but does not hand them out as a bitmap would.
    EXPECT_EQ(CGBitmapContextGetData(window), nullptr);
    EXPECT_EQ(CGBitmapContextGetWidth(window), 0u);
    CGContextSetRGBFillColor(window, 1, 0, 0, 1);
    CGContextFillRect(window, CGRectMake(0, 0, 2, 2));
    EXPECT_EQ(pixels, std::vector<uint32_t>(4, kRed));
}

TEST(Image, ReleasesItsDataOnceWithTheLastUser) {
    int released = 0;
    uint32_t pixels[4] = {};
    auto provider = Ref<CGDataProvider>::Adopt(CGDataProviderCreateWithData(
        &released, pixels, sizeof(pixels),
        [](void* info, const void*, size_t) { ++*static_cast<int*>(info); }));
    const auto space = Ref<CGColorSpace>::Adopt(CGColorSpaceCreateDeviceRGB());
    CGImageRef image = CGImageCreate(2, 2, 8, 32, 8, space,
                                     kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little,
                                     provider, nullptr, true, kCGRenderingIntentDefault);
    // Three rows of 8 bytes need 24, and the provider has 16.
    EXPECT_FALSE(CGImageCreate(2, 3, 8, 32, 8, space,
                               kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little,
                               provider, nullptr, true, kCGRenderingIntentDefault));
    // From here only the image holds the provider; later the part alone keeps the data.
    provider = nullptr;
    CGImageRef part = CGImageCreateWithImageInRect(image, CGRectMake(1, 1, 1, 1));
    CGImageRelease(image);
    EXPECT_EQ(released, 0);
    CGImageRelease(part);
    EXPECT_EQ(released, 1);
}

} // namespace
