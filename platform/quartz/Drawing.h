#pragma once

#include "platform/quartz/Context.h"

namespace platform::quartz {

// The bounds of the transformed rectangle.
CGRect BoundsOfTransformed(CGRect rect, const cairo_matrix_t& matrix);

// One drawing operation: prepares cairo's matrix and the pixels at the start and gives the pixels
// back at the end. Every operation goes through it, because it keeps from cairo the numbers that
// cairo cannot take: after a single one of them a cairo context draws nothing any more.
class Drawing {
public:
    // The area, in user space, is all that the operation may touch.
    Drawing(CGContext* context, CGRect area);
    ~Drawing();
    Drawing(const Drawing&) = delete;
    Drawing& operator=(const Drawing&) = delete;

    // False when nothing would show.
    explicit operator bool() const { return cairo_; }
    operator cairo_t*() const { return cairo_; }

    // The part of the area that can show, in user space: what is drawn must be cut to it.
    CGRect Visible() const { return visible_; }

    void SetColor(const RGBA& color);

private:
    // For layouts that cairo lacks: the touched pixels, converted for cairo and back.
    enum class Direction { ToCairo, Back };
    void Convert(Direction direction) const;

    CGContext* const context_;
    cairo_t* cairo_ = nullptr;
    CGRect visible_;
    int left_ = 0, top_ = 0, right_ = 0, bottom_ = 0; // the pixels touched
};

} // namespace platform::quartz
