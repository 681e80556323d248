#include "gui/osx/views/ViewOwners.h"

#include "foundation/Core/CAutoLock.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "gui/osx/runtime/RuntimeClasses.h"
#include "gui/osx/views/CWidgetBase.h"
#include "gui/osx/views/NativeViews.h"

#include <unordered_map>

namespace Vantor::GUI {
namespace {

constexpr TBackPointer<CWidgetBase> kWidget("m_GUIWidgetBaseMember");

struct CAdoptedViews {
    System::CCriticalSection lock;
    std::unordered_map<id, CWidgetBase*> widgets;
};

CAdoptedViews& GetAdoptedViews() {
    static CAdoptedViews views;
    return views;
}

} // namespace

void AddWidgetVariable(Class viewClass) {
    kWidget.AddTo(viewClass);
}

void SetWidgetOfNativeView(id view, CWidgetBase* widget) {
    kWidget.Set(view, widget);
}

void AddAdoptedView(id view, CWidgetBase* widget) {
    auto& [viewsLock, widgets] = GetAdoptedViews();
    const Core::CAutoLock lock(viewsLock);
    widgets.emplace(view, widget);
}

CWidgetBase* FindAdoptedWidget(id view) {
    auto& [viewsLock, widgets] = GetAdoptedViews();
    const Core::CAutoLock lock(viewsLock);
    const auto found = widgets.find(view);
    return found != widgets.end() ? found->second : nullptr;
}

void ForgetAdoptedView(id view) {
    auto& [viewsLock, widgets] = GetAdoptedViews();
    const Core::CAutoLock lock(viewsLock);
    widgets.erase(view);
}

CWidgetBase* GetWidgetOfNativeView(id view) {
    CWidgetBase* widget = kWidget.Get(view);
    return widget ? widget : FindAdoptedWidget(view);
}

IWidget* GetIWidgetOfNativeView(id view) {
    return GetWidgetOfNativeView(view);
}

} // namespace Vantor::GUI
