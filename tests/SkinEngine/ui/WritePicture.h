#pragma once

#include <png.h>

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace Vantor::AppEngine {

using Pixels = std::function<std::uint32_t(int x, int y)>;

/// A PNG file from pixels 0xRRGGBB, or 0xAARRGGBB for one with alpha.
inline bool WritePictureFile(const std::string& path, int width, int height, const Pixels& pixels,
                             bool hasAlpha = false) {
    std::vector<png_byte> bytes;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            for (const int shift : {16, 8, 0, 24})
                if (shift != 24 || hasAlpha) bytes.push_back(png_byte(pixels(x, y) >> shift));
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = width;
    image.height = height;
    image.format = hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    return png_image_write_to_file(&image, path.c_str(), false, bytes.data(), 0, nullptr);
}

} // namespace Vantor::AppEngine
