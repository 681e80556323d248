/*
 * Typesets an attributed string into a line, measures it and draws it into a context. Font, colour
 * and underline are read from the string's attributes once, when the line is created; measuring
 * and drawing then use the stored result. The typeset text has its origin on the baseline with y
 * growing downwards, while callers see y growing upwards, so both the bounds and the drawing
 * matrix turn it over.
 */
#include "platform/corefoundation/String.h"
#include "platform/quartz/Color.h"
#include "platform/quartz/Drawing.h"
#include "platform/quartz/TypesetText.h"

#include <CoreFoundation/CFNumber.h>
#include <CoreText/CoreText.h>

#include <cmath>
#include <optional>

using platform::quartz::Drawing;
using platform::quartz::GlyphRun;
using platform::quartz::TypesetText;

const CFStringRef kCTFontAttributeName = CFSTR("NSFont");
const CFStringRef kCTForegroundColorAttributeName = CFSTR("CTForegroundColor");
const CFStringRef kCTUnderlineStyleAttributeName = CFSTR("NSUnderline");

struct CTLine : platform::Object {
    static constexpr const char* ClassName = "CTLine";
    using Super = platform::Object;

    // Set right after the line is created; the functions below use it without a check.
    std::shared_ptr<const TypesetText> text;
    std::optional<platform::quartz::RGBA> color; // none: the context's fill colour
    bool isUnderlined = false;
};

CTLineRef CTLineCreateWithAttributedString(CFAttributedStringRef string) {
    if (!string) return nullptr;
    const CFDictionaryRef attributes = CFAttributedStringGetAttributes(string);
    const auto attribute = [attributes](CFStringRef name) {
        return attributes ? const_cast<void*>(CFDictionaryGetValue(attributes, name)) : nullptr;
    };

    // The dictionary keeps its own reference to the font, so this one is an additional one. The
    // font made below is already ours and is adopted instead.
    platform::Ref<CTFont> font = static_cast<CTFont*>(attribute(kCTFontAttributeName));
    if (!font) font = platform::Ref<CTFont>::Adopt(CTFontCreateWithName(nullptr, 0, nullptr));

    CTLine* line = platform::Create<CTLine>();
    line->text = platform::quartz::Typeset(platform::TextOf(CFAttributedStringGetString(string)),
                                           *font.Get());
    if (const auto* color = static_cast<CGColor*>(attribute(kCTForegroundColorAttributeName)))
        line->color = color->value;
    if (const auto* style = static_cast<CFNumberRef>(attribute(kCTUnderlineStyleAttributeName))) {
        int value = kCTUnderlineStyleNone;
        CFNumberGetValue(style, kCFNumberIntType, &value);
        // Every style but none gives the same single bar.
        line->isUnderlined = value != kCTUnderlineStyleNone;
    }
    return line;
}

double CTLineGetTypographicBounds(CTLineRef line, CGFloat* ascent, CGFloat* descent,
                                  CGFloat* leading) {
    // A null line is measured like a text that was never typeset.
    static const TypesetText nothing;
    const TypesetText& text = line ? *line->text : nothing;
    if (ascent) *ascent = text.ascent;
    if (descent) *descent = text.descent;
    if (leading) *leading = text.leading;
    return text.width;
}

CGRect CTLineGetImageBounds(CTLineRef line, CGContextRef) {
    if (!line) return {};
    const CGRect& ink = line->text->ink;
    // The lower edge of the ink becomes the origin: ink from y -10 to 3 has its origin at -3 and
    // reaches up to 10.
    return CGRectMake(ink.origin.x, -CGRectGetMaxY(ink), ink.size.width, ink.size.height);
}

namespace {

// Upright letters stand on a whole row of pixels, or their feet would blur.
void PutBaselineOnPixels(cairo_t* cairo) {
    cairo_matrix_t matrix;
    cairo_get_matrix(cairo, &matrix);
    // Only the offset is rounded, so size and spacing stay the same: a baseline at 20.4 moves to
    // 20. Text turned by a quarter has its baseline along a column, so there x is rounded; at
    // other angles nothing is.
    if (matrix.xy == 0 && matrix.yx == 0) matrix.y0 = std::round(matrix.y0);
    if (matrix.xx == 0 && matrix.yy == 0) matrix.x0 = std::round(matrix.x0);
    cairo_set_matrix(cairo, &matrix);
}

// The same on every machine: the user's settings for other programs have no say.
cairo_font_options_t* CreateOptions(cairo_antialias_t antialias, cairo_hint_style_t hinting) {
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, antialias);
    cairo_font_options_set_hint_style(options, hinting);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    return options;
}

// Small letters are sharp where the fonts' own instructions put them on whole rows. Smooth ones are
// drawn as a path, since cairo would move each to a whole column as well and make the gaps uneven.
void DrawGlyphs(cairo_t* cairo, const GlyphRun& run, bool smooth) {
    cairo_font_options_t* options =
        smooth ? CreateOptions(CAIRO_ANTIALIAS_GRAY, CAIRO_HINT_STYLE_MEDIUM)
               : CreateOptions(CAIRO_ANTIALIAS_NONE, CAIRO_HINT_STYLE_FULL);
    cairo_set_font_face(cairo, run.face.get());
    cairo_set_font_matrix(cairo, &run.size);
    cairo_set_font_options(cairo, options);
    // Cairo has taken a copy of the options.
    cairo_font_options_destroy(options);
    // The two differ in when they paint: cairo_show_glyphs does so at once, while cairo_glyph_path
    // just adds outlines to the current path, which CTLineDraw fills at the end.
    const auto draw = smooth ? cairo_glyph_path : cairo_show_glyphs;
    draw(cairo, run.glyphs.data(), static_cast<int>(run.glyphs.size()));
}

} // namespace

void CTLineDraw(CTLineRef line, CGContextRef context) {
    if (!line || !context || line->text->runs.empty()) return;
    const TypesetText& text = *line->text;

    // Letters stand upright where y grows upwards.
    const CGAffineTransform& t = context->textMatrix;
    // This is the text matrix applied after y has been negated, hence the minus signs on c and d.
    // With an identity text matrix, a point 10 above the baseline, at y -10, lands at y 10.
    const cairo_matrix_t toUser{t.a, t.b, -t.c, -t.d, t.tx, t.ty};
    // The inverse itself is not needed. A matrix without one, such as a scale of zero, would put
    // the cairo context into an error state when applied.
    cairo_matrix_t inverse = toUser;
    if (cairo_matrix_invert(&inverse) != CAIRO_STATUS_SUCCESS) return;

    CGRect area = text.ink;
    if (line->isUnderlined) area = CGRectUnion(area, text.underline);
    // The margin of 2 on each side leaves room for hinting and the rounded baseline, which can
    // move letters a little beyond their ink.
    Drawing drawing(context,
                    platform::quartz::BoundsOfTransformed(CGRectInset(area, -2, -2), toUser));
    if (!drawing) return;
    drawing.SetColor(line->color.value_or(context->state.fillColor));
    cairo_transform(drawing, &toUser);
    // This must follow the transform, because only then is the matrix's offset the start of the
    // baseline.
    PutBaselineOnPixels(drawing);
    for (const GlyphRun& run : text.runs)
        DrawGlyphs(drawing, run, context->state.antialias);
    if (line->isUnderlined) {
        cairo_rectangle(drawing, text.underline.origin.x, text.underline.origin.y,
                        text.underline.size.width, text.underline.size.height);
    }
    // Fills the underline and, for smooth text, the outlines gathered from all runs.
    cairo_fill(drawing);
}
