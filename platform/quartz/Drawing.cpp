/*
 * Wraps a cairo operation on a context. The constructor finds the pixels that an area touches
 * within the clip, gives cairo the transform and line settings, and converts those pixels if the
 * format needs it; the destructor converts them back. When nothing can show, the object has no
 * cairo context, so callers must test it before drawing, and keep it until their last cairo call.
 */
#include "platform/quartz/Drawing.h"

#include <algorithm>
#include <cmath>

namespace platform::quartz {

namespace {

bool IsFinite(CGRect rect) {
    return std::isfinite(rect.origin.x) && std::isfinite(rect.origin.y) &&
           std::isfinite(rect.size.width) && std::isfinite(rect.size.height);
}

} // namespace

CGRect BoundsOfTransformed(CGRect rect, const cairo_matrix_t& matrix) {
    // Starts inside out, so that the first corner sets every side. A rotation can make any corner
    // the outermost, so all four are tried.
    double left = INFINITY, top = INFINITY, right = -INFINITY, bottom = -INFINITY;
    for (int corner = 0; corner < 4; ++corner) {
        double x = corner & 1 ? CGRectGetMaxX(rect) : CGRectGetMinX(rect);
        double y = corner & 2 ? CGRectGetMaxY(rect) : CGRectGetMinY(rect);
        cairo_matrix_transform_point(&matrix, &x, &y);
        left = std::min(left, x);
        top = std::min(top, y);
        right = std::max(right, x);
        bottom = std::max(bottom, y);
    }
    return CGRectMake(left, top, right - left, bottom - top);
}

Drawing::Drawing(CGContext* context, CGRect area) : context_(context) {
    if (!context || !IsFinite(area)) return;
    const cairo_matrix_t matrix = context->DeviceMatrix();
    cairo_matrix_t inverse = matrix;
    if (cairo_matrix_invert(&inverse) != CAIRO_STATUS_SUCCESS) return;

    const CGRect touched =
        CGRectIntersection(BoundsOfTransformed(area, matrix), context->DeviceClip());
    if (CGRectIsEmpty(touched)) return;
    // Rounded outwards, so that partly covered pixels count: 2.3 to 4.1 becomes 2 to 5.
    left_ = static_cast<int>(std::floor(CGRectGetMinX(touched)));
    top_ = static_cast<int>(std::floor(CGRectGetMinY(touched)));
    right_ = static_cast<int>(std::ceil(CGRectGetMaxX(touched)));
    bottom_ = static_cast<int>(std::ceil(CGRectGetMaxY(touched)));

    // One pixel more, so that an edge outside the clip does not become one inside it.
    visible_ = CGRectIntersection(area, BoundsOfTransformed(CGRectInset(touched, -1, -1), inverse));

    cairo_ = context->cairo_;
    cairo_set_matrix(cairo_, &matrix);
    cairo_set_antialias(cairo_,
                        context->state.antialias ? CAIRO_ANTIALIAS_DEFAULT : CAIRO_ANTIALIAS_NONE);
    cairo_set_line_width(cairo_, context->state.lineWidth);
    Convert(Direction::ToCairo);
    // The memory may have changed without cairo, by the conversion above or by the pixels' owner.
    cairo_surface_mark_dirty(context->surface_);
}

Drawing::~Drawing() {
    if (!cairo_) return;
    // Cairo may still hold back drawing, which must be in memory before it is converted.
    cairo_surface_flush(context_->surface_);
    Convert(Direction::Back);
}

void Drawing::SetColor(const RGBA& color) {
    cairo_set_source_rgba(cairo_, color.red, color.green, color.blue,
                          color.alpha * context_->state.alpha);
}

void Drawing::Convert(Direction direction) const {
    // A layer is drawn beside the pixels.
    if (!context_->converted_ || context_->openLayers_ > 0) return;
    const size_t width = static_cast<size_t>(context_->pixels.width);
    // The buffer has the whole picture's layout: at a width of 10, row 2 and column 3 are at 2 *
    // 10 + 3 = 23.
    uint32_t* first = context_->converted_.get() + static_cast<size_t>(top_) * width + left_;
    const PixelBuffer part = context_->pixels.Part(left_, top_, right_ - left_, bottom_ - top_);
    if (direction == Direction::Back) {
        part.Write(first, width);
    } else {
        part.Read(first, width);
    }
}

} // namespace platform::quartz
