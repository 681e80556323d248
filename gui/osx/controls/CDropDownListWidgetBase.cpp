/*
 * Offers a choice from a native pop-up button, whose menu holds the items and the selection; the
 * font is kept here too. Items get itemTarget_ as their target, and a choice made by the user
 * reaches OnItemSelected, which updates the button before it tells the events handler.
 */
#include "gui/osx/controls/CDropDownListWidgetBase.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/controls/ControlFont.h"
#include "gui/osx/menus/MenuItemTarget.h"

namespace Vantor::GUI::Widgets {

CDropDownListWidgetBase::CDropDownListWidgetBase()
    : itemTarget_(CreateMenuItemTarget(&selectionCommand_, nil)) {
    SetSize({80, 25});
    SetCanBecomeKeyView(true);
}

CDropDownListWidgetBase::~CDropDownListWidgetBase() = default;

bool CDropDownListWidgetBase::CreateNativeInWidget(IWidget* parent) {
    if (!CreateNativeControl(parent, "NSPopUpButton", "CDropDownListWidgetBase")) return false;
    SendMessage(GetNativeHandle(), "setPullsDown:", NO);
    // Otherwise the menu itself would decide which items are enabled.
    SendMessage(GetNativeHandle(), "setAutoenablesItems:", NO);
    // A font set earlier is applied again to each new native control.
    SetNativeControlFont(GetNativeHandle(), font_.get());
    SetMenuOfItemTarget(itemTarget_.Get(), GetNativeMenu());
    return true;
}

id CDropDownListWidgetBase::GetNativeMenu() const {
    return SendMessage<id>(GetNativeHandle(), "menu");
}

int CDropDownListWidgetBase::AddItem(const char* title) {
    if (!IsCreated()) return 0;
    // Not through the button, which would drop an item of the same title and shift the others.
    AddNativeMenuItem(GetNativeMenu(), title, itemTarget_.Get());
    // The new item is the last one: after two others the count is 3 and its index 2.
    const int index = GetItemCount() - 1;
    if (index == 0) SetSelectedIndex(0);
    return index;
}

int CDropDownListWidgetBase::GetItemCount() const {
    return static_cast<int>(SendMessage<NSInteger>(GetNativeHandle(), "numberOfItems"));
}

int CDropDownListWidgetBase::GetSelectedIndex() const {
    return static_cast<int>(SendMessage<NSInteger>(GetNativeHandle(), "indexOfSelectedItem"));
}

void CDropDownListWidgetBase::SetSelectedIndex(int index) {
    SendMessage(GetNativeHandle(), "selectItemAtIndex:", NSInteger(index));
}

void CDropDownListWidgetBase::SetFont(const Graphics::IFont& font) {
    font_ = font.Clone();
    SetNativeControlFont(GetNativeHandle(), font_.get());
}

void CDropDownListWidgetBase::OnItemSelected(int index) {
    const CNSAutoreleasePool pool;
    const id list = GetNativeHandle();
    // The item's action goes to itemTarget_ and not to the button, so the button has to be given
    // its selection and title here.
    SendMessage(list, "setObjectValue:", SendClassMessage("NSNumber", "numberWithInt:", index));
    SendMessage(list, "synchronizeTitleAndSelectedItem");

    GetEventsHandler().OnSelectionBegin();
    // Each call may destroy the widget, so the handle read at the start is checked before the next
    // one. A handler that does so gets no OnSelectionEnd.
    if (HasWidget(list)) GetEventsHandler().OnSelectionChanged(index);
    if (HasWidget(list)) GetEventsHandler().OnSelectionEnd();
}

} // namespace Vantor::GUI::Widgets
