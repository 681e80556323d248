#include "gui/osx/menus/Menus.h"

#include "datamodel/Objects/captured/IAction.h"
#include "foundation/Core/TOwnership.h"
#include "foundation/Core/events/TListener.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/menus/MenuItemTarget.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/Coordinates.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/widgets/IWidget.h"

#include <AppKit/NSButton.h>

namespace Vantor::GUI {

using DataModel::Objects::IConstAction;

/// The action or the submenu of an item.
class CMenuBase::CItemData {
public:
    CItemData(IMenu* subMenu, bool isOwned) : subMenu_(subMenu, isOwned) {}
    CItemData(IConstAction* action, bool isOwned, IMenu& menu, int index)
        : action_(action, isOwned), menu_(&menu), index_(index) {
        enabledListener_.ListenTo(&action->GetEnabledChangedEvent());
    }

    void Execute() {
        if (action_.GetObject()) action_->Execute();
    }

    void ShowEnabled() { menu_->SetItemEnabled(index_, action_->IsEnabled()); }

    void LeaveMenu(bool clearsSubMenu) {
        enabledListener_.ListenTo(nullptr);
        if (clearsSubMenu && subMenu_.GetObject()) subMenu_->Clear(true);
    }

private:
    Core::TOwnership<IConstAction> action_;
    Core::TOwnership<IMenu> subMenu_;
    IMenu* menu_ = nullptr;
    int index_ = 0;
    Core::TListener<CItemData> enabledListener_{this, &CItemData::ShowEnabled};
};

CMenuBase::CMenuBase(const char* title)
    : menu_(CNativeRef::Adopt(CreateNativeObject("NSMenu"))),
      itemTarget_(CreateMenuItemTarget(&choiceCommand_, menu_.Get())) {
    SendMessage(menu_.Get(), "setAutoenablesItems:", NO);
    SendMessage(menu_.Get(), "setTitle:", CreateNSString(title).Get());
}

CMenuBase::~CMenuBase() {
    CMenuBase::Clear(false);
}

const char* CMenuBase::GetTitle() const {
    return SendMessage<const char*>(SendMessage<id>(menu_.Get(), "title"), "UTF8String");
}

int CMenuBase::Append(std::shared_ptr<CItemData> data) {
    items_.push_back(std::move(data));
    return GetItemCount() - 1;
}

int CMenuBase::AddAction(IConstAction* action, bool isOwned) {
    AddNativeMenuItem(menu_.Get(), action->GetInfo().GetName(), itemTarget_.Get());
    const int index = Append(std::make_shared<CItemData>(action, isOwned, *this, GetItemCount()));
    items_.back()->ShowEnabled();
    return index;
}

int CMenuBase::AddItem(const char* title) {
    AddNativeMenuItem(menu_.Get(), title, itemTarget_.Get());
    return Append(nullptr);
}

int CMenuBase::AddSeparator() {
    const CNSAutoreleasePool pool;
    SendMessage(menu_.Get(), "addItem:", SendClassMessage("NSMenuItem", "separatorItem"));
    return Append(nullptr);
}

int CMenuBase::AddSubMenu(IMenu* subMenu, bool isOwned) {
    const id item = AddNativeMenuItem(menu_.Get(), subMenu->GetTitle(), nil);
    SendMessage(menu_.Get(), "setSubmenu:forItem:", subMenu->GetNativeMenu(), item);
    return Append(std::make_shared<CItemData>(subMenu, isOwned));
}

void CMenuBase::Clear(bool isRecursive) {
    for (int index = 0; index < GetItemCount(); ++index) {
        // An open menu keeps its items, and they do not keep their target.
        SendMessage(GetNativeItem(index), "setAction:", SEL(nullptr));
        SendMessage(GetNativeItem(index), "setTarget:", id(nil));
        if (items_[index]) items_[index]->LeaveMenu(isRecursive);
    }
    SendMessage(menu_.Get(), "removeAllItems");
    items_.clear();
}

id CMenuBase::GetNativeItem(int index) const {
    if (index < 0 || index >= GetItemCount()) return nil;
    return SendMessage<id>(menu_.Get(), "itemAtIndex:", NSInteger(index));
}

void CMenuBase::SetItemChecked(int index, bool isChecked) {
    SendMessage(GetNativeItem(index), "setState:", isChecked ? NSOnState : NSOffState);
}

void CMenuBase::SetItemEnabled(int index, bool isEnabled) {
    SendMessage(GetNativeItem(index), "setEnabled:", BOOL(isEnabled));
}

void CMenuBase::OnItemSelected(int index) {
    if (index < 0 || index >= GetItemCount()) return;
    // Held, so that an owned action outlives its run whatever it does to the menu.
    if (const std::shared_ptr<CItemData> item = items_[index]) item->Execute();
}

int CPopupMenu::Show(IWidget* anchor, const Core::C2DPoint& screenPosition) {
    return ShowInView(anchor ? anchor->GetNativeHandle() : nil, screenPosition);
}

int CPopupMenu::ShowInView(id view, const Core::C2DPoint& screenPosition) {
    const CNSAutoreleasePool pool;
    const std::shared_ptr<int> selectedIndex = selectedIndex_;
    *selectedIndex = kNoChoice;

    Core::C2DPoint position = screenPosition;
    ScreenToNativeView(view, position);
    const NSRect frame = ToNativeViewRect(view, {position, Core::C2DSize(10, 10)});

    const CNativeRef cell =
        CNativeRef::Adopt(SendMessage<id>(SendClassMessage("NSPopUpButtonCell", "alloc"),
                                          "initTextCell:pullsDown:", CreateNSString("").Get(), NO));
    SendMessage(cell.Get(), "setAltersStateOfSelectedItem:", NO);
    SendMessage(cell.Get(), "setAutoenablesItems:", NO);
    SendMessage(cell.Get(), "setMenu:", GetNativeMenu());
    SendMessage(cell.Get(), "selectItemAtIndex:", NSInteger(0));
    SendMessage(cell.Get(), "performClickWithFrame:inView:", frame, view);
    return *selectedIndex;
}

void CPopupMenu::OnItemSelected(int index) {
    const std::shared_ptr<int> selectedIndex = selectedIndex_;
    CMenuBase::OnItemSelected(index);
    *selectedIndex = index;
}

} // namespace Vantor::GUI
