#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "graphics/CColor.h"
#include "graphics/images/IImage.h"

#include <CoreGraphics/CGContext.h>

#include <cstdint>
#include <memory>

namespace Vantor::Graphics {

class IDrawSurface;

/// Reads and writes single pixels, for masks and tests; whoever draws uses an IDrawSurface.
/// Coordinates are not checked, and the bitmap must outlive it.
class IRGBPixelAccess {
public:
    virtual ~IRGBPixelAccess() = default;
    virtual CColor GetPixel(const Core::C2DPoint& point) const = 0;
    virtual void SetPixel(const Core::C2DPoint& point, const CColor& color) = 0;
};

/// Pixels in memory, row 0 on top, that Quartz and the system's own code both draw into. It is a
/// handle: its being const says nothing about the pixels. A bitmap without a context has no size,
/// no data and makes neither surfaces nor pixel accesses.
class IBitmap {
public:
    virtual ~IBitmap() = default;
    virtual CGContextRef GetNativeContext() const = 0;
    virtual Core::C2DSize GetSize() const = 0;
    virtual int GetBitsPerPixel() const = 0;
    virtual std::uint8_t* GetData() const = 0;
    /// A new surface each time.
    virtual std::unique_ptr<IDrawSurface> GetDrawSurface() const = 0;
    /// Makes all pixels transparent, or black where there is no alpha.
    virtual void Clear() = 0;
    /// The image shows these very pixels, later changes included, and keeps them alive.
    virtual std::unique_ptr<ISharedImage> CreateImage() const = 0;
    virtual std::unique_ptr<IRGBPixelAccess> CreatePixelAccess() const = 0;
};

/// One of several holders of the same pixels, which go with the last of them.
class ISharedBitmap : public IBitmap {
public:
    virtual std::unique_ptr<ISharedBitmap> Share() const = 0;
    /// Bitmaps and images that hold the pixels.
    virtual int GetShareCount() const = 0;
};

} // namespace Vantor::Graphics
