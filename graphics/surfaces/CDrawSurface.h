#pragma once

#include "graphics/NativeObjects.h"
#include "graphics/images/CSharedBitmap.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/text/IFont.h"

#include <CoreText/CTLine.h>

#include <memory>
#include <vector>

namespace Vantor::Graphics {

/// Draws with Quartz on any context whose user space starts at the top-left corner; whoever made
/// the context has flipped it. Drawing into bitmaps is CBitmapSurface's: see CreateDrawSurface.
class CDrawSurface : public IAdaptedDrawSurface {
public:
    /// Takes over the reference. Without a context nothing is drawn, but texts can be measured.
    explicit CDrawSurface(CGContextRef context) : context_(context) {}
    CDrawSurface(const CDrawSurface&) = delete;
    CDrawSurface& operator=(const CDrawSurface&) = delete;

    CGContextRef GetNativeContext() const override { return context_.get(); }
    CGContextRef DetachNativeContext() override;
    /// Releases its context and takes over the reference of the new one.
    void SetNativeContext(CGContextRef context);
    /// The size of one line of text in the surface's font, whatever the font's angle.
    Core::C2DSize MeasureText(const char* text) const;

    void SetPenColor(const CColor& color) override;
    void SetPenStyle(EPenStyle) override {}

    void DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to) override;
    void DrawPolyline(const Core::C2DPoint* points, int count) override;
    void DrawPoint(const Core::C2DPoint& point) override;
    void DrawPoints(const Core::C2DPoint* points, int count) override;
    void DrawRectangle(const Core::C2DRectangle& rectangle) override;
    void DrawLine(const CFloatPoint& from, const CFloatPoint& to) override;
    void DrawPolyline(const CFloatPoint* points, int count) override;
    void DrawPoint(const CFloatPoint& point) override;
    void DrawPoints(const CFloatPoint* points, int count) override;

    void SetFillColor(const CColor& color) override;
    void FillRectangle(const Core::C2DRectangle& rectangle) override;

    void DrawImage(const IImage& image, const Core::C2DPoint& source,
                   const Core::C2DPoint& destination, const Core::C2DSize& size) override;
    void DrawImageAlpha(const IImage& image, const Core::C2DPoint& source,
                        const Core::C2DPoint& destination, const Core::C2DSize& size,
                        std::uint8_t alpha) override;
    void StretchImage(const IImage& image, const Core::C2DRectangle& source,
                      const Core::C2DRectangle& destination) override;
    void DrawBitmap(const IBitmap& bitmap, const Core::C2DPoint& source,
                    const Core::C2DPoint& destination, const Core::C2DSize& size) override;
    void DrawBitmapAlpha(const IBitmap& bitmap, const Core::C2DPoint& source,
                         const Core::C2DPoint& destination, const Core::C2DSize& size,
                         std::uint8_t alpha) override;
    void StretchBitmap(const IBitmap& bitmap, const Core::C2DRectangle& source,
                       const Core::C2DRectangle& destination) override;
    void DrawLayer(const IDrawLayer& layer, const Core::C2DPoint& destination) override;
    void DrawLayerAlpha(const IDrawLayer& layer, const Core::C2DPoint& destination,
                        std::uint8_t alpha) override;
    void StretchLayer(const IDrawLayer& layer, const Core::C2DRectangle& destination) override;

    void DrawText(const char* text, const Core::C2DPoint& topLeft) override;
    void DrawTextInRect(const char* text, const Core::C2DRectangle& area,
                        const CTextOptions& options) override;
    void SetFont(const IFont& font) override;
    void SetTransparentTextBackground(bool isTransparent) override {
        hasTransparentTextBackground_ = isTransparent;
    }
    Core::C2DSize GetTextSize(const char* text) const override;
    Core::C2DSize GetTextSizeForOptions(const char* text, const CTextOptions& options,
                                        int width) const override;

    void Translate(const Core::C2DVector& offset) override;
    Core::C2DVector GetOrigin() const override;
    Core::C2DRectangle GetClipRect() const override;
    void ClipToRect(const Core::C2DRectangle& rectangle) override;
    void SaveState() override;
    void RestoreState() override;

    IBitmap* GetBitmap() const override;

protected:
    const CColor& GetPenColor() const { return penColor_; }

private:
    /// What drawing needs of a font. Each text sets one, and a clone would cost memory every time.
    struct CTextStyle {
        TNativeObject<CTFontRef> font; // null until a font is set
        bool isUnderlined = false;
        bool isAntialiased = true;
        float angle = 0;
    };

    TNativeObject<CTLineRef> CreateLine(const char* text) const;
    void DrawNativeImage(CGImageRef image, const Core::C2DRectangle& source,
                         const Core::C2DRectangle& destination);
    template <class Draw>
    void DrawWithAlpha(std::uint8_t alpha, Draw draw);
    void DrawTextLine(CTLineRef line, double x, double y);

    TNativeObject<CGContextRef> context_;
    mutable std::unique_ptr<CBitmapAdapter> bitmap_;
    std::vector<CColor> savedPenColors_;
    CColor penColor_;
    CTextStyle textStyle_;
    bool hasTransparentTextBackground_ = true;
};

/// The surface for a context, whose reference it takes over; null for null. Whoever only lends the
/// context detaches it again before the surface goes.
std::unique_ptr<IAdaptedDrawSurface> CreateDrawSurface(CGContextRef context);

/// The size that GetTextSizeForOptions gives, with the font if there is one: the surface keeps it.
/// Needs neither surface nor window.
Core::C2DSize MeasureText(const char* text, const CTextOptions& options, int width,
                          const IFont* font, IDrawSurface* surface);

} // namespace Vantor::Graphics
