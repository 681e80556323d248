#pragma once

#include "gui/system/NativeHandle.h"

namespace Vantor::DataModel::Objects {
class IConstAction;
}

namespace Vantor::GUI {

/// A list of items for the user to choose from. Whatever adds an item returns its index. Actions
/// and submenus that the menu does not own must outlive it, or its next Clear.
class IMenu {
public:
    virtual const char* GetTitle() const = 0;

    /// The item bears the action's name, is enabled as long as the action is, and runs it.
    virtual int AddAction(DataModel::Objects::IConstAction* action, bool isOwned) = 0;
    virtual int AddItem(const char* title) = 0;
    virtual int AddSeparator() = 0;
    /// The item bears the submenu's title; what is chosen there is the submenu's affair.
    virtual int AddSubMenu(IMenu* subMenu, bool isOwned) = 0;
    /// Removes all items; recursively also those of the submenus.
    virtual void Clear(bool isRecursive) = 0;

    virtual void SetItemChecked(int index, bool isChecked) = 0;
    virtual void SetItemEnabled(int index, bool isEnabled) = 0;

    virtual NativeHandle GetNativeMenu() const = 0;

    virtual ~IMenu() = default;
};

} // namespace Vantor::GUI
