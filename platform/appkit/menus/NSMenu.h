#pragma once

#include "platform/corefoundation/Array.h"
#include "platform/corefoundation/String.h"

#include <AppKit/NSButton.h>

struct NSMenu;

// A line of a menu.
struct NSMenuItem : platform::Object {
    static constexpr const char* ClassName = "NSMenuItem";
    using Super = platform::Object;
    static platform::MethodList Methods();

    NSMenuItem() = default;
    NSMenuItem(NSString* title, SEL action) : title_(title), action_(action) {}
    static NSMenuItem* separatorItem();

    NSString* title() const { return title_; }
    bool isSeparatorItem() const { return separator_; }

    // Not retained; as with controls, null stands for whoever answers the action.
    void setTarget(id target) { target_ = target; }
    void setAction(SEL action) { action_ = action; }
    SEL action() const { return action_; }
    // What the user's choice does.
    void SendAction();

    void setState(NSInteger state) { state_ = state; }
    NSInteger state() const { return state_; }
    void setEnabled(bool enabled) { enabled_ = enabled; }
    bool isEnabled() const { return enabled_; }
    bool CanBeChosen() const { return enabled_ && !separator_; }
    void SetSubmenu(NSMenu* submenu) { submenu_ = submenu; }
    NSMenu* submenu() const { return submenu_; }

private:
    const platform::Ref<NSString> title_;
    id target_ = nullptr;
    SEL action_ = nullptr;
    NSInteger state_ = NSOffState;
    bool enabled_ = true;
    bool separator_ = false;
    platform::Ref<NSMenu> submenu_;
};

// The items of a menu. MenuTracker shows it.
struct NSMenu : platform::Object {
    static constexpr const char* ClassName = "NSMenu";
    using Super = platform::Object;
    static platform::MethodList Methods();

    void setTitle(NSString* title) { title_ = title; }
    NSString* title() const { return title_; }
    void setAutoenablesItems(bool) {} // whoever fills the menu says what is enabled

    NSMenuItem* addItemWithTitle(NSString* title, SEL action, NSString* keyEquivalent);
    void addItem(NSMenuItem* item);
    void removeItemAtIndex(NSInteger index);
    void removeAllItems() { items_.clear(); }

    NSInteger numberOfItems() const { return static_cast<NSInteger>(items_.size()); }
    NSMenuItem* itemAtIndex(NSInteger index) const;      // null outside
    NSInteger indexOfItem(const NSMenuItem* item) const; // -1 without it
    void setSubmenu(NSMenu* submenu, NSMenuItem* item);

    const std::vector<platform::Ref<NSMenuItem>>& Items() const { return items_; }

private:
    platform::Ref<NSString> title_;
    std::vector<platform::Ref<NSMenuItem>> items_;
};
