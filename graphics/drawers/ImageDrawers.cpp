/*
 * Draws catalog pictures in three ways: one picture placed once, tiled or stretched; one frame of
 * a strip; or one picture out of several. Drawers take the area to paint from the clip, find the
 * matching part of the picture and paint just that; hit tests map their point likewise. Tiling and
 * stretching paint from a cached bitmap. Setters only mark it dirty, and the next draw in one of
 * these modes rebuilds it.
 */
#include "graphics/drawers/ImageDrawers.h"

#include "graphics/images/CSharedImage.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/surfaces/ISimple2DRegion.h"

#include <algorithm>

namespace Vantor::Graphics {

namespace {

bool IsEmpty(const Core::C2DSize& size) {
    return size.GetWidth() == 0 || size.GetHeight() == 0;
}

} // namespace

CImageGraphics::CImageGraphics() {
    // RefreshCache dereferences the picture in slot 0, so the slot is filled from the start, if
    // only with an empty one.
    catalog_.SetImageWithAlpha(0, CSharedImage(nullptr), nullptr, 255);
}

void CImageGraphics::SetImage(const ISharedImage& image, const ISharedBitmap* hitMask) {
    catalog_.SetImage(0, image, hitMask);
    isCacheDirty_ = true;
}

void CImageGraphics::SetImageWithAlpha(const ISharedImage& image, const ISharedBitmap* hitMask,
                                       std::uint8_t opacity) {
    catalog_.SetImageWithAlpha(0, image, hitMask, opacity);
    isCacheDirty_ = true;
}

void CImageGraphics::SetDrawMode(EImageDrawMode mode) {
    if (mode == drawMode_) return;
    drawMode_ = mode;
    // Tiles and a stretched picture may need a cache of the same size, and then the size check in
    // RefreshCache would miss the change.
    isCacheDirty_ = true;
    RedrawAll();
}

void CImageGraphics::Draw(IDrawSurface& surface, const ISimple2DRegion* clip) {
    const Core::C2DRectangle area = GetAreaToDraw(clip);
    switch (drawMode_) {
    case EImageDrawMode::Once:
        catalog_.Draw(0, surface, area, area.GetOrigin());
        return;
    case EImageDrawMode::Tile:
        DrawTiles(surface, area);
        return;
    case EImageDrawMode::Stretch:
        RefreshCache();
        // The stretched cache is as large as the drawer, so source and target positions are the
        // same.
        surface.DrawBitmap(cache_, area.GetOrigin(), area.GetOrigin(), area.GetSize());
        return;
    }
}

void CImageGraphics::DrawTiles(IDrawSurface& surface, const Core::C2DRectangle& area) {
    RefreshCache();
    const Core::C2DSize tile = cache_.GetSize();
    // An empty picture gives an empty cache, and the remainders below would divide by zero.
    if (IsEmpty(tile)) return;

    // The first tile of a row or column starts inside the picture, the others at its edge.
    int sourceY = area.GetTop() % tile.GetHeight();
    for (int y = area.GetTop(); y < area.GetBottom();) {
        // With tiles 64 high and an area from 150 to 300, sourceY starts at 150 % 64 = 22. The
        // pieces are 42, 64 and 44 high, the last one cut off by the area's end.
        const int height = std::min(tile.GetHeight() - sourceY, area.GetBottom() - y);
        int sourceX = area.GetLeft() % tile.GetWidth();
        for (int x = area.GetLeft(); x < area.GetRight();) {
            const int width = std::min(tile.GetWidth() - sourceX, area.GetRight() - x);
            surface.DrawBitmap(cache_, {sourceX, sourceY}, {x, y}, {width, height});
            x += width;
            sourceX = 0;
        }
        y += height;
        sourceY = 0;
    }
}

Core::C2DSize CImageGraphics::GetCacheSize() const {
    if (drawMode_ == EImageDrawMode::Stretch) return GetSize();
    // Skins fill whole windows with pictures of a few pixels.
    constexpr int kSmallestPiece = 64;
    const auto repeat = [](int side) {
        // Rounds up to whole pictures: a side of 10 gives 7 * 10 = 70, one of 100 stays 100. Zero
        // is kept apart because it would be a divisor.
        return side == 0 ? 0 : side * ((kSmallestPiece + side - 1) / side);
    };
    const Core::C2DSize tile = GetImageSize();
    return {repeat(tile.GetWidth()), repeat(tile.GetHeight())};
}

void CImageGraphics::RefreshCache() {
    const Core::C2DSize size = GetCacheSize();
    // When stretching, the wanted size is the drawer's, so this also notices a SetSize, which does
    // not mark the cache itself.
    if (cache_.GetSize() != size) {
        cache_.Resize(size);
        isCacheDirty_ = true;
    }
    if (!isCacheDirty_) return;
    const auto surface = cache_.GetDrawSurface();
    // Leaves the cache marked dirty, so the next draw tries again.
    if (!surface) return;
    cache_.Clear(); // or the old picture would show through a transparent one
    const Core::C2DRectangle whole(Core::C2DPoint(), GetImageSize());
    if (drawMode_ == EImageDrawMode::Stretch) {
        surface->StretchImage(*catalog_.GetImage(0), whole, {Core::C2DPoint(), size});
    } else {
        // The cache is a whole number of pictures on each axis, so none is cut. A picture side of
        // 0 makes that side of the cache 0 as well, so a loop with a step of 0 ends at once.
        for (int y = 0; y < size.GetHeight(); y += whole.GetHeight())
            for (int x = 0; x < size.GetWidth(); x += whole.GetWidth())
                catalog_.Draw(0, *surface, whole, {x, y});
    }
    isCacheDirty_ = false;
}

bool CImageGraphics::HitTest(const Core::C2DPoint& point) const {
    if (drawMode_ == EImageDrawMode::Stretch) return true;
    Core::C2DPoint pixel = point;
    if (drawMode_ == EImageDrawMode::Tile) {
        const Core::C2DSize tile = GetImageSize();
        if (IsEmpty(tile)) return false;
        // Folds the point back into the first tile: with tiles of 10 x 10, (25, 7) tests pixel (5,
        // 7). The picture's size counts here, not that of the cached piece.
        pixel = {point.GetX() % tile.GetWidth(), point.GetY() % tile.GetHeight()};
    }
    return catalog_.HitTest(0, pixel, Core::C2DPoint(), kHitThreshold);
}

bool CImageGraphics::IsTransparent() const {
    // Tiles and stretching fill the area, so the picture's size matters only when it is drawn
    // once: 50 x 50 in a drawer of 60 x 50 leaves a strip open.
    return catalog_.IsTransparent(0) ||
           (drawMode_ == EImageDrawMode::Once && !Covers(GetImageSize(), GetSize()));
}

void CMultiFilmStripDrawer::SetFrameCount(int count) {
    // Frame sizes and offsets are divided by this count, so it must not be 0.
    frameCount_ = std::max(count, 1);
}

void CMultiFilmStripDrawer::SetImageIndex(int index) {
    if (index == imageIndex_) return;
    // Compared while the old index is still there. The new one is stored in either case; equal
    // pictures only save the repainting.
    const bool looksTheSame = catalog_.HasSameImage(index, imageIndex_);
    imageIndex_ = index;
    if (!looksTheSame) RedrawAll();
}

void CMultiFilmStripDrawer::FitSizeToFrames() {
    // Uses the strips, frame count and direction of this moment, so set them first; later changes
    // do not adjust the size.
    SetSize(GetFrameSize(catalog_.GetMaximumImageSize()));
}

Core::C2DSize CMultiFilmStripDrawer::GetFrameSize(const Core::C2DSize& strip) const {
    return isVertical_ ? Core::C2DSize(strip.GetWidth(), strip.GetHeight() / frameCount_)
                       : Core::C2DSize(strip.GetWidth() / frameCount_, strip.GetHeight());
}

bool CMultiFilmStripDrawer::IsTransparent() const {
    // Judged by the current strip: in a drawer sized for the largest one, a smaller strip leaves a
    // margin.
    return catalog_.IsTransparent(imageIndex_) ||
           !Covers(GetFrameSize(catalog_.GetImageSize(imageIndex_)), GetSize());
}

Core::C2DVector CMultiFilmStripDrawer::GetFrameOffset() const {
    const Core::C2DSize strip = catalog_.GetImageSize(imageIndex_);
    const auto getStart = [this](int length) {
        // Multiplying first spreads the remainder over the strip: length 103 with 4 frames starts
        // them at 0, 25, 51 and 77, not at multiples of 25. The product is 64 bits wide because it
        // may exceed an int.
        return static_cast<int>(std::int64_t{length} * frame_ / frameCount_);
    };
    return isVertical_ ? Core::C2DVector(0, getStart(strip.GetHeight()))
                       : Core::C2DVector(getStart(strip.GetWidth()), 0);
}

void CMultiFilmStripDrawer::Draw(IDrawSurface& surface, const ISimple2DRegion* clip) {
    const Core::C2DRectangle area = GetAreaToDraw(clip);
    Core::C2DRectangle source = area;
    // Only the source moves. In a vertical strip 100 high with 4 frames, frame 2 starts at 50, so
    // a clip whose top is 10 reads from 60 and still paints at 10.
    source.Offset(GetFrameOffset());
    catalog_.Draw(imageIndex_, surface, source, area.GetOrigin());
}

bool CMultiFilmStripDrawer::HitTest(const Core::C2DPoint& point) const {
    Core::C2DPoint pixel = point;
    // The same shift as in Draw, so the test meets the frame on show.
    pixel += GetFrameOffset();
    return catalog_.HitTest(imageIndex_, pixel, Core::C2DPoint(), kHitThreshold);
}

Core::C2DSize CMultiImageDrawer::GetMaximumImageSize() const {
    return catalog_.GetMaximumImageSize();
}

void CMultiImageDrawer::Draw(IDrawSurface& surface, const ISimple2DRegion* clip) {
    const Core::C2DRectangle area = GetAreaToDraw(clip);
    // The picture lies at the drawer's origin in its own size, so one area serves as source and
    // target, and HitTest passes its point on unchanged.
    catalog_.Draw(imageIndex_, surface, area, area.GetOrigin());
}

bool CMultiImageDrawer::IsTransparent() const {
    // A picture smaller than the largest may not fill a drawer sized by FitSizeToImages; what lies
    // behind must then be painted.
    return catalog_.IsTransparent(imageIndex_) ||
           !Covers(catalog_.GetImageSize(imageIndex_), GetSize());
}

bool CMultiImageDrawer::HitTest(const Core::C2DPoint& point) const {
    return catalog_.HitTest(imageIndex_, point, Core::C2DPoint(), kHitThreshold);
}

} // namespace Vantor::Graphics
