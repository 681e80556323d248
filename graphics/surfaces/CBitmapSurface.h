#pragma once

#include "graphics/surfaces/CDrawSurface.h"

namespace Vantor::Graphics {

/// Draws lines and points into the pixels itself and leaves all else to Quartz. The context
/// may be translated, but neither scaled nor turned.
class CBitmapSurface : public CDrawSurface {
public:
    using CDrawSurface::CDrawSurface;

    /// Where user space starts in the bitmap.
    Core::C2DVector GetOrigin() const override;

protected:
    /// The pixels that may be painted now.
    struct CTarget {
        std::uint8_t* pixels = nullptr;
        int width = 0;
        int height = 0;
        Core::C2DVector origin;
        Core::C2DRectangle clip; // in the bitmap's pixels, within the bitmap; empty without pixels
    };
    CTarget GetTarget() const;
};

/// The surface for a bitmap context, whose reference it takes over.
std::unique_ptr<IAdaptedDrawSurface> CreateDIBSurface(CGContextRef context);

} // namespace Vantor::Graphics
