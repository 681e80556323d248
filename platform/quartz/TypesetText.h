#pragma once

#include "platform/quartz/Font.h"

#include <CoreGraphics/CGGeometry.h>
#include <cairo.h>

#include <memory>
#include <string>
#include <vector>

namespace platform::quartz {

// Letters of one face in one size.
struct GlyphRun {
    struct FaceDeleter {
        void operator()(cairo_font_face_t* face) const { cairo_font_face_destroy(face); }
    };
    std::unique_ptr<cairo_font_face_t, FaceDeleter> face;
    cairo_matrix_t size;
    std::vector<cairo_glyph_t> glyphs;
};

// One line of text in one font, laid out and measured. All coordinates start at the baseline's left
// end and grow downwards. An empty text has no size at all.
struct TypesetText {
    double width = 0;
    double ascent = 0;
    double descent = 0;
    double leading = 0;
    CGRect ink;
    CGRect underline;
    std::vector<GlyphRun> runs;
};

// Laying out costs far more than drawing, so what was used lately is kept. Any thread may ask.
std::shared_ptr<const TypesetText> Typeset(const std::string& text, const CTFont& font);

} // namespace platform::quartz
