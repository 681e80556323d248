#pragma once

#include "graphics/drawers/C2DGraphicsBase.h"
#include "graphics/images/CImageCatalog.h"
#include "graphics/images/CSharedBitmap.h"

namespace Vantor::Graphics {

enum class EImageDrawMode { Once, Tile, Stretch };

/// A drawer is opaque only if its pictures cover it: nobody paints behind an opaque one.
inline bool Covers(const Core::C2DSize& picture, const Core::C2DSize& area) {
    return picture.GetWidth() >= area.GetWidth() && picture.GetHeight() >= area.GetHeight();
}

/// One picture: a background, an image element of a skin. Setting a picture does not ask for
/// repainting, it happens while a skin is loaded.
class CImageGraphics : public C2DGraphicsBase {
public:
    CImageGraphics();

    void SetImage(const ISharedImage& image, const ISharedBitmap* hitMask);
    void SetImageWithAlpha(const ISharedImage& image, const ISharedBitmap* hitMask,
                           std::uint8_t opacity);
    void SetDrawMode(EImageDrawMode mode);
    Core::C2DSize GetImageSize() const { return catalog_.GetImageSize(0); }
    void FitSizeToImage() { SetSize(GetImageSize()); }

    void Draw(IDrawSurface& surface, const ISimple2DRegion* clip) override;
    /// A stretched picture is hit everywhere.
    bool HitTest(const Core::C2DPoint& point) const override;
    /// Also when it is larger than a picture that is drawn once.
    bool IsTransparent() const override;

private:
    void DrawTiles(IDrawSurface& surface, const Core::C2DRectangle& area);
    Core::C2DSize GetCacheSize() const;
    void RefreshCache();

    CImageCatalog catalog_{1};
    EImageDrawMode drawMode_ = EImageDrawMode::Once;
    /// The stretched picture, or as many tiles as make a piece worth painting.
    CDIBBitmap cache_{Core::C2DSize(), 32};
    bool isCacheDirty_ = false;
};

/// One frame of a film strip, a picture with a row or column of frames: knobs and meters. There is
/// a strip for each state of the widget.
class CMultiFilmStripDrawer : public C2DGraphicsBase {
public:
    CDynamicImageCatalog& GetCatalog() { return catalog_; }
    /// In every strip; less than 1 counts as 1. To be set before the drawer is shown, as is whether
    /// the frames lie on top of each other or side by side.
    void SetFrameCount(int count);
    void SetVertical(bool isVertical) { isVertical_ = isVertical; }
    void SetFrame(int frame) { SetAndRedraw(frame_, frame); }
    void SetImageIndex(int index);
    /// The size of a frame of the largest strip.
    void FitSizeToFrames();

    void Draw(IDrawSurface& surface, const ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    /// Also when it is larger than a frame.
    bool IsTransparent() const override;

private:
    Core::C2DSize GetFrameSize(const Core::C2DSize& strip) const;
    Core::C2DVector GetFrameOffset() const;

    CDynamicImageCatalog catalog_{0};
    int frameCount_ = 1;
    bool isVertical_ = true;
    int imageIndex_ = 0;
    int frame_ = 0;
};

/// One picture out of several: buttons, switches, the moving parts of sliders.
class CMultiImageDrawer : public C2DGraphicsBase {
public:
    CDynamicImageCatalog& GetCatalog() { return catalog_; }
    void SetImageIndex(int index) { SetAndRedraw(imageIndex_, index); }
    /// The largest width and the largest height of all pictures.
    Core::C2DSize GetMaximumImageSize() const;
    void FitSizeToImages() { SetSize(GetMaximumImageSize()); }

    void Draw(IDrawSurface& surface, const ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    /// Also when it is larger than the picture.
    bool IsTransparent() const override;

private:
    CDynamicImageCatalog catalog_{0};
    int imageIndex_ = 0;
};

} // namespace Vantor::Graphics
