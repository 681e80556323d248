#pragma once

#include "foundation/Core/TOwnership.h"
#include "gui/osx/views/CWidget.h"

namespace Vantor::GUI::Widgets {

/// Shows a part of one larger widget, at first its top left corner, and lets the user scroll. The
/// content and the scrollers are given after each creation.
class CScrollablePane : public CWidget {
public:
    /// A widget that has been created, usually in the pane, or null.
    void SetContent(IWidget* content, bool isOwned);

    /// How many pixels one step scrolls.
    void SetHorizontalLineScroll(int pixels);
    void SetVerticalLineScroll(int pixels);
    /// A scroller shows only while there is something to scroll.
    void SetHasHorizontalScroller(bool hasScroller);
    void SetHasVerticalScroller(bool hasScroller);

protected:
    bool CreateNativeInWidget(IWidget* parent) override;
    /// Prepares the view before the events target fills it.
    bool OnNativeCreate(const IWindowCreateEvent& event) override;

private:
    void UseFlippedClipView();
    void ApplyLineScrolls();

    int horizontalLineScroll_ = 1;
    int verticalLineScroll_ = 1;
    Core::TOwnership<IWidget> content_;
};

} // namespace Vantor::GUI::Widgets
