#pragma once

#include "graphics/images/CNativeBitmapHolder.h"
#include "graphics/images/IBitmap.h"
#include "graphics/images/IImage.h"

#include <memory>

namespace Vantor::Graphics {

// Every picture file comes from outside: one that is missing, damaged or too large gives null and
// no alpha, and nothing of it stays in memory.

/// Reads a PNG file, or by the platform's means any other format. The flag, if given, tells whether
/// the background may show through.
TNativeObject<CGImageRef> LoadImageFile(const char* path, bool* hasAlpha);

/// The pixels of a PNG file in 32 bits, colours multiplied by alpha.
std::shared_ptr<CNativeBitmapHolder> ReadPNGFile(const char* path, bool* hasAlpha);

/// Paints the whole picture.
void DrawImageIntoBitmap(const IImage& image, const IBitmap& target,
                         const Core::C2DPoint& destination);

/// The picture's alpha as levels of grey: where a widget reacts to the mouse.
std::unique_ptr<ISharedBitmap> CreateAlphaMaskBitmap(const IImage& image);

/// A new bitmap: the picture with the brightness of the mask as its alpha. Both have 32 bits; what
/// the mask does not cover is transparent.
std::unique_ptr<ISharedBitmap> CombineWithMask(const IBitmap& picture, const IBitmap& mask);

/// The picture with the brightness of another one as its alpha. What the mask does not cover is
/// transparent.
std::unique_ptr<ISharedImage> CreateMaskedImage(const IImage& image, const IImage& mask);

} // namespace Vantor::Graphics
