/*
 * Checks memory layout, pixel access, resizing and shared ownership of CDIBBitmap. A size or depth
 * that cannot be had leaves the bitmap empty, with null from GetData. Shares and images made from
 * a bitmap hold the same pixels, which must last until the last holder is gone.
 */
#include "graphics/images/CSharedBitmap.h"

#include "graphics/surfaces/IDrawSurface.h"

#include <gtest/gtest.h>

#include <climits>
#include <cstring>

namespace Vantor::Graphics {
namespace {

TEST(CDIBBitmap, HasTheLayoutOfItsDepth) {
    struct Case {
        int requested, bitsPerPixel, width, stride;
    };
    for (const Case& c :
         {Case{1, 8, 5, 8}, {8, 8, 4, 4}, {16, 16, 3, 8}, {24, 32, 3, 12}, {32, 32, 5, 20}}) {
        const CDIBBitmap bitmap({c.width, 2}, c.requested);
        EXPECT_EQ(bitmap.GetBitsPerPixel(), c.bitsPerPixel) << c.requested;
        const auto pixels = bitmap.CreatePixelAccess();
        // Rows are padded to a multiple of 4 bytes: 5 pixels of one byte take 8, and so do 3
        // pixels of two bytes. White in row 1 must therefore begin at byte stride, with the byte
        // before it still 0.
        pixels->SetPixel({0, 1}, {255, 255, 255});
        EXPECT_NE(bitmap.GetData()[c.stride], 0) << c.requested;
        EXPECT_EQ(bitmap.GetData()[c.stride - 1], 0) << c.requested;
    }
}

TEST(CDIBBitmap, ReadsAndWritesPixels) {
    struct Case {
        int bitsPerPixel;
        CColor written, read;
        std::uint32_t stored;
    };
    // With 16 bits, each channel keeps its upper 5 bits: 255, 128 and 7 become 31, 16 and 0,
    // stored as 31 << 10 | 16 << 5 = 0x7E00 and read back as 248, 128 and 0. Pixels of 32 bits are
    // written with alpha 255.
    for (const Case& c : {Case{8, {10, 20, 30}, {20, 20, 20}, 20},
                          {16, {255, 128, 7}, {248, 128, 0}, 0x7E00},
                          {32, {255, 255, 255}, {255, 255, 255}, 0xFFFFFFFF},
                          {32, {1, 2, 3}, {1, 2, 3}, 0xFF010203}}) {
        CDIBBitmap bitmap({2, 2}, c.bitsPerPixel);
        const auto pixels = bitmap.CreatePixelAccess();
        pixels->SetPixel({0, 0}, c.written);
        EXPECT_EQ(pixels->GetPixel({0, 0}), c.read);
        std::uint32_t stored = 0;
        std::memcpy(&stored, bitmap.GetData(), static_cast<std::size_t>(c.bitsPerPixel / 8));
        EXPECT_EQ(stored, c.stored);
        bitmap.Clear();
        EXPECT_EQ(pixels->GetPixel({0, 0}), CColor());
    }
}

TEST(CDIBBitmap, CanGetItsSizeLater) {
    // One side of 0 makes the whole size 0 x 0, but the depth is kept for a later Resize.
    CDIBBitmap bitmap({0, 10}, 32);
    EXPECT_EQ(bitmap.GetSize(), Core::C2DSize());
    EXPECT_EQ(bitmap.GetBitsPerPixel(), 32);
    EXPECT_EQ(bitmap.GetData(), nullptr);
    EXPECT_EQ(bitmap.GetDrawSurface(), nullptr);
    EXPECT_EQ(bitmap.CreatePixelAccess(), nullptr);
    EXPECT_EQ(bitmap.CreateImage()->GetNativeImage(), nullptr);
    bitmap.Clear();

    bitmap.Resize({4, 4});
    EXPECT_EQ(bitmap.GetSize(), Core::C2DSize(4, 4));
    bitmap.GetData()[0] = 7;
    // Resizing to the present size keeps the pixels.
    bitmap.Resize({4, 4});
    EXPECT_EQ(bitmap.GetData()[0], 7);
    bitmap.Resize({5, -1});
    EXPECT_EQ(bitmap.GetData(), nullptr);
}

TEST(CDIBBitmap, RefusesSizesThatNoMemoryHolds) {
    // 65536 x 65536 pixels of 4 bytes are 0 bytes for 32-bit arithmetic.
    for (const Core::C2DSize size : {Core::C2DSize(65536, 65536), Core::C2DSize(INT_MAX, 1),
                                     Core::C2DSize(INT_MAX, INT_MAX), Core::C2DSize(-4, -4)}) {
        // -4 x -4 has the positive product 16, so the sides must be checked before they are
        // multiplied. Rounding INT_MAX up to a multiple of 4 would overflow an int.
        EXPECT_EQ(CDIBBitmap(size, 32).GetData(), nullptr);
        EXPECT_EQ(CDIBBitmap(size, 1).GetData(), nullptr);
    }
    EXPECT_EQ(CDIBBitmap({4, 4}, 7).GetData(), nullptr);
}

// The sanitizer finds pixels that are freed too early, twice or never.
TEST(CSharedBitmap, KeepsPixelsForItsLastUser) {
    auto bitmap = std::make_unique<CDIBBitmap>(Core::C2DSize(2, 2), 32);
    const auto share = bitmap->Share();
    auto image = bitmap->CreateImage();
    EXPECT_EQ(bitmap->GetShareCount(), 3);
    bitmap.reset();
    EXPECT_EQ(share->GetShareCount(), 2);
    share->GetData()[0] = 1;
    image.reset();
    EXPECT_EQ(share->GetShareCount(), 1);

    image = share->CreateImage();
    // The bitmap is a temporary that is gone after this statement, so the drawing below reads
    // pixels that last alone keeps alive.
    const auto last = CDIBBitmap({2, 2}, 32).CreateImage();
    const CDIBBitmap target({2, 2}, 32);
    target.GetDrawSurface()->DrawImage(*last, {}, {}, {2, 2});
}

} // namespace
} // namespace Vantor::Graphics
