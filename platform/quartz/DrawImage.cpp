/*
 * Draws pictures, splitting whatever is too long for cairo. A long picture is drawn tile by tile,
 * each into its share of the rectangle. A long context is drawn through a temporary context for
 * each of its tiles, with the transform shifted so that the rectangle keeps its place. Both splits
 * can apply at once, and either way DrawTile does the scaling.
 */
#include "platform/quartz/Drawing.h"
#include "platform/quartz/Image.h"

#include <algorithm>
#include <cmath>

namespace platform::quartz {
namespace {

// Calls visit(tile, left, top) for parts that are short enough for cairo.
template <class Visit>
void ForEachTile(const PixelBuffer& pixels, Visit visit) {
    // Cairo's numbers must also hold the places just beyond a tile's edge.
    const int side = pixels.IsOneTile() ? kLongestTileSide : kLongestTileSide / 2;
    // The last column and row take what is left, so tiles there may be smaller.
    for (int top = 0; top < pixels.height; top += side)
        for (int left = 0; left < pixels.width; left += side)
            visit(pixels.Part(left, top, std::min(side, pixels.width - left),
                              std::min(side, pixels.height - top)),
                  left, top);
}

void DrawTile(CGContext* context, CGRect rect, const PixelBuffer& tile) {
    Drawing drawing(context, rect);
    if (!drawing) return;

    // Cairo wants a pattern's matrix to lead from user space to the picture: 100 pixels in a
    // rectangle 50 wide give 2.
    const double scaleX = tile.width / std::abs(rect.size.width);
    const double scaleY = tile.height / std::abs(rect.size.height);
    // Cairo takes no smaller steps. One of the picture's pixels would fill any screen many times.
    constexpr double kSmallestStep = 1.0 / 32768;
    if (scaleX < kSmallestStep || scaleY < kSmallestStep) return;

    // Row 0 is on top, where user space ends.
    const cairo_matrix_t toPicture{
        scaleX, 0, 0, -scaleY, -CGRectGetMinX(rect) * scaleX, CGRectGetMaxY(rect) * scaleY};
    cairo_surface_t* surface = tile.CreateSurface();
    cairo_pattern_t* picture = cairo_pattern_create_for_surface(surface);
    cairo_pattern_set_matrix(picture, &toPicture);
    // Beyond the edge the border pixels repeat. Otherwise scaling would blend them with
    // transparency and leave seams between tiles.
    cairo_pattern_set_extend(picture, CAIRO_EXTEND_PAD);

    const auto [origin, size] = drawing.Visible();
    cairo_rectangle(drawing, origin.x, origin.y, size.width, size.height);
    cairo_set_source(drawing, picture);
    // Filling takes no alpha, so the rectangle becomes a clip to paint through, and the restore
    // removes that clip again.
    if (context->state.alpha < 1) {
        cairo_save(drawing);
        cairo_clip(drawing);
        cairo_paint_with_alpha(drawing, context->state.alpha);
        cairo_restore(drawing);
    } else {
        cairo_fill(drawing);
    }
    cairo_set_source_rgb(drawing, 0, 0, 0); // lets go of the pixels
    cairo_pattern_destroy(picture);
    cairo_surface_destroy(surface);
}

void DrawTiles(CGContext* context, CGRect rect, const PixelBuffer& picture) {
    if (picture.IsOneTile()) return DrawTile(context, rect, picture);
    const double scaleX = std::abs(rect.size.width) / picture.width;
    const double scaleY = std::abs(rect.size.height) / picture.height;
    ForEachTile(picture, [&](const PixelBuffer& tile, int left, int top) {
        // Rows count from the top, so a tile's lower edge is measured down from the rectangle's
        // upper one. At scale 1 in a rectangle from 0 to 100, the tile of rows 0 to 39 starts at
        // 60.
        const CGRect part = CGRectMake(CGRectGetMinX(rect) + left * scaleX,
                                       CGRectGetMaxY(rect) - (top + tile.height) * scaleY,
                                       tile.width * scaleX, tile.height * scaleY);
        DrawTile(context, part, tile);
    });
}

void DrawIntoTiles(const CGContext& context, CGRect rect, const PixelBuffer& picture) {
    ForEachTile(context.pixels, [&](const PixelBuffer& tile, int left, int top) {
        const auto part = Ref<CGContext>::Adopt(Create<CGContext>(context.type, tile));
        part->state = context.state;
        part->state.transform.tx -= left;
        // User space starts at the bottom, so the shift is the number of rows below the tile: 600
        // for the top 400 of 1000.
        part->state.transform.ty -= context.pixels.height - (top + tile.height);
        DrawTiles(part, rect, picture);
    });
}

} // namespace
} // namespace platform::quartz

void CGContextDrawImage(CGContextRef context, CGRect rect, CGImageRef image) {
    if (!context || !image || CGRectIsEmpty(rect)) return;
    if (context->pixels.IsOneTile())
        platform::quartz::DrawTiles(context, rect, image->pixels);
    else
        platform::quartz::DrawIntoTiles(*context, rect, image->pixels);
}
