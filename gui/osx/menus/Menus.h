#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "foundation/Core/events/TCommand.h"
#include "gui/controls/IMenu.h"
#include "gui/osx/runtime/CNativeRef.h"

#include <objc/objc.h>

#include <memory>
#include <vector>

namespace Vantor::GUI {

class IWidget;

/// A native menu with what its items stand for. It may be cleared or deleted while it is open, and
/// by the action that it runs. User-interface thread only.
class CMenuBase : public IMenu {
public:
    ~CMenuBase() override;
    CMenuBase(const CMenuBase&) = delete;
    CMenuBase& operator=(const CMenuBase&) = delete;

    const char* GetTitle() const override;
    int AddAction(DataModel::Objects::IConstAction* action, bool isOwned) override;
    int AddItem(const char* title) override;
    int AddSeparator() override;
    int AddSubMenu(IMenu* subMenu, bool isOwned) override;
    void Clear(bool isRecursive) override;
    void SetItemChecked(int index, bool isChecked) override;
    void SetItemEnabled(int index, bool isEnabled) override;
    id GetNativeMenu() const override { return menu_.Get(); }

protected:
    explicit CMenuBase(const char* title);

    /// Runs the item's action, if it has one.
    virtual void OnItemSelected(int index);

private:
    class CItemData;

    int GetItemCount() const { return static_cast<int>(items_.size()); }
    int Append(std::shared_ptr<CItemData> data);
    id GetNativeItem(int index) const;

    const CNativeRef menu_;
    Core::TArgCommand<CMenuBase, int> choiceCommand_{this, &CMenuBase::OnItemSelected};
    const CNativeRef itemTarget_;
    std::vector<std::shared_ptr<CItemData>> items_; // null for plain items and separators
};

/// A submenu: it tells nobody of a choice but the item's action.
class CMenu : public CMenuBase {
public:
    explicit CMenu(const char* title) : CMenuBase(title) {}
};

/// A menu that opens anywhere and waits for the user.
class CPopupMenu : public CMenuBase {
public:
    /// Also the answer after a choice in a submenu.
    static constexpr int kNoChoice = -1;

    CPopupMenu() : CMenuBase("") {}

    /// Opens at a point of the screen, in front of the anchor's window, and answers the index of
    /// the chosen item, whose action has run by then.
    int Show(IWidget* anchor, const Core::C2DPoint& screenPosition);
    int ShowInView(NativeHandle view, const Core::C2DPoint& screenPosition);

private:
    void OnItemSelected(int index) override;

    // Shared with the call that waits for it, which may outlast the menu.
    const std::shared_ptr<int> selectedIndex_ = std::make_shared<int>(kNoChoice);
};

} // namespace Vantor::GUI
