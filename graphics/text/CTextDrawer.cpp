/*
 * Draws a text and, on the axes that are sized automatically, sizes the drawer to it. A change of
 * text, font or options goes through OnTextChanged, which discards the shortened text, asks for a
 * redraw and measures again. Shortening waits until Draw, since it measures on the surface drawn
 * to, and its result is kept until the width, mode, font, options or text changes.
 */
#include "graphics/text/CTextDrawer.h"

#include "graphics/surfaces/CDrawSurface.h"
#include "graphics/text/CFont.h"
#include "graphics/text/TextFitting.h"

#include <utility>

namespace Vantor::Graphics {

CTextDrawer::CTextDrawer(const Text& text) : text_(text), font_(GetDefaultFont().Clone()) {
    FitSizeToText();
}

void CTextDrawer::Draw(IDrawSurface& surface, const ISimple2DRegion*) {
    surface.SaveState();
    surface.SetPenColor(textColor_);
    surface.SetTransparentTextBackground(hasTransparentBackground_);
    // The font is set before GetShownText runs, because GetTextSize is given no font and measures
    // on this surface.
    surface.SetFont(*font_);
    if (!hasTransparentBackground_) {
        surface.SetFillColor(backgroundColor_);
        surface.FillRectangle(GetArea());
    }
    surface.DrawTextInRect(GetShownText(surface), GetArea(), options_);
    surface.RestoreState();
}

const char* CTextDrawer::GetShownText(const IDrawSurface& surface) {
    if (fitTextMode_ == EFitText::None) return Core::OrEmpty(text_.GetValue());
    const int width = GetSize().GetWidth();
    // An empty fittedWidth_ is unequal to every width, so a reset forces a new fitting. The
    // exchange notes the new width in the same step.
    if (std::exchange(fittedWidth_, width) != width) fittedText_ = GetFittingText(surface);
    return fittedText_;
}

// The longest text that fits. Each length leaves out what the next longer one does and more, so it
// is found by halving: even a very long text is measured a few times only.
Core::CCharString CTextDrawer::GetFittingText(const IDrawSurface& surface) const {
    const Core::CCharString text = text_.GetValue();
    const int width = GetSize().GetWidth();
    const auto fits = [&](const char* candidate) {
        return surface.GetTextSize(candidate).GetWidth() <= width;
    };
    if (fits(text)) return text;

    const auto shorten = fitTextMode_ == EFitText::Truncate ? TruncateText : AbbreviateText;
    Core::CCharString best;
    int shortest = 0;
    int longest = text.GetLength() - 1;
    while (shortest < longest) {
        // shortest is a length known to fit, or 0 for the empty text, and longest + 1 is too long.
        // Rounding up matters: between 3 and 4 it tries 4, whereas trying 3 again would never end.
        const int length = longest - (longest - shortest) / 2;
        const Core::CCharString candidate = shorten(text, length);
        if (fits(candidate)) {
            best = candidate;
            shortest = length;
        } else {
            longest = length - 1;
        }
    }
    return best;
}

void CTextDrawer::SetFitTextMode(EFitText mode) {
    fittedWidth_.reset();
    SetAndRedraw(fitTextMode_, mode);
}

void CTextDrawer::OnTextChanged() {
    fittedWidth_.reset();
    RedrawAll();
    FitSizeToText();
}

void CTextDrawer::SetTextOptions(const CTextOptions& options) {
    options_ = options;
    OnTextChanged();
}

void CTextDrawer::SetFont(const IFont& font) {
    font_ = font.Clone();
    OnTextChanged();
}

void CTextDrawer::SetAutoSize(bool width, bool height) {
    if (width == hasAutoWidth_ && height == hasAutoHeight_) return;
    hasAutoWidth_ = width;
    hasAutoHeight_ = height;
    FitSizeToText();
}

Core::C2DSize CTextDrawer::MeasureText(int width, IDrawSurface* surface) const {
    return Graphics::MeasureText(text_.GetValue(), options_, width, font_.get(), surface);
}

void CTextDrawer::FitSizeToText() {
    if (!hasAutoWidth_ && !hasAutoHeight_) return;
    Core::C2DSize size = GetSize();
    // With only the height automatic, a drawer of 200 by 30 whose text measures 180 by 45 becomes
    // 200 by 45.
    textSize_ = MeasureText(hasAutoWidth_ ? 0 : size.GetWidth(), nullptr);
    if (hasAutoWidth_) size.SetWidth(textSize_.GetWidth());
    if (hasAutoHeight_) size.SetHeight(textSize_.GetHeight());
    SetSize(size);
}

} // namespace Vantor::Graphics
