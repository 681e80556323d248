/*
 * Lays blocks out on PDF pages with Pango and Cairo. CPages keeps a cursor, y_, on the current
 * page: a block is set first to learn its height, MakeRoom begins a new page when that height no
 * longer fits, and then the block is drawn at the cursor, which moves on. A footer is drawn as its
 * page ends, so Finish has to be the last call: it closes the page still open and finds out
 * whether the file was written.
 */
#include "tools/manual/WritePdf.h"

#include <cairo-pdf.h>
#include <pango/pangocairo.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace Manual {

namespace {

// In points.
constexpr double kPageWidth = 595;
constexpr double kPageHeight = 842;
constexpr double kMargin = 62;
constexpr double kTextWidth = kPageWidth - 2 * kMargin;
constexpr double kTermWidth = 112;
constexpr double kGap = 7;
constexpr double kRoomBehindHeading = 70;

struct CStyle {
    const char* font;
    unsigned color;
};

// With "px" Pango takes a size in units of the surface, here points, and not by a screen
// resolution.
constexpr CStyle kTitle = {"Liberation Sans Bold 28px", 0x14171C};
constexpr CStyle kHeading = {"Liberation Sans Bold 15px", 0xB8650A};
constexpr CStyle kBody = {"Liberation Sans 10px", 0x23272E};
constexpr CStyle kTerm = {"Liberation Sans Bold 10px", 0x23272E};
constexpr CStyle kCode = {"Liberation Mono 9px", 0x23272E};
constexpr CStyle kFooter = {"Liberation Sans 8px", 0x808894};
constexpr unsigned kRuleColor = 0xDDE0E5;

using CSurface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

struct CText {
    double GetHeight() const {
        int height = 0;
        pango_layout_get_size(layout.get(), nullptr, &height);
        return pango_units_to_double(height);
    }

    std::unique_ptr<PangoLayout, decltype(&g_object_unref)> layout;
    unsigned color;
};

/// Fills the pages from the top; a block is never split.
class CPages {
public:
    CPages(const std::filesystem::path& file, std::filesystem::path picturesFolder)
        : surface_(cairo_pdf_surface_create(file.c_str(), kPageWidth, kPageHeight),
                   cairo_surface_destroy),
          context_(cairo_create(surface_.get()), cairo_destroy),
          picturesFolder_(std::move(picturesFolder)) {}

    void Add(const CBlock& block) {
        const bool endsList = isInList_ && block.kind != EBlock::kTerm;
        if (endsList) y_ += kGap;
        isInList_ = block.kind == EBlock::kTerm;
        switch (block.kind) {
        case EBlock::kTitle:
            title_ = block.text;
            cairo_pdf_surface_set_metadata(surface_.get(), CAIRO_PDF_METADATA_TITLE,
                                           title_.c_str());
            return AddText(block.text, kTitle);
        case EBlock::kHeading:
            // Added before MakeRoom, so that a new page drops it. The heading asks for more room
            // than it fills, or it could stand alone at the foot of a page.
            y_ += 2 * kGap;
            MakeRoom(kRoomBehindHeading);
            return AddText(block.text, kHeading);
        case EBlock::kParagraph:
            return AddText(block.text, kBody);
        case EBlock::kTerm:
            return AddTerm(block);
        case EBlock::kCode:
            return AddText(block.text, kCode, 2 * kGap);
        case EBlock::kPicture:
            return AddPicture(picturesFolder_ / block.text);
        }
    }

    bool Finish() {
        EndPage();
        // Writes out the rest of the file, which can still fail, so the status is read after it.
        cairo_surface_finish(surface_.get());
        return cairo_surface_status(surface_.get()) == CAIRO_STATUS_SUCCESS;
    }

private:
    void AddText(const std::string& markup, CStyle style, double indent = 0) {
        const CText text = Set(markup, style, kTextWidth - indent);
        MakeRoom(text.GetHeight());
        Show(text, kMargin + indent, y_);
        y_ += text.GetHeight() + kGap;
    }

    void AddTerm(const CBlock& block) {
        const CText term = Set(block.term, kTerm, kTermWidth - kGap);
        const CText text = Set(block.text, kBody, kTextWidth - kTermWidth);
        // The row is as high as its taller column; half of the gap goes above the words and half
        // below.
        const double height = std::max(term.GetHeight(), text.GetHeight()) + kGap;
        MakeRoom(height);
        UseColor(kRuleColor);
        cairo_rectangle(context_.get(), kMargin, y_, kTextWidth, 0.5);
        cairo_fill(context_.get());
        Show(term, kMargin, y_ + kGap / 2);
        Show(text, kMargin + kTermWidth, y_ + kGap / 2);
        y_ += height;
    }

    void AddPicture(const std::filesystem::path& file) {
        const CSurface picture(cairo_image_surface_create_from_png(file.c_str()),
                               cairo_surface_destroy);
        // For a file it cannot read Cairo returns a surface with an error status, not null.
        if (cairo_surface_status(picture.get()) != CAIRO_STATUS_SUCCESS)
            throw std::runtime_error("cannot read " + file.string());
        // A picture 942 wide and 600 high gets the scale 471 / 942 = 0.5 and takes 300 + 14 of the
        // page.
        const double scale = kTextWidth / cairo_image_surface_get_width(picture.get());
        const double height = scale * cairo_image_surface_get_height(picture.get()) + 2 * kGap;
        MakeRoom(height);
        // Without this and the restore below, later text would be moved and scaled as well.
        cairo_save(context_.get());
        cairo_translate(context_.get(), kMargin, y_ + kGap / 2);
        cairo_scale(context_.get(), scale, scale);
        cairo_set_source_surface(context_.get(), picture.get(), 0, 0);
        cairo_paint(context_.get());
        cairo_restore(context_.get());
        y_ += height;
    }

    void MakeRoom(double height) {
        // The limit is 842 - 62 = 780. As a fresh page begins at 62, a block must be no higher
        // than 718.
        if (y_ + height > kPageHeight - kMargin) EndPage();
    }

    void EndPage() {
        // Pages count from 1. The title is markup already, as Set wants it, and is empty until a
        // title block has come.
        const CText footer = Set(title_ + "  ·  " + std::to_string(++page_), kFooter, kTextWidth);
        pango_layout_set_alignment(footer.layout.get(), PANGO_ALIGN_RIGHT);
        Show(footer, kMargin, kPageHeight - 0.7 * kMargin);
        cairo_show_page(context_.get());
        y_ = kMargin;
    }

    CText Set(const std::string& markup, CStyle style, double width) const {
        CText text = {{pango_cairo_create_layout(context_.get()), g_object_unref}, style.color};
        PangoLayout* layout = text.layout.get();
        // Letters at whole points would stand unevenly at these sizes.
        pango_context_set_round_glyph_positions(pango_layout_get_context(layout), false);
        PangoFontDescription* font = pango_font_description_from_string(style.font);
        pango_layout_set_font_description(layout, font);
        pango_font_description_free(font);
        pango_layout_set_width(layout, pango_units_from_double(width));
        pango_layout_set_spacing(layout, pango_units_from_double(2.5));
        pango_layout_set_markup(layout, markup.c_str(), -1);
        return text;
    }

    void Show(const CText& text, double x, double y) {
        UseColor(text.color);
        // The point is the upper left corner of the layout, not a baseline, so y_ plus the height
        // is where the next block may begin.
        cairo_move_to(context_.get(), x, y);
        pango_cairo_show_layout(context_.get(), text.layout.get());
    }

    void UseColor(unsigned rgb) {
        cairo_set_source_rgb(context_.get(), (rgb >> 16) / 255.0, (rgb >> 8 & 0xFF) / 255.0,
                             (rgb & 0xFF) / 255.0);
    }

    // Stands before context_, as members are made in this order and the context is created from
    // the surface.
    const CSurface surface_;
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context_;
    const std::filesystem::path picturesFolder_;
    std::string title_;
    int page_ = 0;
    double y_ = kMargin;
    bool isInList_ = false;
};

} // namespace

void WritePdf(const std::vector<CBlock>& blocks, const std::filesystem::path& picturesFolder,
              const std::filesystem::path& file) {
    CPages pages(file, picturesFolder);
    for (const CBlock& block : blocks)
        pages.Add(block);
    // Cairo keeps an error as a status instead of throwing, so a path that cannot be written shows
    // here and not when CPages is made.
    if (!pages.Finish()) throw std::runtime_error("cannot write " + file.string());
}

} // namespace Manual
