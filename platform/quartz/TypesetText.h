#pragma once

#include "platform/quartz/Font.h"
#include <CoreGraphics/CGGeometry.h>
#include <cairo.h>
#include <memory>
#include <string>

namespace platform::quartz {

// One line of text in one font, measured and turned into outlines. All coordinates start at the
// baseline's left end and grow downwards.
struct TypesetText {
    TypesetText() = default;
    ~TypesetText() { cairo_path_destroy(outlines); }
    TypesetText(const TypesetText&) = delete;
    TypesetText& operator=(const TypesetText&) = delete;

    double width = 0;
    double ascent = 0;
    double descent = 0;
    double leading = 0;
    CGRect ink;
    CGRect underline;
    cairo_path_t* outlines = nullptr; // null for an empty text
};

// Laying out costs far more than drawing, so what was used lately is kept. Any thread may ask.
std::shared_ptr<const TypesetText> Typeset(const std::string& text, const CTFont& font);

} // namespace platform::quartz
