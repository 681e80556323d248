#pragma once

#include "gui/osx/views/CWidget.h"

namespace Vantor::GUI::Widgets {

/// Shows one of several pages, which the user chooses by their labels. The pages are not owned, and
/// are added after each creation.
class CTabWidget : public CWidget {
public:
    CTabWidget();
    ~CTabWidget() override;

    /// Creates the page unless it has been. The first one is selected.
    void AddTab(ICreatableWidget* page, const char* label);
    /// The pages lose their views; the selected index stays.
    void RemoveAllTabs();

    /// An index without a tab changes nothing on the screen.
    void SetSelectedIndex(int index);
    /// Without tabs, what it was last; at first -1.
    int GetSelectedIndex() const { return selectedIndex_; }

protected:
    bool CreateNativeInWidget(IWidget* parent) override;
    /// Prepares the view before the events target adds pages.
    bool OnNativeCreate(const IWindowCreateEvent& event) override;

private:
    int GetTabCount() const;
    void OnTabSelected(int index) { selectedIndex_ = index; }

    int selectedIndex_ = -1;
    Core::TArgCommand<CTabWidget, int> selectionCommand_{this, &CTabWidget::OnTabSelected};
    const CNativeRef delegate_;
};

} // namespace Vantor::GUI::Widgets
