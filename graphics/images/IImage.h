#pragma once

#include "foundation/Core/C2DGeometry.h"

#include <CoreGraphics/CGImage.h>

#include <memory>

namespace Vantor::Graphics {

/// A picture that never changes. The empty image has no native image, a size of 0 x 0 and 0 bits
/// per pixel; it draws nothing.
class IImage {
public:
    virtual ~IImage() = default;
    virtual CGImageRef GetNativeImage() const = 0;
    virtual Core::C2DSize GetSize() const = 0;
    virtual int GetBitsPerPixel() const = 0;
};

/// One of several holders of the same picture, which goes with the last of them.
class ISharedImage : public IImage {
public:
    virtual std::unique_ptr<ISharedImage> Share() const = 0;
    virtual int GetShareCount() const = 0;
};

} // namespace Vantor::Graphics
