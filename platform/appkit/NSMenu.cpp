/*
 * Implements menus and their items as Objective-C classes written in C++. Each class lists its
 * selectors with the member functions that answer them, and the static registration objects belong
 * to these classes. A menu keeps its items in an ordered list of counted references, and an item
 * carries its title, action, target and possibly a submenu. Choosing an item ends in SendAction,
 * which passes the action on to the shared application.
 */
#include "platform/appkit/NSMenu.h"

#include <algorithm>

#include "platform/appkit/NSApplication.h"

using platform::Ref;

namespace {

const platform::Registered<NSMenuItem> registeredItem;
const platform::Registered<NSMenu> registeredMenu;

} // namespace

platform::MethodList NSMenuItem::Methods() {
    using platform::Method;
    // The strings are the selectors by which callers find the methods, so they must match exactly,
    // with one colon per argument.
    return {
        platform::ClassMethod<&NSMenuItem::separatorItem>("separatorItem"),
        Method<&NSMenuItem::initWithTitle>("initWithTitle:action:keyEquivalent:"),
        Method<&NSMenuItem::setTitle>("setTitle:"),
        Method<&NSMenuItem::title>("title"),
        Method<&NSMenuItem::isSeparatorItem>("isSeparatorItem"),
        Method<&NSMenuItem::setTarget>("setTarget:"),
        Method<&NSMenuItem::setAction>("setAction:"),
        Method<&NSMenuItem::action>("action"),
        Method<&NSMenuItem::setState>("setState:"),
        Method<&NSMenuItem::state>("state"),
        Method<&NSMenuItem::setEnabled>("setEnabled:"),
        Method<&NSMenuItem::isEnabled>("isEnabled"),
        Method<&NSMenuItem::setSubmenu>("setSubmenu:"),
        Method<&NSMenuItem::submenu>("submenu"),
    };
}

NSMenuItem* NSMenuItem::separatorItem() {
    auto* item = platform::Create<NSMenuItem>();
    item->separator_ = true;
    // Hands the creation reference to the autorelease pool, so a caller that wants to keep the
    // item must retain it or add it to a menu.
    platform::Autorelease(item);
    return item;
}

// The third argument belongs to the selector but is not stored.
NSMenuItem* NSMenuItem::initWithTitle(NSString* title, SEL action, NSString*) {
    title_ = title;
    action_ = action;
    return this;
}

void NSMenuItem::setSubmenu(NSMenu* submenu) {
    submenu_ = submenu;
}

void NSMenuItem::SendAction() {
    // Keeps the item alive during the call, since the action may remove it from its menu and so
    // drop the last other reference.
    const Ref<NSMenuItem> self(this);
    if (action_) NSApplication::sharedApplication()->sendAction(action_, target_, this);
}

platform::MethodList NSMenu::Methods() {
    using platform::Method;
    return {
        Method<&NSMenu::setTitle>("setTitle:"),
        Method<&NSMenu::title>("title"),
        Method<&NSMenu::setAutoenablesItems>("setAutoenablesItems:"),
        Method<&NSMenu::addItemWithTitle>("addItemWithTitle:action:keyEquivalent:"),
        Method<&NSMenu::addItem>("addItem:"),
        Method<&NSMenu::removeItem>("removeItem:"),
        Method<&NSMenu::removeItemAtIndex>("removeItemAtIndex:"),
        Method<&NSMenu::removeAllItems>("removeAllItems"),
        Method<&NSMenu::numberOfItems>("numberOfItems"),
        Method<&NSMenu::itemAtIndex>("itemAtIndex:"),
        Method<&NSMenu::indexOfItem>("indexOfItem:"),
        Method<&NSMenu::setSubmenu>("setSubmenu:forItem:"),
    };
}

NSMenuItem* NSMenu::addItemWithTitle(NSString* title, SEL action, NSString* keyEquivalent) {
    // Adopt takes over the creation reference, which is dropped on return. From then on the list's
    // reference keeps the item, so the returned pointer is borrowed.
    const auto item = Ref<NSMenuItem>::Adopt(platform::Create<NSMenuItem>());
    item->initWithTitle(title, action, keyEquivalent);
    addItem(item);
    return item;
}

void NSMenu::addItem(NSMenuItem* item) {
    if (item) items_.emplace_back(item);
}

// An item that is not in the menu gives index -1, which removeItemAtIndex ignores. An item that
// was added twice loses only its first place.
void NSMenu::removeItem(NSMenuItem* item) {
    removeItemAtIndex(indexOfItem(item));
}

void NSMenu::removeItemAtIndex(NSInteger index) {
    // The lookup doubles as the range check: addItem stores no null, so null here means that the
    // index is out of range. With three items, 3 and -1 both leave the list as it is.
    if (itemAtIndex(index)) items_.erase(items_.begin() + index);
}

NSMenuItem* NSMenu::itemAtIndex(NSInteger index) const {
    return index >= 0 && index < numberOfItems() ? items_[index].Get() : nullptr;
}

// Compares the objects themselves, not their titles, and gives the first match.
NSInteger NSMenu::indexOfItem(const NSMenuItem* item) const {
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [&](const auto& other) { return other.Get() == item; });
    return found != items_.end() ? found - items_.begin() : -1;
}

// The submenu is attached to the item alone; whether the item is in this menu is not checked.
void NSMenu::setSubmenu(NSMenu* submenu, NSMenuItem* item) {
    if (item) item->setSubmenu(submenu);
}
