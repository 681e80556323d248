#include "platform/appkit/menus/NSMenu.h"

#include "platform/appkit/views/NSApplication.h"

#include <algorithm>

using platform::Ref;

namespace {

const platform::Registered<NSMenuItem> registeredItem;
const platform::Registered<NSMenu> registeredMenu;

} // namespace

platform::MethodList NSMenuItem::Methods() {
    using platform::Method;
    return {
        platform::ClassMethod<&NSMenuItem::separatorItem>("separatorItem"),
        Method<&NSMenuItem::setTarget>("setTarget:"),
        Method<&NSMenuItem::setAction>("setAction:"),
        Method<&NSMenuItem::setState>("setState:"),
        Method<&NSMenuItem::setEnabled>("setEnabled:"),
    };
}

NSMenuItem* NSMenuItem::separatorItem() {
    auto* item = platform::Create<NSMenuItem>();
    item->separator_ = true;
    platform::Autorelease(item);
    return item;
}

void NSMenuItem::SendAction() {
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
        Method<&NSMenu::removeItemAtIndex>("removeItemAtIndex:"),
        Method<&NSMenu::removeAllItems>("removeAllItems"),
        Method<&NSMenu::numberOfItems>("numberOfItems"),
        Method<&NSMenu::itemAtIndex>("itemAtIndex:"),
        Method<&NSMenu::indexOfItem>("indexOfItem:"),
        Method<&NSMenu::setSubmenu>("setSubmenu:forItem:"),
    };
}

NSMenuItem* NSMenu::addItemWithTitle(NSString* title, SEL action, NSString*) {
    const auto item = Ref<NSMenuItem>::Adopt(platform::Create<NSMenuItem>(title, action));
    addItem(item);
    return item;
}

void NSMenu::addItem(NSMenuItem* item) {
    if (item) items_.emplace_back(item);
}

void NSMenu::removeItemAtIndex(NSInteger index) {
    if (itemAtIndex(index)) items_.erase(items_.begin() + index);
}

NSMenuItem* NSMenu::itemAtIndex(NSInteger index) const {
    return index >= 0 && index < numberOfItems() ? items_[index].Get() : nullptr;
}

NSInteger NSMenu::indexOfItem(const NSMenuItem* item) const {
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [&](const auto& other) { return other.Get() == item; });
    return found != items_.end() ? found - items_.begin() : -1;
}

void NSMenu::setSubmenu(NSMenu* submenu, NSMenuItem* item) {
    if (item) item->SetSubmenu(submenu);
}
