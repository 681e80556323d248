#include "gui/osx/controls/CTabWidget.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"

namespace Vantor::GUI::Widgets {

namespace {

constexpr TBackPointer<Core::TIArgCommand<int>> kCommand("m_callbackMember");

void OnItemSelected(id self, SEL, id tabView, id item) {
    if (!tabView) return;
    const auto index = SendMessage<NSInteger>(tabView, "indexOfTabViewItem:", item);
    kCommand.Get(self)->Execute(static_cast<int>(index));
}

CNativeRef CreateDelegate(Core::TIArgCommand<int>& command) {
    const Class cls = GetHelperClass("CTabWidget_COSXTabWidgetTarget", [](Class newClass) {
        AddMethod(newClass, GetTabSelectionSelector(), OnItemSelected);
        kCommand.AddTo(newClass);
    });
    CNativeRef delegate = CNativeRef::Adopt(class_createInstance(cls, 0));
    kCommand.Set(delegate.Get(), &command);
    return delegate;
}

} // namespace

CTabWidget::CTabWidget() : delegate_(CreateDelegate(selectionCommand_)) {
    SetSize({200, 200});
    SetCanBecomeKeyView(true);
}

CTabWidget::~CTabWidget() {
    SendMessage(GetNativeHandle(), "setDelegate:", id(nil));
}

bool CTabWidget::CreateNativeInWidget(IWidget* parent) {
    return CreateNativeControl(parent, "NSTabView", "CTabWidget");
}

bool CTabWidget::OnNativeCreate(const IWindowCreateEvent& event) {
    SendMessage(GetNativeHandle(), "setDelegate:", delegate_.Get());
    return CWidget::OnNativeCreate(event);
}

int CTabWidget::GetTabCount() const {
    return static_cast<int>(SendMessage<NSInteger>(GetNativeHandle(), "numberOfTabViewItems"));
}

void CTabWidget::AddTab(ICreatableWidget* page, const char* label) {
    if (!IsCreated() || !(page->IsCreated() || page->CreateInWidget(this))) return;
    const CNSAutoreleasePool pool;
    const CNativeRef item = CNativeRef::Adopt(SendMessage<id>(
        SendClassMessage("NSTabViewItem", "alloc"), "initWithIdentifier:", id(nil)));
    SendMessage(item.Get(), "setLabel:", CreateNSString(label).Get());

    const CNativeRef view = CNativeRef::Retain(page->GetNativeHandle());
    SendMessage(view.Get(), "removeFromSuperview");
    SendMessage(item.Get(), "setView:", view.Get());
    SendMessage(GetNativeHandle(), "addTabViewItem:", item.Get());
    if (GetTabCount() == 1) SendMessage(GetNativeHandle(), "selectTabViewItem:", item.Get());
    page->SetPosition({0, 0});
}

void CTabWidget::RemoveAllTabs() {
    const CNSAutoreleasePool pool;
    const id tabView = GetNativeHandle();
    // Each removal would select the next tab.
    SendMessage(tabView, "setDelegate:", id(nil));
    for (int count = GetTabCount(); count > 0; --count) {
        SendMessage(tabView, "removeTabViewItem:",
                    SendMessage<id>(tabView, "tabViewItemAtIndex:", NSInteger(0)));
    }
    SendMessage(tabView, "setDelegate:", delegate_.Get());
}

void CTabWidget::SetSelectedIndex(int index) {
    const int count = GetTabCount();
    if (count == 0)
        selectedIndex_ = index;
    else if (index >= 0 && index < count)
        SendMessage(GetNativeHandle(), "selectTabViewItemAtIndex:", NSInteger(index));
}

} // namespace Vantor::GUI::Widgets
