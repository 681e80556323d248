/*
 * Keeps a context's graphics state and clip, and draws lines, rectangles and layers with cairo.
 * Transform, colors and line settings lie in state, the clip in cairo, so Save and Restore move
 * two stacks in step. A drawing operation makes a Drawing first, which prepares cairo and the
 * pixels and finishes the work when it goes out of scope. A layer sits on a saved state of its
 * own, and EndLayer paints it back with the alpha that was set before it began.
 */
#include "platform/quartz/Context.h"

#include "platform/quartz/Drawing.h"

#include <CoreGraphics/CGColorSpace.h>

#include <algorithm>
#include <cmath>
#include <utility>

using platform::quartz::ContextType;
using platform::quartz::Drawing;
using platform::quartz::PixelBuffer;
using platform::quartz::PixelFormat;

CGContext::CGContext(ContextType type, const PixelBuffer& pixels) : type(type), pixels(pixels) {
    // Cairo draws straight into ARGB8888 pixels. For other formats it gets a full-size buffer with
    // 4 bytes to a pixel, which Drawing fills and converts back around each operation.
    if (pixels.format == PixelFormat::ARGB8888) {
        surface_ = pixels.CreateSurface();
    } else {
        const size_t width = static_cast<size_t>(pixels.width);
        converted_ = std::make_unique<uint32_t[]>(width * static_cast<size_t>(pixels.height));
        surface_ = cairo_image_surface_create_for_data(reinterpret_cast<uint8_t*>(converted_.get()),
                                                       CAIRO_FORMAT_ARGB32, pixels.width,
                                                       pixels.height, pixels.width * 4);
    }
    cairo_ = cairo_create(surface_);
}

CGContext::~CGContext() {
    // The surface only borrows its memory, so converted_ must still exist here; members are
    // destroyed after this body.
    cairo_destroy(cairo_);
    cairo_surface_destroy(surface_);
}

void CGContext::Save() {
    cairo_save(cairo_);
    saved_.push_back(state);
    // The mark stays with the saved copy, so that Restore can undo a Save made inside a layer.
    state.startsLayer = false;
}

void CGContext::Restore() {
    // A call without its Save does nothing, and one inside a layer cannot go back past the layer's
    // start.
    if (saved_.empty() || state.startsLayer) return;
    cairo_restore(cairo_);
    state = saved_.back();
    saved_.pop_back();
}

void CGContext::BeginLayer() {
    Save();
    // Layers within each other may be as large as one picture; beyond that they show nothing.
    const CGSize size = DeviceClip().size;
    // The sum carries on from the enclosing layers, since Save leaves state as it was: a layer of
    // 100 by 100 within another of that size makes 20000. Restoring the saved state takes it off
    // again.
    state.layerPixels += size.width * size.height;
    if (!platform::quartz::IsPictureSize(state.layerPixels, 1)) {
        // Clipping to an empty path hides everything. The layer is still opened, so that its
        // EndLayer does not close an outer one.
        cairo_new_path(cairo_);
        cairo_clip(cairo_);
    }
    cairo_identity_matrix(cairo_); // the layer is painted back under the same one
    cairo_push_group(cairo_);
    // From here on Drawing converts no pixels, as cairo draws into the group.
    ++openLayers_;
    // Drawing inside starts opaque; the alpha saved above is applied once, to the finished layer.
    state.alpha = 1;
    state.startsLayer = true;
}

void CGContext::EndLayer() {
    if (openLayers_ == 0) return;
    // States saved inside the layer and not restored must go first, as cairo's saves and groups
    // have to be undone in reverse order.
    while (!state.startsLayer)
        Restore();
    cairo_pattern_t* layer = cairo_pop_group(cairo_);
    --openLayers_;
    // Restore would refuse to work while the mark is set.
    state.startsLayer = false;
    Restore();
    // The rectangle below is the whole picture in untransformed user space, so the caller's
    // transform is put aside until the layer is painted.
    const CGAffineTransform transform = std::exchange(state.transform, CGAffineTransform());
    if (Drawing drawing{this, CGRectMake(0, 0, pixels.width, pixels.height)}) {
        cairo_identity_matrix(drawing);
        cairo_set_source(drawing, layer);
        cairo_paint_with_alpha(drawing, state.alpha);
    }
    state.transform = transform;
    cairo_pattern_destroy(layer);
}

cairo_matrix_t CGContext::DeviceMatrix() const {
    // User space counts upwards and cairo downwards, hence the negated b and d. With a height of
    // 100 and a transform that only moves up by 10, y = 20 lands on 100 - 10 - 20 = 70.
    const CGAffineTransform& t = state.transform;
    return {t.a, -t.b, t.c, -t.d, t.tx, pixels.height - t.ty};
}

CGRect CGContext::DeviceClip() const {
    double left, top, right, bottom;
    // Cairo gives the extents in its current user space, so the identity makes them pixels. It
    // stays set afterwards: whoever needs another matrix must set it after this call.
    cairo_identity_matrix(cairo_);
    cairo_clip_extents(cairo_, &left, &top, &right, &bottom);
    return CGRectMake(left, top, right - left, bottom - top);
}

CGContextRef CGContextRetain(CGContextRef context) {
    CFRetain(context);
    return context;
}

void CGContextRelease(CGContextRef context) {
    CFRelease(context);
}

// No header declares it, as on the Mac.
extern "C" int CGContextGetType(CGContextRef context) {
    return context ? static_cast<int>(context->type) : 0;
}

void CGContextSaveGState(CGContextRef context) {
    if (context) context->Save();
}

void CGContextRestoreGState(CGContextRef context) {
    if (context) context->Restore();
}

void CGContextConcatCTM(CGContextRef context, CGAffineTransform t) {
    if (!context) return;
    const CGAffineTransform old = context->state.transform;
    // The new transform acts first, the old one on its result. After scaling by 2, a translation
    // by 5 moves the origin by 5 * 2 = 10.
    context->state.transform = {t.a * old.a + t.b * old.c,
                                t.a * old.b + t.b * old.d,
                                t.c * old.a + t.d * old.c,
                                t.c * old.b + t.d * old.d,
                                t.tx * old.a + t.ty * old.c + old.tx,
                                t.tx * old.b + t.ty * old.d + old.ty};
}

void CGContextTranslateCTM(CGContextRef context, CGFloat tx, CGFloat ty) {
    CGContextConcatCTM(context, {1, 0, 0, 1, tx, ty});
}

void CGContextScaleCTM(CGContextRef context, CGFloat sx, CGFloat sy) {
    CGContextConcatCTM(context, {sx, 0, 0, sy, 0, 0});
}

void CGContextRotateCTM(CGContextRef context, CGFloat radians) {
    const double c = std::cos(radians);
    const double s = std::sin(radians);
    CGContextConcatCTM(context, {c, s, -s, c, 0, 0});
}

CGAffineTransform CGContextGetCTM(CGContextRef context) {
    return context ? context->state.transform : CGAffineTransform();
}

namespace {

void AddRect(cairo_t* cairo, CGRect rect) {
    cairo_rectangle(cairo, rect.origin.x, rect.origin.y, rect.size.width, rect.size.height);
}

} // namespace

void CGContextClipToRect(CGContextRef context, CGRect rect) {
    CGContextClipToRects(context, &rect, 1);
}

void CGContextClipToRects(CGContextRef context, const CGRect* rects, size_t count) {
    if (!context) return;
    const CGRect everything = CGContextGetClipBoundingBox(context);
    Drawing drawing(context, everything);
    if (!drawing) return; // nothing shows already
    for (size_t i = 0; i < count; ++i) {
        // Cutting to the visible part keeps huge rectangles within the range of cairo's
        // fixed-point coordinates.
        const CGRect part = CGRectIntersection(rects[i], drawing.Visible());
        if (CGRectIsEmpty(part)) continue;
        AddRect(drawing, part);
    }
    // One path holds all the rectangles, so the clip shrinks to their union. If none is left, the
    // path is empty and nothing shows from then on.
    cairo_clip(drawing);
}

CGRect CGContextGetClipBoundingBox(CGContextRef context) {
    if (!context) return {};
    const CGRect clip = context->DeviceClip();
    cairo_matrix_t inverse = context->DeviceMatrix();
    // A transform without an inverse, such as a scale by 0, gives an empty box as well.
    if (CGRectIsEmpty(clip) || cairo_matrix_invert(&inverse) != CAIRO_STATUS_SUCCESS) return {};
    return platform::quartz::BoundsOfTransformed(clip, inverse);
}

void CGContextSetRGBStrokeColor(CGContextRef context, CGFloat red, CGFloat green, CGFloat blue,
                                CGFloat alpha) {
    if (context) context->state.strokeColor = {red, green, blue, alpha};
}

void CGContextSetRGBFillColor(CGContextRef context, CGFloat red, CGFloat green, CGFloat blue,
                              CGFloat alpha) {
    if (context) context->state.fillColor = {red, green, blue, alpha};
}

void CGContextSetAlpha(CGContextRef context, CGFloat alpha) {
    if (context) context->state.alpha = alpha;
}

void CGContextSetLineWidth(CGContextRef context, CGFloat width) {
    if (context) context->state.lineWidth = width;
}

void CGContextSetShouldAntialias(CGContextRef context, bool antialias) {
    if (context) context->state.antialias = antialias;
}

namespace {

// Cuts the segment to the rectangle; false when nothing is left.
bool ClipSegment(CGPoint& from, CGPoint& to, CGRect rect) {
    const double dx = to.x - from.x;
    const double dy = to.y - from.y;
    // Points on the segment are from + t * (dx, dy), with t between 0 and 1. At each edge a
    // negative step means entering and raises first, a positive one means leaving and lowers last.
    // From x = -10 to 30 against a rectangle from 0 to 20, first is -10 / -40 = 0.25 and last is
    // 30 / 40 = 0.75, which leaves 0 to 20.
    const double steps[] = {-dx, dx, -dy, dy};
    const double room[] = {from.x - CGRectGetMinX(rect), CGRectGetMaxX(rect) - from.x,
                           from.y - CGRectGetMinY(rect), CGRectGetMaxY(rect) - from.y};
    double first = 0;
    double last = 1;
    for (int edge = 0; edge < 4; ++edge) {
        // A segment parallel to this edge and beyond it can never come inside.
        if (steps[edge] == 0 && room[edge] < 0) return false;
        if (steps[edge] < 0) first = std::max(first, room[edge] / steps[edge]);
        if (steps[edge] > 0) last = std::min(last, room[edge] / steps[edge]);
    }
    if (!(first <= last)) return false;
    // The end is moved first, as both lines need the old start.
    to = {from.x + last * dx, from.y + last * dy};
    from = {from.x + first * dx, from.y + first * dy};
    return true;
}

} // namespace

void CGContextStrokeLineSegments(CGContextRef context, const CGPoint* points, size_t count) {
    if (!context) return;
    const double reach = std::abs(context->state.lineWidth) + 1;
    // Points go in pairs, and an odd one at the end is ignored. Writing count - 1 instead would
    // wrap around for a count of 0.
    for (size_t i = 0; i + 1 < count; i += 2) {
        CGPoint from = points[i];
        CGPoint to = points[i + 1];
        const CGRect bounds = CGRectMake(std::min(from.x, to.x), std::min(from.y, to.y),
                                         std::abs(to.x - from.x), std::abs(to.y - from.y));
        // A level or upright line has bounds without area, which would count as empty; reach
        // widens them and makes room for the line's width.
        Drawing drawing(context, CGRectInset(bounds, -reach, -reach));
        // The cut lies reach beyond the visible part, so the new ends do not show.
        if (!drawing || !ClipSegment(from, to, CGRectInset(drawing.Visible(), -reach, -reach)))
            continue;
        drawing.SetColor(context->state.strokeColor);
        cairo_move_to(drawing, from.x, from.y);
        cairo_line_to(drawing, to.x, to.y);
        cairo_stroke(drawing);
    }
}

void CGContextStrokeRect(CGContextRef context, CGRect rect) {
    if (!context) return;
    // The level lines run on by half a width and the upright ones stop short by as much, so that
    // corners are filled but not painted twice with a translucent color. With a width of 2 on a
    // square from 0 to 10, the level lines go from -1 to 11 and the sides from 1 to 9.
    const double half = context->state.lineWidth / 2;
    const double left = CGRectGetMinX(rect), right = CGRectGetMaxX(rect);
    const double top = CGRectGetMinY(rect), bottom = CGRectGetMaxY(rect);
    const CGPoint corners[] = {{left - half, top},     {right + half, top},
                               {right, top + half},    {right, bottom - half},
                               {right + half, bottom}, {left - half, bottom},
                               {left, bottom - half},  {left, top + half}};
    CGContextStrokeLineSegments(context, corners, std::size(corners));
}

void CGContextFillRect(CGContextRef context, CGRect rect) {
    if (CGRectIsEmpty(rect)) return;
    // This is false for a null context too, so state is not read through one below.
    Drawing drawing(context, rect);
    if (!drawing) return;
    drawing.SetColor(context->state.fillColor);
    AddRect(drawing, drawing.Visible());
    cairo_fill(drawing);
}

void CGContextSetTextMatrix(CGContextRef context, CGAffineTransform matrix) {
    // This replaces the text position as well, which lies in tx and ty.
    if (context) context->textMatrix = matrix;
}

void CGContextSetTextPosition(CGContextRef context, CGFloat x, CGFloat y) {
    if (!context) return;
    context->textMatrix.tx = x;
    context->textMatrix.ty = y;
}

void CGContextBeginTransparencyLayer(CGContextRef context, CFDictionaryRef) {
    if (context) context->BeginLayer();
}

void CGContextEndTransparencyLayer(CGContextRef context) {
    if (context) context->EndLayer();
}

// Drawing reaches the pixels at once.
void CGContextFlush(CGContextRef) {}
