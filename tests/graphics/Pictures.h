/*
 * Gives tests pictures with known pixels: CCanvas is a bitmap to draw into and inspect, and
 * MakePicture fills a canvas from a function or with one value and returns an image of it. That
 * image keeps the pixels after the canvas is destroyed.
 */
#pragma once

#include "graphics/images/CSharedBitmap.h"
#include "graphics/images/CSharedImage.h"
#include "graphics/surfaces/IDrawSurface.h"

#include <cstdint>
#include <functional>
#include <memory>

namespace Vantor::Graphics {

/// A 32-bit bitmap whose pixels tests look at.
class CCanvas : public CDIBBitmap {
public:
    explicit CCanvas(int width, int height, std::uint32_t fill = 0)
        : CDIBBitmap({width, height}, 32) {
        for (int i = 0; i < width * height; ++i)
            GetPixels()[i] = fill;
    }

    std::uint32_t* GetPixels() const { return reinterpret_cast<std::uint32_t*>(GetData()); }
    // Rows of 32-bit pixels need no padding, so the width alone gives the distance between rows:
    // in a canvas 10 wide, (3, 2) is pixel 23.
    std::uint32_t& At(int x, int y) const { return GetPixels()[y * GetSize().GetWidth() + x]; }

    int CountOf(std::uint32_t pixel) const {
        int count = 0;
        for (int i = 0; i < GetSize().GetWidth() * GetSize().GetHeight(); ++i)
            count += GetPixels()[i] == pixel;
        return count;
    }
};

/// A picture whose pixels the function gives.
inline std::unique_ptr<ISharedImage>
MakePicture(int width, int height, const std::function<std::uint32_t(int x, int y)>& getPixel) {
    const CCanvas canvas(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            canvas.At(x, y) = getPixel(x, y);
    return canvas.CreateImage();
}

inline std::unique_ptr<ISharedImage> MakePicture(int width, int height, std::uint32_t pixel) {
    return MakePicture(width, height, [=](int, int) { return pixel; });
}

} // namespace Vantor::Graphics
