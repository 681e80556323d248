#pragma once

#include "gui/osx/views/CWidget.h"

namespace Vantor::Graphics {
class IFont;
}

/// Is told of each choice of the user by three calls, in this order. They stop when one of them
/// destroys the list.
class IDropDownListEventsHandler {
public:
    virtual void OnSelectionBegin() = 0;
    virtual void OnSelectionChanged(int index) = 0;
    virtual void OnSelectionEnd() = 0;
    virtual ~IDropDownListEventsHandler() = default;
};

namespace Vantor::GUI::Widgets {

/// The platform's drop-down list. The items belong to the native list: they are added after each
/// creation, and before it the list is empty.
class CDropDownListWidgetBase : public CWidget {
public:
    ~CDropDownListWidgetBase() override;

    /// The platform needs no room made.
    int ReserveItems(int count) { return count; }
    /// Answers the item's index. Items may have the same title.
    int AddItem(const char* title);
    int GetItemCount() const;
    /// -1 when a native list has no selection.
    int GetSelectedIndex() const;
    /// The handler is not told.
    void SetSelectedIndex(int index);

    void SetFont(const Graphics::IFont& font);

protected:
    CDropDownListWidgetBase();

    virtual IDropDownListEventsHandler& GetEventsHandler() = 0;

    bool CreateNativeInWidget(IWidget* parent) override;

private:
    id GetNativeMenu() const;
    void OnItemSelected(int index);

    Core::TArgCommand<CDropDownListWidgetBase, int> selectionCommand_{
        this, &CDropDownListWidgetBase::OnItemSelected};
    const CNativeRef itemTarget_;
    std::unique_ptr<Graphics::IFont> font_;
};

} // namespace Vantor::GUI::Widgets
