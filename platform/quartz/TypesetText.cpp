#include "platform/quartz/TypesetText.h"

#include "platform/corefoundation/HostSignals.h"
#include "platform/corefoundation/String.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>

#include <algorithm>
#include <mutex>
#include <unordered_map>

namespace platform::quartz {

namespace {

struct ObjectDeleter {
    void operator()(void* object) const { g_object_unref(object); }
};

constexpr double kUnit = 1.0 / PANGO_SCALE;

CGRect ToRect(const PangoRectangle& r) {
    return CGRectMake(r.x * kUnit, r.y * kUnit, r.width * kUnit, r.height * kUnit);
}

// Letters keep their true widths, so that a text measures the same at every scale and angle.
std::unique_ptr<PangoContext, ObjectDeleter> CreateTextContext(PangoFontMap* fonts) {
    std::unique_ptr<PangoContext, ObjectDeleter> context(pango_font_map_create_context(fonts));
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    pango_cairo_context_set_font_options(context.get(), options);
    cairo_font_options_destroy(options);
    pango_context_set_round_glyph_positions(context.get(), FALSE);
    return context;
}

// They are searched on a thread of their own.
PangoFontMap* CreateFonts() {
    const LeaveSignalsToHost signals;
    return pango_cairo_font_map_new();
}

PangoFontDescription* CreateDescription(const CTFont& font) {
    PangoFontDescription* description = pango_font_description_new();
    pango_font_description_set_family(description, font.family.c_str());
    pango_font_description_set_absolute_size(description, font.size * PANGO_SCALE);
    if (font.traits & kCTFontBoldTrait)
        pango_font_description_set_weight(description, PANGO_WEIGHT_BOLD);
    if (font.traits & kCTFontItalicTrait)
        pango_font_description_set_style(description, PANGO_STYLE_ITALIC);
    return description;
}

// A line has no breaks: they take the place of a space. It ends far beyond the edge of any screen.
std::string MakeLine(const std::string& text) {
    constexpr size_t kLongest = 4096;
    size_t length = std::min(text.size(), kLongest);
    while (length < text.size() && IsInsideCharacter(text[length]))
        --length; // not inside a letter
    std::string line = text.substr(0, length);
    std::replace_if(
        line.begin(), line.end(), [](char c) { return c == '\n' || c == '\r'; }, ' ');
    return line;
}

std::vector<GlyphRun> CopyGlyphs(PangoLayoutLine* line) {
    std::vector<GlyphRun> runs;
    double x = 0;
    for (GSList* item = line->runs; item; item = item->next) {
        const auto* run = static_cast<PangoGlyphItem*>(item->data);
        cairo_scaled_font_t* font =
            pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(run->item->analysis.font));
        GlyphRun& copy = runs.emplace_back();
        copy.face.reset(cairo_font_face_reference(cairo_scaled_font_get_font_face(font)));
        cairo_scaled_font_get_font_matrix(font, &copy.size);
        for (int i = 0; i < run->glyphs->num_glyphs; ++i) {
            const PangoGlyphInfo& info = run->glyphs->glyphs[i];
            constexpr unsigned long kMissingLetter = 0;
            if (info.glyph != PANGO_GLYPH_EMPTY) {
                copy.glyphs.push_back(
                    {info.glyph & PANGO_GLYPH_UNKNOWN_FLAG ? kMissingLetter : info.glyph,
                     x + info.geometry.x_offset * kUnit, info.geometry.y_offset * kUnit});
            }
            x += info.geometry.width * kUnit;
        }
    }
    return runs;
}

// Without one, the library lays texts out with fonts that are null.
bool HasAnyFont() {
    const FcFontSet* installed = FcConfigGetFonts(nullptr, FcSetSystem);
    return installed && installed->nfont > 0;
}

std::shared_ptr<const TypesetText> LayOut(const std::string& line, const CTFont& font,
                                          PangoFontMap* fonts) {
    auto typeset = std::make_shared<TypesetText>();
    if (line.empty() || !HasAnyFont()) return typeset;

    const auto context = CreateTextContext(fonts);
    PangoFontDescription* description = CreateDescription(font);
    const std::unique_ptr<PangoLayout, ObjectDeleter> layout(pango_layout_new(context.get()));
    pango_layout_set_font_description(layout.get(), description);
    pango_layout_set_single_paragraph_mode(layout.get(), TRUE);
    pango_layout_set_text(layout.get(), line.data(), static_cast<int>(line.size()));

    PangoLayoutLine* first = pango_layout_get_line_readonly(layout.get(), 0);
    PangoRectangle ink, logical;
    pango_layout_line_get_extents(first, &ink, &logical);
    const CGRect box = ToRect(logical);
    typeset->width = box.size.width;
    typeset->ascent = -box.origin.y;
    typeset->descent = CGRectGetMaxY(box);
    typeset->ink = ToRect(ink);
    typeset->runs = CopyGlyphs(first);

    PangoFontMetrics* metrics = pango_context_get_metrics(context.get(), description, nullptr);
    typeset->leading = std::max(0.0, pango_font_metrics_get_height(metrics) * kUnit -
                                         typeset->ascent - typeset->descent);
    typeset->underline =
        CGRectMake(0, -pango_font_metrics_get_underline_position(metrics) * kUnit, typeset->width,
                   std::max(1.0, pango_font_metrics_get_underline_thickness(metrics) * kUnit));
    pango_font_metrics_unref(metrics);
    pango_font_description_free(description);
    return typeset;
}

// Keeps the texts that were used lately. When the recent ones are many enough, they become the
// older ones; those that were older already, and not asked for since, are forgotten.
class Cache {
public:
    std::shared_ptr<const TypesetText> Get(const std::string& line, const CTFont& font) {
        const std::string key = font.family + '\0' + std::to_string(font.size) + '\0' +
                                std::to_string(font.traits) + '\0' + line;
        const std::lock_guard lock(mutex_);
        if (const auto found = recent_.find(key); found != recent_.end()) return found->second;
        const auto found = older_.find(key);
        auto typeset = found != older_.end() ? found->second : LayOut(line, font, fonts_.get());
        if (recent_.size() >= kMostRecent) {
            older_ = std::move(recent_);
            recent_.clear();
        }
        recent_.emplace(key, typeset);
        return typeset;
    }

private:
    static constexpr size_t kMostRecent = 256;

    std::mutex mutex_;
    const std::unique_ptr<PangoFontMap, ObjectDeleter> fonts_{CreateFonts()};
    std::unordered_map<std::string, std::shared_ptr<const TypesetText>> recent_;
    std::unordered_map<std::string, std::shared_ptr<const TypesetText>> older_;
};

} // namespace

std::shared_ptr<const TypesetText> Typeset(const std::string& text, const CTFont& font) {
    static Cache cache;
    return cache.Get(MakeLine(text), font);
}

} // namespace platform::quartz
