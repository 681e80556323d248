#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "graphics/CColor.h"

#include <CoreGraphics/CGLayer.h>

#include <cstdint>

namespace Vantor::Graphics {

class IBitmap;
class IFont;
class IImage;

/// A place between pixels, for smooth lines and points. Whole numbers are the pixels themselves.
struct CFloatPoint {
    float x = 0;
    float y = 0;
    bool operator==(const CFloatPoint&) const = default;
};

enum class EVerticalAlignment { Top, Center, Bottom };
enum class EHorizontalAlignment { Left, Center, Right };
enum class EPenStyle { Solid, Dash, Dot, DashDot, DashDotDot };

struct CTextOptions {
    bool singleLine = false;
    bool wordBreak = false;
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;
    bool operator==(const CTextOptions&) const = default;
};

/// A picture kept by Quartz itself.
class IDrawLayer {
public:
    virtual ~IDrawLayer() = default;
    virtual CGLayerRef GetNativeLayer() const = 0;
    virtual Core::C2DSize GetSize() const = 0;
};

/// What every drawer paints on. Coordinates are pixels from the top-left corner, y grows down; both
/// ends of a line are painted. Texts are UTF-8. For the one thread that paints.
class IDrawSurface {
public:
    virtual ~IDrawSurface() = default;

    /// Null once it was detached.
    virtual CGContextRef GetNativeContext() const = 0;

    /// The colour of lines, points and texts.
    virtual void SetPenColor(const CColor& color) = 0;
    /// Accepted for the skins' sake: all lines are solid.
    virtual void SetPenStyle(EPenStyle style) = 0;

    virtual void DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to) = 0;
    virtual void DrawPolyline(const Core::C2DPoint* points, int count) = 0;
    virtual void DrawPoint(const Core::C2DPoint& point) = 0;
    virtual void DrawPoints(const Core::C2DPoint* points, int count) = 0;
    /// The outline on the rectangle's outermost pixels.
    virtual void DrawRectangle(const Core::C2DRectangle& rectangle) = 0;

    // Smooth lines and points.
    virtual void DrawLine(const CFloatPoint& from, const CFloatPoint& to) = 0;
    virtual void DrawPolyline(const CFloatPoint* points, int count) = 0;
    virtual void DrawPoint(const CFloatPoint& point) = 0;
    virtual void DrawPoints(const CFloatPoint* points, int count) = 0;

    virtual void SetFillColor(const CColor& color) = 0;
    virtual void FillRectangle(const Core::C2DRectangle& rectangle) = 0;

    /// Paints the part of the picture at the source point, unscaled. An alpha of 255 is opaque.
    virtual void DrawImage(const IImage& image, const Core::C2DPoint& source,
                           const Core::C2DPoint& destination, const Core::C2DSize& size) = 0;
    virtual void DrawImageAlpha(const IImage& image, const Core::C2DPoint& source,
                                const Core::C2DPoint& destination, const Core::C2DSize& size,
                                std::uint8_t alpha) = 0;
    virtual void StretchImage(const IImage& image, const Core::C2DRectangle& source,
                              const Core::C2DRectangle& destination) = 0;
    virtual void DrawBitmap(const IBitmap& bitmap, const Core::C2DPoint& source,
                            const Core::C2DPoint& destination, const Core::C2DSize& size) = 0;
    virtual void DrawBitmapAlpha(const IBitmap& bitmap, const Core::C2DPoint& source,
                                 const Core::C2DPoint& destination, const Core::C2DSize& size,
                                 std::uint8_t alpha) = 0;
    virtual void StretchBitmap(const IBitmap& bitmap, const Core::C2DRectangle& source,
                               const Core::C2DRectangle& destination) = 0;
    virtual void DrawLayer(const IDrawLayer& layer, const Core::C2DPoint& destination) = 0;
    virtual void DrawLayerAlpha(const IDrawLayer& layer, const Core::C2DPoint& destination,
                                std::uint8_t alpha) = 0;
    virtual void StretchLayer(const IDrawLayer& layer, const Core::C2DRectangle& destination) = 0;

    /// One line of text. Without a font nothing is drawn.
    virtual void DrawText(const char* text, const Core::C2DPoint& topLeft) = 0;
    /// Aligned and turned by the font's angle. Draws nothing unless the options say single line.
    virtual void DrawTextInRect(const char* text, const Core::C2DRectangle& area,
                                const CTextOptions& options) = 0;
    /// Keeps a clone.
    virtual void SetFont(const IFont& font) = 0;
    /// Otherwise texts first fill their area with the fill colour.
    virtual void SetTransparentTextBackground(bool isTransparent) = 0;
    /// The box around the text turned by the font's angle.
    virtual Core::C2DSize GetTextSize(const char* text) const = 0;
    /// 0 x 0 unless the options say single line.
    virtual Core::C2DSize GetTextSizeForOptions(const char* text, const CTextOptions& options,
                                                int width) const = 0;

    virtual void Translate(const Core::C2DVector& offset) = 0;
    virtual Core::C2DVector GetOrigin() const = 0;
    virtual Core::C2DRectangle GetClipRect() const = 0;
    /// Nothing outside is drawn until the state is restored.
    virtual void ClipToRect(const Core::C2DRectangle& rectangle) = 0;

    // Transformation, clip, colours and alpha; neither font nor text background.
    virtual void SaveState() = 0;
    virtual void RestoreState() = 0;

    /// The pixels painted on, or null for a window. Stays the surface's own.
    virtual IBitmap* GetBitmap() const = 0;
};

/// A surface over a context that was lent to it.
class IAdaptedDrawSurface : public IDrawSurface {
public:
    /// Gives the context back, with its reference: the surface then draws nothing.
    virtual CGContextRef DetachNativeContext() = 0;
};

} // namespace Vantor::Graphics
