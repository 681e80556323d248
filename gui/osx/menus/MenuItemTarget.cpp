#include "gui/osx/menus/MenuItemTarget.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"

namespace Vantor::GUI {

namespace {

constexpr TBackPointer<Core::TIArgCommand<int>> kCommand("m_callbackMember");
constexpr TBackPointer<objc_object> kMenu("m_hMenuMember");

void OnMenuItemSelected(id self, SEL, id item) {
    const id menu = kMenu.Get(self);
    if (!menu) return;
    const auto index = SendMessage<NSInteger>(menu, "indexOfItem:", item);
    kCommand.Get(self)->Execute(static_cast<int>(index));
}

void AddTargetMembers(Class cls) {
    AddMethod(cls, GetMenuItemSelector(), OnMenuItemSelected);
    kCommand.AddTo(cls);
    kMenu.AddTo(cls);
}

} // namespace

CNativeRef CreateMenuItemTarget(Core::TIArgCommand<int>* command, id menu) {
    const Class cls = GetHelperClass("CPopupMenu_CMenuItemTarget", AddTargetMembers);
    CNativeRef target = CNativeRef::Adopt(class_createInstance(cls, 0));
    kCommand.Set(target.Get(), command);
    kMenu.Set(target.Get(), menu);
    return target;
}

void SetMenuOfItemTarget(id target, id menu) {
    kMenu.Set(target, menu);
}

id AddNativeMenuItem(id menu, const char* title, id target) {
    const CNSAutoreleasePool pool;
    const SEL action = target ? GetMenuItemSelector() : nullptr;
    const id item =
        SendMessage<id>(menu, "addItemWithTitle:action:keyEquivalent:", CreateNSString(title).Get(),
                        action, CreateNSString("").Get());
    SendMessage(item, "setTarget:", target);
    return item;
}

} // namespace Vantor::GUI
