#pragma once

#include "platform/appkit/controls/NSButton.h"
#include "platform/appkit/menus/NSMenu.h"

// Lets the user choose from a menu. Also without a button: then the menu opens where it is told to.
struct NSPopUpButtonCell : NSButtonCell {
    static constexpr const char* ClassName = "NSPopUpButtonCell";
    using Super = NSButtonCell;
    static platform::MethodList Methods();

    NSPopUpButtonCell* initTextCell(NSString*, bool) { return this; }
    void setMenu(NSMenu* menu);
    NSMenu* menu() const { return menu_; }
    void setAutoenablesItems(bool) {} // see NSMenu
    // Whether the selected item is the one with the check mark.
    void setAltersStateOfSelectedItem(bool alters) { marks_ = alters; }

    void selectItemAtIndex(NSInteger index); // none for -1
    NSInteger indexOfSelectedItem() const { return menu_->indexOfItem(selected_); }
    NSMenuItem* SelectedItem() const { return menu_->itemAtIndex(indexOfSelectedItem()); }

    // Opens the menu at the upper left corner of the rectangle and returns after the user's choice,
    // which has then been acted upon.
    void performClickWithFrame(NSRect frame, NSView* view);
    // The same, around a rectangle of the view that the menu leaves free.
    void PopUp(NSRect frame, NSView* view);

private:
    platform::Ref<NSMenu> menu_ = platform::Ref<NSMenu>::Adopt(platform::Create<NSMenu>());
    platform::Ref<NSMenuItem> selected_;
    bool marks_ = true;
};

// A button that shows the selected item of its menu.
struct NSPopUpButton : NSButton {
    static constexpr const char* ClassName = "NSPopUpButton";
    using Super = NSButton;
    static platform::MethodList Methods();

    NSPopUpButton();

    void setPullsDown(bool) {} // the menu always opens below
    void setAutoenablesItems(bool) {}
    NSMenu* menu() const { return Cell().menu(); }
    // An item of the same title goes. The first item of all is selected.
    void addItemWithTitle(NSString* title);
    NSMenuItem* itemAtIndex(NSInteger index) const { return menu()->itemAtIndex(index); }
    NSInteger numberOfItems() const { return menu()->numberOfItems(); }
    void removeAllItems();
    NSInteger indexOfSelectedItem() const { return Cell().indexOfSelectedItem(); }
    void selectItemAtIndex(NSInteger index);
    // The index, as a number.
    void setObjectValue(id value);
    void synchronizeTitleAndSelectedItem() { setNeedsDisplay(true); }

    void performClick(id sender);
    void mouseDown(NSEvent* event);
    void keyDown(NSEvent* event);
    void drawRect(NSRect dirty);

private:
    NSPopUpButtonCell& Cell() const { return *cell_; }

    const platform::Ref<NSPopUpButtonCell> cell_;
};
