#pragma once

#include "foundation/Core/CCharString.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/Core/values/IValue.h"
#include "foundation/CoreUtilities/CCallbackHelper.h"
#include "graphics/drawers/C2DGraphicsBase.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/text/IFont.h"

#include <memory>
#include <optional>

namespace Vantor::Graphics {

/// What happens to a text wider than its drawer.
enum class EFitText { None, Truncate, Abbreviate };

/// Shows the current text of a value, which must outlive it. Takes the size of its text on the axes
/// that are sized automatically; both are at first. User-interface thread only, and the value must
/// notify on it.
class CTextDrawer : public C2DGraphicsBase {
public:
    using Text = Core::TIConstValue<const char*>;

    explicit CTextDrawer(const Text& text);

    void Draw(IDrawSurface& surface, const ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return hasTransparentBackground_; }

    const CTextOptions& GetTextOptions() const { return options_; }
    void SetTextOptions(const CTextOptions& options);
    const CColor& GetTextColor() const { return textColor_; }
    void SetTextColor(const CColor& color) { SetAndRedraw(textColor_, color); }
    void SetBackgroundColor(const CColor& color) { SetAndRedraw(backgroundColor_, color); }
    void SetTransparentBackground(bool isTransparent) {
        SetAndRedraw(hasTransparentBackground_, isTransparent);
    }
    void SetFitTextMode(EFitText mode);
    /// Keeps a clone.
    void SetFont(const IFont& font);
    void SetAutoSize(bool width, bool height);
    void SetAutoSize(bool both) { SetAutoSize(both, both); }

    Core::C2DSize MeasureText(int width, IDrawSurface* surface) const;
    void FitSizeToText();
    /// What the text came to when the size was last fitted to it, whatever size was set since.
    const Core::C2DSize& GetTextSize() const { return textSize_; }

private:
    void OnTextChanged();
    const char* GetShownText(const IDrawSurface& surface);
    Core::CCharString GetFittingText(const IDrawSurface& surface) const;

    const Text& text_;
    std::unique_ptr<IFont> font_;
    CTextOptions options_{true, false, EVerticalAlignment::Center, EHorizontalAlignment::Center};
    CColor textColor_;
    CColor backgroundColor_;
    bool hasTransparentBackground_ = false;
    bool hasAutoWidth_ = true;
    bool hasAutoHeight_ = true;
    Core::C2DSize textSize_;
    EFitText fitTextMode_ = EFitText::None;
    /// Kept from one drawing to the next, with the width that it was made for.
    Core::CCharString fittedText_;
    std::optional<int> fittedWidth_;
    Core::TCommand<CTextDrawer> textChanged_{this, &CTextDrawer::OnTextChanged};
    CoreUtilities::CCallbackHelper textConnection_{text_.GetValueChangedEvent(), &textChanged_};
};

} // namespace Vantor::Graphics
